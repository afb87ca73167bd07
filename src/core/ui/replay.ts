/** Starts the animation of a class from its beginning, also while it still runs. */
export function replay(element: Element, className: string): void {
  element.classList.remove(className);
  // The browser has to notice that it was gone.
  element.getBoundingClientRect();
  element.classList.add(className);
}
