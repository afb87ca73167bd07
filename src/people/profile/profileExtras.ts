import { useCallback, useEffect } from 'react';
import { create } from 'zustand';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import type { ProfileExtras } from '@/core/wire/social';
import type { NowType } from './nowLine';

/** What a person edits: texts are empty rather than missing. */
export interface EditableExtras {
  bannerPreset: string | null;
  themeSongUrl: string;
  themeSongTitle: string;
  nowType: NowType;
  nowText: string;
  mood: string | null;
}

/** The order of the fields is fixed, so that two records can be compared as text. */
export function pickEditableExtras(extras: ProfileExtras): EditableExtras {
  return {
    bannerPreset: extras.bannerPreset,
    themeSongUrl: extras.themeSongUrl ?? '',
    themeSongTitle: extras.themeSongTitle ?? '',
    nowType: extras.nowType ?? 'reading',
    nowText: extras.nowText ?? '',
    mood: extras.mood,
  };
}

interface ExtrasState {
  /** By user id, as last seen; a profile opened again shows them at once. */
  known: Record<string, ProfileExtras>;
  errors: Record<string, string | null>;
}

const useExtrasStore = create<ExtrasState>()(() => ({ known: {}, errors: {} }));

/** Resolves to nothing when loading fails; what is known already then stays. */
export async function loadProfileExtras(userId: string): Promise<ProfileExtras | undefined> {
  const report = (error: string | null) =>
    useExtrasStore.setState(({ errors }) => ({ errors: { ...errors, [userId]: error } }));
  try {
    const extras = await api.profileExtras(userId);
    useExtrasStore.setState(({ known }) => ({ known: { ...known, [userId]: extras } }));
    report(null);
    return extras;
  } catch (error) {
    report(failureText(error, 'Could not load profile customization.'));
    return undefined;
  }
}

/** What has been loaded of a person so far, without asking the server. */
export function knownProfileExtras(userId: string): ProfileExtras | null {
  return useExtrasStore.getState().known[userId] ?? null;
}

/** Calls `handle` with every person's customisation that arrives. Returns the way to stop. */
export function onProfileExtras(handle: (userId: string, extras: ProfileExtras) => void): () => void {
  return useExtrasStore.subscribe(({ known }, before) => {
    for (const [userId, extras] of Object.entries(known))
      if (extras !== before.known[userId]) handle(userId, extras);
  });
}

export function useKnownProfileExtras(userId: string): ProfileExtras | null {
  return useExtrasStore((state) => state.known[userId] ?? null);
}

/** A person's customisation, fetched anew whenever a view that shows it opens. */
export function useProfileExtras(userId: string) {
  const extras = useKnownProfileExtras(userId);
  const error = useExtrasStore((state) => state.errors[userId] ?? null);
  const reload = useCallback(() => loadProfileExtras(userId), [userId]);
  useEffect(() => {
    void reload();
  }, [reload]);
  return { extras, reload, error };
}
