/** Half of what each takes to arrive. */
const DIALOG_MS = 210;
const FLOAT_MS = 110;
/** What holds a layer, with the layer: for dialogs their scrim, for menus and popovers what places them. */
const HOLDERS = '.scrim, [data-radix-popper-content-wrapper]';

/**
 * Lets a layer fade that is about to be taken out of the page. Its owner stops rendering it and need not wait: what
 * fades is a picture of it, which hears no key and no pointer.
 */
export function playLeaving(layer: HTMLElement): void {
  const holder = layer.closest<HTMLElement>(HOLDERS);
  const { className } = layer;
  // Where the same window is there again, nothing has left.
  const isBack = () =>
    [...document.querySelectorAll('[data-layer]')].some((one) => one.className === className);
  if (holder) {
    const duration = holder.classList.contains('scrim') ? DIALOG_MS : FLOAT_MS;
    playPicture(holder, document.body, { opacity: [1, 0] }, duration, isBack);
  }
}

/** The same for a drawer at the right edge, which slides out. */
export function playDrawerLeaving(drawer: HTMLElement): void {
  const { parentElement } = drawer;
  if (parentElement)
    playPicture(drawer, parentElement, { transform: ['none', 'translateX(100%)'] }, FLOAT_MS);
}

function playPicture(
  element: HTMLElement,
  place: HTMLElement,
  frames: PropertyIndexedKeyframes,
  duration: number,
  isBack = () => false,
): void {
  if (document.documentElement.dataset.motion === 'reduce' || !element.animate) return;
  const { picture, scroll } = pictureOf(element);
  // By then the page has what comes next.
  queueMicrotask(() => {
    if (isBack()) return;
    place.append(picture);
    scroll();
    picture
      .animate(frames, { duration, easing: 'ease-in', fill: 'forwards' })
      .finished.finally(() => picture.remove());
  });
}

function pictureOf(element: HTMLElement) {
  const picture = element.cloneNode(true) as HTMLElement;
  picture.classList.add('leaving');
  picture.inert = true;
  picture.setAttribute('aria-hidden', 'true');

  const originals = element.querySelectorAll('*');
  const scrolled: { copy: Element; top: number }[] = [];
  picture.querySelectorAll('*').forEach((copy, index) => {
    const top = originals[index]?.scrollTop;
    if (top) scrolled.push({ copy, top });
    for (const name of ['id', 'data-layer', 'autoplay']) copy.removeAttribute(name);
    // A copy of these would load anew, or be heard.
    if (copy.matches('video, audio, iframe, source')) copy.removeAttribute('src');
  });
  return {
    picture,
    /** Only what is in the page can be scrolled. */
    scroll() {
      for (const { copy, top } of scrolled) copy.scrollTop = top;
    },
  };
}
