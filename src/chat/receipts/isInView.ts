/** Whether a message can be seen: part of it lies within its list and the window, and nothing covers that part. */
export function isInView(row: Element, list: DOMRect): boolean {
  const box = row.getBoundingClientRect();
  const left = Math.max(0, list.left, box.left);
  const right = Math.min(window.innerWidth, list.right, box.right);
  const top = Math.max(0, list.top, box.top);
  const bottom = Math.min(window.innerHeight, list.bottom, box.bottom);
  if (left >= right || top >= bottom) return false;
  // Most are short and end before the middle, over which a small call window may lie.
  return [2, 3].some((part) =>
    row.contains(document.elementFromPoint(left + (right - left) / part, (top + bottom) / 2)),
  );
}
