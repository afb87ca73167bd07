const FORGET_AFTER_MS = 700;

/**
 * For the `ref` of another site's page within this one, such as a player: it would open a file that is dropped on it in
 * its own place. While files are dragged over the window, they fall through to what refuses them.
 */
export function refuseDrops(frame: HTMLElement | null): (() => void) | undefined {
  if (!frame) return;
  const listening = new AbortController();
  let timer: ReturnType<typeof setTimeout>;
  const step = ({ dataTransfer }: DragEvent) => {
    if (!dataTransfer?.types.includes('Files')) return;
    frame.style.pointerEvents = 'none';
    clearTimeout(timer);
    timer = setTimeout(() => frame.style.removeProperty('pointer-events'), FORGET_AFTER_MS);
  };
  for (const type of ['dragenter', 'dragover'] as const)
    window.addEventListener(type, step, { capture: true, signal: listening.signal });
  return () => listening.abort();
}
