import { create } from 'zustand';
import { guardWork } from '@/core/ui/unsavedWork';

interface NewSound {
  name: string;
  emoji: string;
  file?: File;
  /** Set while the sound is being saved. */
  saving?: AbortController;
}

export const NEW_SOUND: NewSound = { name: '', emoji: '🔊' };

/** By server, the sound that is being added. It outlives the panel, which closes at a press anywhere else. */
export const useSoundDraft = create<Record<string, NewSound | undefined>>()(() => ({}));

// It does not outlive the page, so a reload asks first.
guardWork(() => Object.values(useSoundDraft.getState()).some((draft) => !!(draft?.name || draft?.file)));

export const beginSound = (serverId: string) => useSoundDraft.setState({ [serverId]: NEW_SOUND });

export const changeSound = (serverId: string, change: Partial<NewSound>) =>
  useSoundDraft.setState(({ [serverId]: draft }) => ({ [serverId]: draft && { ...draft, ...change } }));

export function endSound(serverId: string): void {
  useSoundDraft.getState()[serverId]?.saving?.abort();
  useSoundDraft.setState({ [serverId]: undefined });
}
