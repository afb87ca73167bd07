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

export type EmoteId = (typeof EMOTES)[number]['id'];
