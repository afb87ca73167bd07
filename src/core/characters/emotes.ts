/** Saved looks hold places in this table, so new entries go to the end. */
export const EMOTES = [
  { id: 'wave', emoji: '👋', label: 'Wave', chipLabel: 'Wave' },
  { id: 'yes', emoji: '🙂', label: 'Nod', chipLabel: 'Nod' },
  { id: 'no', emoji: '🙅', label: 'Shake head', chipLabel: 'Shake' },
  { id: 'jump', emoji: '🦘', label: 'Jump', chipLabel: 'Jump' },
  { id: 'crouch', emoji: '🧎', label: 'Crouch', chipLabel: 'Crouch' },
  { id: 'cheer', emoji: '🙌', label: 'Cheer', chipLabel: 'Cheer' },
  { id: 'dance', emoji: '💃', label: 'Dance', chipLabel: 'Dance' },
  { id: 'spin', emoji: '🌀', label: 'Spin', chipLabel: 'Spin' },
] as const;

/**
 * The table is declared as const, so this is a union of the literal ids. A new emote without an
 * entry in EMOTE_LENGTHS does not compile.
 */
export type EmoteId = (typeof EMOTES)[number]['id'];

/** Seconds. */
export const EMOTE_LENGTHS: Readonly<Record<EmoteId, number>> = {
  wave: 1.8,
  yes: 1,
  no: 1,
  jump: 0.75,
  crouch: 1,
  cheer: 1.4,
  dance: 2.4,
  spin: 1,
};

/**
 * Looks at own keys only: 'toString' is no emote here, though the in operator would find it.
 */
export const isEmote = (id: string): id is EmoteId => Object.hasOwn(EMOTE_LENGTHS, id);
