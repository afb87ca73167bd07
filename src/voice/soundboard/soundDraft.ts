import { create } from 'zustand';

interface NewSound {
  name: string;
  emoji: string;
  file?: File;
  /** Set while the sound is being saved. */
  saving?: AbortController;
}

export const NEW_SOUND: NewSound = { name: '', emoji: '🔊' };

/** The sound that is being added. It outlives the panel, which closes at a press anywhere else. */
export const useSoundDraft = create<{ draft?: NewSound & { serverId: string } }>()(() => ({}));

export const beginSound = (serverId: string) => useSoundDraft.setState({ draft: { serverId, ...NEW_SOUND } });

export const changeSound = (change: Partial<NewSound>) =>
  useSoundDraft.setState(({ draft }) => ({ draft: draft && { ...draft, ...change } }));

export function endSound(): void {
  useSoundDraft.getState().draft?.saving?.abort();
  useSoundDraft.setState({ draft: undefined });
}
