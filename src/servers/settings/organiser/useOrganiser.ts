import { useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { type ServerLayout, serverLayout, useServerData } from '@/core/servers/serverLists';

const LOAD_FAILED = 'Could not load channels.';

/** What can be open in the lists, one of each sort. The value names the category or channel it belongs to. */
interface Opened {
  /** The id of a category, or `UNCATEGORIZED`. */
  newChannel?: string;
  categoryName?: string;
  categoryDeletion?: string;
  channelEditor?: string;
  channelDeletion?: string;
}

export const UNCATEGORIZED = 'none';

export type Organiser = ReturnType<typeof useOrganiser>;

/** A server's channels and categories, and the changes made to them, one at a time. */
export function useOrganiser(serverId: string, onChanged: () => void) {
  const known = useServerData(serverLayout, serverId);
  /** A new order that is shown before the server has it. */
  const [arranged, setArranged] = useState<ServerLayout | null>(null);
  const [refusal, setRefusal] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);
  const [opened, setOpened] = useState<Opened>({});
  const isKnown = known.state === 'ready' || known.value.channels.length > 0;

  async function run(request: () => Promise<unknown>, onDone?: () => void) {
    if (busy) return;
    setBusy(true);
    setRefusal(null);
    try {
      await request();
      onChanged();
      await known.reload();
      onDone?.();
    } catch (reason) {
      setRefusal(failureText(reason, 'Something went wrong. Please try again.'));
    } finally {
      setArranged(null);
      setBusy(false);
    }
  }

  return {
    serverId,
    layout: arranged ?? (isKnown ? known.value : null),
    error: refusal ?? (known.state === 'failed' ? LOAD_FAILED : null),
    busy,
    opened,
    reload: known.reload,
    open: (what: keyof Opened, id: string) => setOpened((state) => ({ ...state, [what]: id })),
    close: (what: keyof Opened) => setOpened((state) => ({ ...state, [what]: undefined })),

    /** Shows the outcome once the server has it. What was typed for a change that failed stays: `onDone` closes it. */
    change: run,

    /** Shows the new order at once, and goes back to the server's when that refuses it. */
    arrange(next: ServerLayout, request: () => Promise<unknown>) {
      if (busy) return;
      setArranged(next);
      void run(request);
    },
  };
}
