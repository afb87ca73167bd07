/**
 * Whether keys pressed there stay there: in whatever floats over the window, and in the panels of a 3D room that read
 * or scroll by keys of their own, which carry `data-keeps-keys`.
 */
export const keepsKeys = (target: EventTarget | null): boolean =>
  target instanceof Element && target.closest('[data-keeps-keys], [data-layer]') !== null;
