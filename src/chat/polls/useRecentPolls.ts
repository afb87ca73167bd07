import { useEffect } from 'react';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { changeMessage, findMessage } from '@/core/messages/messageLists';
import { withEntry } from '@/core/state/records';
import type { MessageRecord } from '@/core/wire/messages';
import type { ConversationSource } from '../conversation/ConversationSource';

/** Loads the open polls anew, or one of them. Rejects when that fails. */
export async function renewPolls<M extends MessageRecord>(
  { id: placeId, current, history, changeLists }: ConversationSource<M>,
  pollId?: string,
): Promise<void> {
  const refresh = async (known: M) => {
    const page = await history.fetchPage(known.id + 1);
    const poll = page.find(({ id }) => id === known.id)?.poll;
    changeLists((lists) => {
      const list = lists[placeId] ?? [];
      // An event may have told more meanwhile.
      const isSame = findMessage(list, known.id)?.poll === known.poll;
      return poll && isSame
        ? withEntry(lists, placeId, changeMessage(list, known.id, { poll } as Partial<M>))
        : lists;
    });
  };
  const isWanted = ({ poll }: M) => poll && !poll.closed && (!pollId || poll.id === pollId);
  await Promise.all((current().messages ?? []).filter(isWanted).map(refresh));
}

/**
 * After a lost line, only the newest page comes anew. Polls further up ask for themselves: the server turns a vote
 * round, which would take back one that was given on another device meanwhile.
 */
export function useRecentPolls<M extends MessageRecord>(source: ConversationSource<M>): void {
  useEffect(() => addLiveFeature({ catchUp: () => renewPolls(source) }, { isUpToDate: true }), [source]);
}
