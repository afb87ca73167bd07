/*
 * Gives a component the source that pipSourceFor computes, and renders it again only when the
 * content of that source differs. A change in one of the four stores leads to a new computation.
 */
import { useRef, useSyncExternalStore } from 'react';
import { shallow } from 'zustand/shallow';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useCallStore } from '../callStore';
import { useVoiceStore } from '../voiceStore';
import { type TalkSession, useCallFocusStore } from './callFocusStore';
import { type PipSource, pipSourceFor } from './pipSource';

function subscribe(onChange: () => void): () => void {
  const stops = [useCallStore, useVoiceStore, useSettingsStore, useCallFocusStore].map((store) =>
    store.subscribe(onChange),
  );
  return () => {
    for (const stop of stops) stop();
  };
}

/**
 * The target is a fresh object each time, so it is left out of the first shallow comparison and
 * compared field by field in the second.
 */
const isSame = (a: PipSource | null, b: PipSource | null) =>
  shallow(a && { ...a, target: null }, b && { ...b, target: null }) && shallow(a?.target, b?.target);

export function usePipSource(session: TalkSession): PipSource | null {
  const former = useRef<PipSource | null>(null);
  return useSyncExternalStore(subscribe, () => {
    const source = pipSourceFor(session);
    // React compares snapshots by identity, so an equal but new object each time would make it
    // render without end.
    if (!isSame(source, former.current)) former.current = source;
    return former.current;
  });
}
