export interface DenItemAction {
  action: string;
  emoji: string;
  /** Height of the hint that floats over the thing. */
  hintY: number;
  /** What hovering says. */
  tip: string;
  /** What the offer to use it says. */
  use: string;
}

const entry = (action: string, emoji: string, hintY: number, tip: string, use: string): DenItemAction => ({
  action,
  emoji,
  hintY,
  tip: `${emoji} ${tip}`,
  use: `${emoji} ${use}`,
});

/** The furniture of a Den that does something when it is clicked. */
export const DEN_ITEM_ACTIONS: Readonly<Partial<Record<string, DenItemAction>>> = {
  mailbox: entry('guestbook', '✉️', 1.55, 'Mailbox · click to open the guestbook', 'Open the guestbook'),
  confettiCannon: entry(
    'confetti',
    '🎉',
    1.15,
    'Confetti cannon · click to fire',
    'Fire the confetti cannon',
  ),
  telescope: entry(
    'stargaze',
    '🔭',
    1.5,
    'Telescope · click to look at the night sky',
    'Look through the telescope',
  ),
  photoBooth: entry('photo', '📸', 2.45, 'Photo booth · click for a picture of the room', 'Take a photo'),
  fishTank: entry('feed', '🐟', 1.55, 'Fish tank · click to feed the fish', 'Feed the fish'),
};
