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

/**
 * Matches any open overlay, which gets Escape before what lies under it. A 3D room is none, although a Den is marked as
 * one: whatever asks is on the tablet over it.
 */
export const OVERLAY_SELECTOR = `:is(${OVERLAY_MARKS.map((mark) => `.${mark}`).join(', ')}):not(.leaving, .leaving *, .lounge-overlay)`;
