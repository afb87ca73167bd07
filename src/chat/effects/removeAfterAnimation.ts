/** Removes an effect's element when its animation ends; the fallback covers pages that never finish it. */
export function removeAfterAnimation(element: Element, fallbackMs: number): void {
  const remove = () => {
    clearTimeout(timer);
    element.remove();
  };
  const timer = setTimeout(remove, fallbackMs);
  element.addEventListener('animationend', remove, { once: true });
}
