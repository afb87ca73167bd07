import { type Ref, useEffect, useImperativeHandle, useRef } from 'react';
import { isReducedMotion } from '@/core/presence/quietMotion';
import { Button } from '@/core/ui/Button';
import { replay } from '@/core/ui/replay';
import { burstHeroParticles } from './burstHeroParticles';
import type { HeroEmote } from './easterEggs';
import styles from './HeroCharacter.module.css';
import { HeroFigure } from './HeroFigure';

const CLICK_EMOTES: HeroEmote[] = ['wave', 'jump', 'spin', 'cheer', 'dance', 'yes', 'no'];
const SECRET = { clicks: 5, withinMs: 2500, textMs: 4000 };

export interface CharacterHandle {
  play: (emote: HeroEmote) => void;
}

interface HeroCharacterProps {
  color: string;
  handle: Ref<CharacterHandle>;
  onSecret: (text: string, forMs: number) => void;
  onEdit: () => void;
}

/** The person's own character, which answers to a click. */
export function HeroCharacter({ color, handle, onSecret, onEdit }: HeroCharacterProps) {
  const stage = useRef<HTMLDivElement>(null);
  const clicks = useRef<number[]>([]);
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]);
  useEffect(() => () => timers.current.forEach(clearTimeout), []);

  /** A drawing has one move for every mood. */
  function play(_emote: HeroEmote) {
    if (stage.current && !isReducedMotion()) replay(stage.current, styles.bounce ?? '');
  }
  useImperativeHandle(handle, () => ({ play }));

  function secretMove() {
    const burst = () => burstHeroParticles(stage.current, 'cheer');
    play('spin');
    burst();
    timers.current = [
      setTimeout(() => {
        play('jump');
        burst();
      }, 1000),
      setTimeout(() => play('cheer'), 1750),
    ];
    onSecret('Woohoo! You found my secret move 🤸', SECRET.textMs);
  }

  function click() {
    const now = performance.now();
    clicks.current = [...clicks.current.filter((at) => now - at < SECRET.withinMs), now];
    if (clicks.current.length >= SECRET.clicks) {
      clicks.current = [];
      secretMove();
      return;
    }
    const emote = CLICK_EMOTES[Math.floor(Math.random() * CLICK_EMOTES.length)] ?? 'wave';
    play(emote);
    burstHeroParticles(stage.current, emote);
  }

  return (
    <div ref={stage} className={styles.stage}>
      <button
        type="button"
        className={styles.character}
        title="Click me!"
        aria-label="Play with your character"
        onClick={click}
        onDoubleClick={() => play('spin')}
      >
        <HeroFigure color={color} className={styles.figure} />
      </button>
      <Button size="s" className={styles.edit} aria-label="Open the 3D character customiser" onClick={onEdit}>
        Edit character
      </Button>
    </div>
  );
}
