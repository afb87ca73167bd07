import { create } from 'zustand';

let loading: Promise<typeof import('./talkCode')> | undefined;

/** Ahead of the first talk. The next call tries again when it fails. */
export function preloadTalkCode(): Promise<typeof import('./talkCode')> {
  loading ??= import('./talkCode').catch((error) => {
    loading = undefined;
    throw error;
  });
  return loading;
}

/** True once a talk could not begin for want of its code. */
export const useTalkCodeMissed = create(() => false);

/** Rejects with a text for the person. */
export async function loadTalkCode(): Promise<typeof import('./talkCode')> {
  try {
    return await preloadTalkCode();
  } catch (error) {
    if (!navigator.onLine) throw new Error('Cannot reach the Velmora server.', { cause: error });
    useTalkCodeMissed.setState(true, true);
    throw new Error('Voice could not be loaded.', { cause: error });
  }
}
