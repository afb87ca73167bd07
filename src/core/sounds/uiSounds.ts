/*
 * Holds the short sounds of the interface as lists of tones and offers a function to start each. A
 * call hands its recipe to `playTones`, which has it rendered once and plays it on a pooled
 * player; `connect` first looks for a custom ringtone. The functions are built from the keys of
 * `RECIPES`, so a new recipe needs no further code. `connect` has to come after the spread, or the
 * generated function would replace it.
 */
import { useRingtoneStore } from '@/core/settings/ringtoneStore';
import { playSoundUrl, playTones } from './playSound';
import { type Tone, tone } from './renderTones';

/** Hertz, start and length in seconds, then peak gain and waveform where they differ from the usual. */
const RECIPES = {
  connect: [tone(523.25, 0, 0.12), tone(659.25, 0.09, 0.12), tone(783.99, 0.18, 0.26, 0.4)],
  click: [tone(1760, 0, 0.025, 0.12, 'sine')],
  peerJoin: [tone(587.33, 0, 0.13), tone(880, 0.1, 0.2, 0.38)],
  peerLeave: [tone(587.33, 0, 0.13), tone(392, 0.1, 0.22, 0.38)],
  videoStart: [tone(440, 0, 0.1), tone(587.33, 0.08, 0.12), tone(739.99, 0.16, 0.18, 0.36)],
  videoStop: [tone(739.99, 0, 0.1), tone(493.88, 0.09, 0.2, 0.36)],
  screenShareStart: [
    tone(523.25, 0, 0.1, undefined, 'sine'),
    tone(698.46, 0.08, 0.1, undefined, 'sine'),
    tone(1046.5, 0.16, 0.24, 0.42, 'sine'),
  ],
  screenShareStop: [
    tone(1046.5, 0, 0.1, undefined, 'sine'),
    tone(698.46, 0.09, 0.1, undefined, 'sine'),
    tone(523.25, 0.18, 0.24, 0.4, 'sine'),
  ],
  message: [tone(880, 0, 0.1, 0.3), tone(1174.66, 0.07, 0.16, 0.3)],
  notify: [tone(659.25, 0, 0.12, 0.32), tone(987.77, 0.09, 0.18, 0.32)],
  mention: [tone(784, 0, 0.11, 0.42), tone(1046.5, 0.09, 0.11, 0.42), tone(1318.5, 0.18, 0.24, 0.42)],
  buzz: [tone(196, 0, 0.12, 0.5, 'sawtooth'), tone(155.56, 0.15, 0.18, 0.5, 'sawtooth')],
  mute: [tone(659.25, 0, 0.07, 0.4, 'sine'), tone(440, 0.07, 0.12, 0.4, 'sine')],
  unmute: [tone(440, 0, 0.07, 0.4, 'sine'), tone(659.25, 0.07, 0.12, 0.4, 'sine')],
  deafen: [tone(523.25, 0, 0.07, 0.4, 'sine'), tone(349.23, 0.07, 0.14, 0.4, 'sine')],
  undeafen: [tone(349.23, 0, 0.07, 0.4, 'sine'), tone(523.25, 0.07, 0.14, 0.4, 'sine')],
  disconnect: [tone(659.25, 0, 0.13), tone(523.25, 0.1, 0.13), tone(392, 0.2, 0.26, 0.4)],
} satisfies Record<string, Tone[]>;

/**
 * `satisfies` checks the recipes but keeps their exact keys, so this is a union of the names; an
 * annotation as a record would widen it to `string`.
 */
type UiSound = keyof typeof RECIPES;

function playConnect(): void {
  // Read at the moment of connecting, so a ringtone chosen meanwhile counts from the next call on.
  const { dataUrl } = useRingtoneStore.getState();
  if (dataUrl) void playSoundUrl(dataUrl);
  else void playTones(RECIPES.connect);
}

/** One function per sound: starts it and returns at once. */
export const uiSounds = {
  ...Object.fromEntries(
    Object.entries(RECIPES).map(([name, recipe]) => [name, () => void playTones(recipe)]),
  ),
  connect: playConnect,
} as Readonly<Record<UiSound, () => void>>;
