let isCovered = false;

/** While the whole window is covered, its keys would work what nobody can see. */
export function setCovered(on: boolean): void {
  isCovered = on;
}

// From the start on, so that it hears them before shortcuts and windows that listen to the whole page as well.
window.addEventListener(
  'keydown',
  (event) => {
    if (!isCovered) return;
    event.stopImmediatePropagation();
    // Browsers would search the web instead, and leave the page.
    if ((event.ctrlKey || event.metaKey) && event.code === 'KeyK') event.preventDefault();
  },
  true,
);
