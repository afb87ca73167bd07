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
  if (!holder || document.documentElement.dataset.motion === 'reduce' || !holder.animate) return;
  const { className } = layer;
  const duration = holder.classList.contains('scrim') ? DIALOG_MS : FLOAT_MS;
  const { picture, scroll } = pictureOf(holder);

  // By then the page has what comes next. Where the same window is there again, nothing has left.
  queueMicrotask(() => {
    const layers = [...document.querySelectorAll('[data-layer]')];
    if (layers.some((next) => next.className === className)) return;
    document.body.append(picture);
    scroll();
    picture
      .animate({ opacity: [1, 0] }, { duration, easing: 'ease-in', fill: 'forwards' })
      .finished.finally(() => picture.remove());
  });
}

function pictureOf(holder: HTMLElement) {
  const picture = holder.cloneNode(true) as HTMLElement;
  picture.classList.add('leaving');
  picture.inert = true;
  picture.setAttribute('aria-hidden', 'true');

  const originals = holder.querySelectorAll('*');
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
