const OVERLAY_MARKS = [
  'settings-overlay',
  'srv-overlay',
  'roles-overlay',
  'tpl-overlay',
  'prompt-overlay',
  'profile-overlay',
  'lightbox-overlay',
  'fwd-overlay',
  'poll-modal-backdrop',
  'channel-table-overlay',
  'media-picker',
  'reaction-picker',
  'img-ctx',
  'user-menu',
  'bsm-overlay',
  'call-modal-overlay',
  'sp-overlay',
  'pins-overlay',
  'am-overlay',
  'crop-overlay',
  'wn-overlay',
  'code-overlay',
  'itv-overlay',
  'ev-overlay',
  'channel-ctx-backdrop',
  'dm-bg-backdrop',
  'ideas-overlay',
  'watch-overlay',
  'game-overlay',
  'den-overlay',
] as const;

/** The class that an overlay carries on its outermost element. */
export type OverlayMark = (typeof OVERLAY_MARKS)[number];

/** Matches any open overlay. A 3D room leaves Escape and Tab alone while one exists, so that it gets them. */
export const OVERLAY_SELECTOR = `:is(${OVERLAY_MARKS.map((mark) => `.${mark}`).join(', ')}):not(.leaving, .leaving *)`;
