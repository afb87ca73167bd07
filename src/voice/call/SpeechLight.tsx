/*
 * Draws two lights, the left one in the signed-in user's accent colour and the right one in the
 * colour passed in, and brightens each while its side speaks. The flags come from the call store,
 * so the parent passes in no speech state.
 */
import type { CSSProperties } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { useCallStore } from '../callStore';
import { isHeardSpeaking } from '../peerLink';
import styles from './SpeechLight.module.css';

/** Whoever speaks throws light of their colour on the panel behind. */
export function SpeechLight({ color }: { color: string | null }) {
  const own = useAuthStore((state) => state.user?.accentColor);
  const isOwnOn = useCallStore((state) => state.speaking);
  const isOtherOn = useCallStore(({ peers }) => Object.values(peers).some(isHeardSpeaking));
  return (
    <>
      <Light color={own} on={isOwnOn} x="28%" />
      <Light color={color} on={isOtherOn} x="72%" />
    </>
  );
}

/**
 * Silence dims a light to 0.25 and never removes it. Without a colour, --c stays unset here.
 */
function Light({ color, on, x }: { color?: string | null; on: boolean; x: string }) {
  return (
    <i
      className={styles.light}
      style={{ '--c': color || undefined, '--x': x, opacity: on ? 1 : 0.25 } as CSSProperties}
    />
  );
}
