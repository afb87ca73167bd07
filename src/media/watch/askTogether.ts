import { wait } from '@/core/state/wait';

/** A change made here is heard of twice, from this page and from the server. */
const GATHER_MS = 60;

/** Those who ask at about the same moment share one request, which is sent after the last reason for it. */
export function askTogether<T>(ask: () => Promise<T>): () => Promise<T> {
  let gathering: Promise<T> | undefined;
  return () => {
    gathering ??= wait(GATHER_MS).then(() => {
      gathering = undefined;
      return ask();
    });
    return gathering;
  };
}
