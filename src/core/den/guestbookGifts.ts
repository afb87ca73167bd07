/** What can be left in a Den's guestbook. */
export const GUESTBOOK_GIFTS = ['🎁', '🌹', '🍪', '🧸', '🍀', '☕', '⭐', '🎈'] as const;
export type GuestbookGift = (typeof GUESTBOOK_GIFTS)[number];
