/** Selects buttons by their names, which may be followed by the key that does the same. */
export const named = (...names: string[]) =>
  names.map((name) => `button[aria-label="${name}"], button[aria-label^="${name} ("]`).join();

/** Ends being heard or seen, until one wants to be again. */
export const SILENCING = [
  named('Mute', 'Deafen', 'Stop camera', 'Stop sharing'),
  // In a 3D room.
  named('Mute microphone', 'Turn camera off', 'Stop sharing screen'),
  // In two talks at once.
  'button[aria-label^="Mute in "]',
].join();

export const UNMUTING = named('Unmute', 'Unmute microphone', 'Undeafen');
