import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { useStage } from '@/characters/stage/useStage';
import { charactersApi } from '@/core/api/charactersApi';
import { onPageEvent } from '@/core/pageEvents';
import { isReducedMotion } from '@/core/presence/quietMotion';
import { createListLoader } from '@/core/state/listLoader';
import { keepSame } from '@/core/state/records';
import { whenIdle } from '@/core/state/whenIdle';
import { cx } from '@/core/ui/cx';
import type { Appearance } from '@/core/wire/characters';
import type { HeroEmote } from './easterEggs';
import styles from './HeroPreview.module.css';
import { loadHeroPicture, saveHeroPicture } from './heroPicture';

const FRAMES_PER_SECOND = 30;
/** Times the usual distance. */
const ROOM_TO_JUMP = 1.05;

export interface PreviewHandle {
  emote: (emote: HeroEmote) => void;
  /** Both from -1 to 1, to the right and upwards. */
  lookAt: (x: number, y: number) => void;
}

interface HeroPreviewProps {
  userId: string;
  handle: Ref<PreviewHandle>;
  /** Stands there until there is anything to see of the character. */
  children: ReactNode;
  onReady: () => void;
  /** There will be nothing to see of it, not even a picture. */
  onFailed: () => void;
}

/** The person's own character in 3D. Until it can move, its last picture stands there. */
export function HeroPreview({ userId, handle, children, onReady, onFailed }: HeroPreviewProps) {
  const host = useRef<HTMLSpanElement>(null);
  const [picture, setPicture] = useState(() => loadHeroPicture(userId)?.picture);
  const [isShown, setIsShown] = useState(false);
  const { look, hasFailed } = useOwnLook();
  const { stage, problem } = useStage(host, async (element) => {
    const { createCharacterPreview } = await import('@/characters/stage/createCharacterPreview');
    const preview = await createCharacterPreview(element, {
      maxFps: FRAMES_PER_SECOND,
      isSmall: true,
      onGraphics: setIsShown,
    });
    preview.zoom(ROOM_TO_JUMP);
    preview.setAutoRotate(!isReducedMotion());
    return preview;
  });
  useImperativeHandle(handle, () => ({
    emote: (emote) => void stage?.emote(emote),
    lookAt: (x, y) => stage?.lookAt(x, y),
  }));

  const events = useRef({ onReady, onFailed });
  events.current = { onReady, onFailed };
  const isLost = !!problem || hasFailed;
  useEffect(() => {
    if (isLost && !picture) events.current.onFailed();
  }, [isLost, picture]);

  useEffect(() => {
    if (!stage || !look) return;
    let callOff = () => {};
    void stage.setAppearance(look).then((isThere) => {
      if (!isThere) return;
      setIsShown(true);
      events.current.onReady();
      callOff = whenIdle(() => {
        const subject = JSON.stringify([look, host.current?.clientWidth, host.current?.clientHeight]);
        if (loadHeroPicture(userId)?.subject !== subject) {
          const taken = stage.snapshot();
          setPicture(taken);
          saveHeroPicture({ userId, picture: taken, subject });
        }
        // Hello! But not in the picture, from which the next visit starts.
        if (!isReducedMotion()) stage.wave();
      });
    });
    return () => callOff();
  }, [stage, look, userId]);

  return (
    <>
      <span className={cx(styles.drawn, isShown && styles.gone)}>
        {picture ? <img className={styles.view} src={picture} alt="" /> : children}
      </span>
      <span
        ref={host}
        className={cx(styles.view, !isShown && styles.waiting)}
        data-appearance={look && JSON.stringify(look)}
      />
    </>
  );
}

/** Only the figure needs the tables of all there is to wear, and Home opens before it. */
async function loadLook(): Promise<Appearance> {
  const [{ normaliseAppearance }, saved] = await Promise.all([
    import('@/core/characters/normaliseAppearance'),
    charactersApi.character(),
  ]);
  return normaliseAppearance(saved);
}

/** The saved look, and every later one, from here or another device. */
function useOwnLook() {
  const [look, setLook] = useState<Appearance>();
  const [hasFailed, setHasFailed] = useState(false);
  useEffect(() => {
    let isGone = false;
    const show = (newest: Appearance) => {
      if (!isGone) setLook((shown) => (shown ? keepSame(shown, newest) : newest));
    };
    const own = createListLoader(loadLook, show);
    const load = () =>
      void own.load().catch(() => {
        if (!isGone) setHasFailed(true);
      });
    const stopListening = [
      onPageEvent('velmora:character-refresh', load),
      onPageEvent('velmora:character-saved', (saved) => {
        own.changedHere();
        show(saved);
      }),
    ];
    load();
    return () => {
      isGone = true;
      for (const stop of stopListening) stop();
    };
  }, []);
  return { look, hasFailed: hasFailed && !look };
}
