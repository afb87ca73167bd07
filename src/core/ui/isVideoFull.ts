/** Whether a video fills the screen, and hides the rest of the page. A call in full screen takes the page with it. */
export function isVideoFull(): boolean {
  const { fullscreenElement: full } = document;
  return !!full && full !== document.documentElement;
}
