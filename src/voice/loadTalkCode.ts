let loading: Promise<typeof import('./talkCode')> | undefined;

/** Rejects with a text for the person; the next call tries again. */
export function loadTalkCode(): Promise<typeof import('./talkCode')> {
  loading ??= import('./talkCode').catch((error) => {
    loading = undefined;
    throw new Error('Cannot reach the Velmora server.', { cause: error });
  });
  return loading;
}
