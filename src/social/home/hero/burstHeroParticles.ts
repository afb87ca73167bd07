/*
 * Throws twelve short-lived emoji spans into the stage, each with random custom properties for its
 * flight, and removes each by its own timer. Without a stage, or under reduced motion, nothing
 * happens.
 */
import { isReducedMotion } from '@/core/presence/quietMotion';
import type { HeroEmote } from './easterEggs';
import styles from './HeroCharacter.module.css';

const COUNT = 12;
/**
 * Counted from creation, delay included: the last particle starts after 11 * 18 = 198 ms and has
 * 1202 ms left.
 */
const LIFE_MS = 1400;
const STAGGER_MS = 18;

const CONFETTI = ['🎉', '✨', '⭐', '🎊'];
const HEARTS = ['💖', '✨', '⭐'];
const PARTICLES: Partial<Record<HeroEmote, string[]>> = {
  cheer: CONFETTI,
  spin: CONFETTI,
  dance: ['🎵', '🎶', '✨'],
};

const spread = (width: number) => (Math.random() - 0.5) * width;

/** Little things that fly up around the character. */
export function burstHeroParticles(stage: HTMLElement | null, emote: HeroEmote): void {
  if (!stage || isReducedMotion()) return;
  // Emotes without an entry of their own, such as `wave`, get the hearts.
  const signs = PARTICLES[emote] ?? HEARTS;
  for (let index = 0; index < COUNT; index++) {
    const particle = document.createElement('span');
    particle.className = styles.particle ?? '';
    particle.textContent = signs[index % signs.length] ?? '';
    particle.style.setProperty('--dx', `${spread(220)}px`);
    particle.style.setProperty('--dy', `${-60 - Math.random() * 120}px`);
    particle.style.setProperty('--r', `${spread(120)}deg`);
    particle.style.animationDelay = `${index * STAGGER_MS}ms`;
    stage.append(particle);
    setTimeout(() => particle.remove(), LIFE_MS);
  }
}
