/** Someone who follows the newest messages expects them to move. */
const FOLLOWING_PX = 80;

/** Whether an element is on screen in a list that someone has scrolled back to read. */
export function isBeingRead(element: Element): boolean {
  const list = element.closest('.scroll');
  if (!list || list.scrollHeight - list.scrollTop - list.clientHeight < FOLLOWING_PX) return false;
  const view = list.getBoundingClientRect();
  const { top, bottom } = element.getBoundingClientRect();
  return bottom > view.top && top < view.bottom;
}
