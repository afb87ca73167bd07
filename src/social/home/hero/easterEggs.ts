export type HeroEmote = 'wave' | 'jump' | 'spin' | 'cheer' | 'dance' | 'yes' | 'no' | 'crouch';

type EasterEggHandler = (emote: HeroEmote, text?: string) => void;

/** A pointer that runs over the shortcuts must not make the character twitch. */
const SPACING_MS = 700;

let handler: EasterEggHandler | null = null;
let silence: ((text: string) => void) | null = null;
let lastAt = Number.NEGATIVE_INFINITY;

/** The one character there is; null when it goes. */
export function setEasterEggHandler(
  next: EasterEggHandler | null,
  nextSilence: ((text: string) => void) | null = null,
): void {
  handler = next;
  silence = nextSilence;
}

/** Lets the character move, and say the text if there is one. */
export function triggerEasterEgg(emote: HeroEmote, text?: string): void {
  const now = performance.now();
  if (!text && now - lastAt < SPACING_MS) return;
  lastAt = now;
  handler?.(emote, text);
}

/** The text is no longer true: the character stops saying it, if it still does. */
export function takeBackText(text: string): void {
  silence?.(text);
}
