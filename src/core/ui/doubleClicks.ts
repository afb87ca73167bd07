const BUTTON = 'button, a[href], summary, [role="button"]';

/**
 * Many people click everything twice. Where the first click takes a row away or opens a question, the second would
 * press what has come under the pointer, and accept or delete what nobody asked for: it is dropped.
 */
export function guardDoubleClicks(): void {
  let first: Element | null = null;
  document.addEventListener(
    'click',
    (event) => {
      const pressed = event.target instanceof Element ? event.target.closest(BUTTON) : null;
      if (event.detail === 2 && first && pressed && pressed !== first) {
        event.preventDefault();
        event.stopPropagation();
      } else first = pressed;
    },
    true,
  );
}
