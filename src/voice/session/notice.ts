const NOTICE_MS = 6000;

/** Shows one text for a while. A newer one takes its place and gets its own time. */
export function createNotice(show: (text: string | null) => void): (text: string) => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return (text) => {
    clearTimeout(timer);
    show(text);
    timer = setTimeout(() => show(null), NOTICE_MS);
  };
}
