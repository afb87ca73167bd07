/*
 * Shows the character in 3D, or a flat avatar when 3D is switched off or has failed, and makes it
 * move. Movement comes from three sides: clicks, a timer of its own, and the parent through the
 * handle. Emotes from all of them end in `play`, which drives the 3D preview if there is one and
 * bounces the stage either way. Refs carry the clicks, timers and latest callback, so none of
 * these causes a render.
 */
import { type Ref, type RefObject, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { isReducedMotion } from '@/core/presence/quietMotion';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { replay } from '@/core/ui/replay';
import type { CurrentUser } from '@/core/wire/people';
import type { HeroEmote } from './easterEggs';
import { HeroAvatar } from './HeroAvatar';
import styles from './HeroCharacter.module.css';
import { HeroPreview, type PreviewHandle } from './HeroPreview';

const CLICK_EMOTES: HeroEmote[] = ['wave', 'jump', 'spin', 'cheer', 'dance', 'yes', 'no'];
/** It does something on its own now and then; `look` is a look around. */
const IDLE_EMOTES = ['yes', 'no', 'jump', 'crouch', 'wave', 'dance', 'look'] as const;
/**
 * Each pause lasts from 8 to just under 12 seconds.
 */
const IDLE_MS = { least: 8000, spread: 4000 };
const LOOK_AROUND_MS = 1500;
const SECRET = { clicks: 5, withinMs: 2500, textMs: 4000 };

export interface CharacterHandle {
  play: (emote: HeroEmote) => void;
  /** Where the pointer is on the page, and how large the view around the character; null when it has left. */
  lookTowards: (pointer: { x: number; y: number; view: DOMRect } | null) => void;
}

/**
 * An empty list gives index -1 and so undefined, which is why callers name a fallback. With 7
 * entries, a random 0.5 gives index 3.
 */
const pick = <T,>(list: readonly T[]): T | undefined =>
  list[Math.min(list.length - 1, Math.floor(Math.random() * list.length))];

const withinOne = (value: number) => Math.max(-1, Math.min(1, value));

interface HeroCharacterProps {
  user: CurrentUser;
  handle: Ref<CharacterHandle>;
  /** It stays calm while somebody is about to press a button of the bubble. */
  isBubbleHovered: RefObject<boolean>;
  onSecret: (text: string, forMs: number) => void;
}

/** The person's own character, which answers to a click. */
export function HeroCharacter({ user, handle, isBubbleHovered, onSecret }: HeroCharacterProps) {
  const stage = useRef<HTMLDivElement>(null);
  const preview = useRef<PreviewHandle>(null);
  // Never set back, so after a failure the flat avatar stays until the component is mounted anew.
  const [hasFailed, setHasFailed] = useState(false);
  const [isReady, setIsReady] = useState(false);
  const is3d = useSettingsStore((state) => state.show3dCharacters) && !hasFailed;
  const clicks = useRef<number[]>([]);
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]);
  // Reads the list at unmount, not at mount, so timers added in between are cleared too.
  useEffect(() => () => timers.current.forEach(clearTimeout), []);

  function play(emote: HeroEmote) {
    // With reduced motion neither the emote nor the bounce runs.
    if (!stage.current || isReducedMotion()) return;
    preview.current?.emote(emote);
    replay(stage.current, styles.bounce ?? '');
  }

  function lookAround() {
    if (isReducedMotion()) return;
    preview.current?.lookAt(Math.random() < 0.5 ? 0.9 : -0.9, 0.3);
    timers.current.push(setTimeout(() => preview.current?.lookAt(0, 0), LOOK_AROUND_MS));
  }

  // Sideways is measured from the middle of the stage in halves of the view, upwards from a third
  // below its top in whole views. With the middle at 200 and a view 800 wide, a pointer at 400
  // gives 200 / 400 = 0.5. Anything farther out is cut to 1 or -1.
  const lookTowards: CharacterHandle['lookTowards'] = (pointer) => {
    if (!pointer || !stage.current) return preview.current?.lookAt(0, 0);
    const { left, top, width, height } = stage.current.getBoundingClientRect();
    preview.current?.lookAt(
      withinOne((pointer.x - left - width / 2) / (pointer.view.width / 2)),
      withinOne((top + height / 3 - pointer.y) / pointer.view.height),
    );
  };
  // Without a dependency list the handle is renewed on each render.
  useImperativeHandle(handle, () => ({ play, lookTowards }));

  const moveOnItsOwn = useRef(() => {});
  // Renewed on each render, so the timer below, started once, still calls the current version.
  moveOnItsOwn.current = () => {
    // Skips this turn only; the timer goes on to the next.
    if (document.hidden || isBubbleHovered.current) return;
    const emote = pick(IDLE_EMOTES) ?? 'wave';
    if (emote === 'look') lookAround();
    else play(emote);
  };
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const wait = () => {
      // Each turn sets the next one, which gives every pause a new random length. `timer` holds
      // the latest, the one to clear at unmount.
      timer = setTimeout(
        () => {
          moveOnItsOwn.current();
          wait();
        },
        IDLE_MS.least + Math.random() * IDLE_MS.spread,
      );
    };
    wait();
    return () => clearTimeout(timer);
  }, []);

  /** Little things fly up around it, or nothing if their code can't be had just now. */
  function burst(emote: HeroEmote) {
    import('./burstHeroParticles').then(
      ({ burstHeroParticles }) => burstHeroParticles(stage.current, emote),
      () => undefined,
    );
  }

  // Spins at once, jumps after 1000 ms and cheers after 1750 ms. The text is reported even where
  // reduced motion keeps the figure still.
  function secretMove() {
    play('spin');
    burst('cheer');
    timers.current = [
      setTimeout(() => {
        play('jump');
        burst('cheer');
      }, 1000),
      setTimeout(() => play('cheer'), 1750),
    ];
    onSecret('Woohoo! You found my secret move 🤸', SECRET.textMs);
  }

  function click() {
    const now = performance.now();
    // Keeps the clicks of the last 2500 ms. Five clicks 600 ms apart span 2400 ms and set off the
    // secret; at 700 ms apart the first has dropped out by the fifth.
    clicks.current = [...clicks.current.filter((at) => now - at < SECRET.withinMs), now];
    if (clicks.current.length >= SECRET.clicks) {
      // Starts the count afresh, or the very next click could set it off again.
      clicks.current = [];
      secretMove();
      return;
    }
    const emote = pick(CLICK_EMOTES) ?? 'wave';
    play(emote);
    burst(emote);
  }

  return (
    <div ref={stage} className={styles.stage}>
      <button
        type="button"
        className={styles.character}
        data-ready={(is3d && isReady) || undefined}
        title="Click me!"
        aria-label="Play with your character"
        onClick={click}
        onDoubleClick={() => play('spin')}
      >
        <span className={styles.figure}>
          {is3d ? (
            <HeroPreview
              userId={user.id}
              handle={preview}
              onReady={() => setIsReady(true)}
              onFailed={() => setHasFailed(true)}
            >
              <span className={styles.island} />
              <HeroAvatar user={user} />
            </HeroPreview>
          ) : (
            <>
              <span className={styles.island} />
              <HeroAvatar user={user} />
            </>
          )}
        </span>
      </button>
    </div>
  );
}
