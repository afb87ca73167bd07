import { useContext, useState } from 'react';
import { type ServerLayout, serverLayout, useServerData } from '@/core/servers/serverLists';
import { useAction } from '@/core/ui/hooks/useAction';
import { DialogAroundContext } from '@/core/ui/leaveDialog';
import type { ChannelType } from '@/core/wire/servers';

const LOAD_FAILED = 'Could not load channels.';
const CHANGE_FAILED = 'Something went wrong. Please try again.';
const NOT_CHANGED = 'The channels were not changed';

/** Kept outside the channel's row, which is made anew when somebody else moves it to another category. */
export interface ChannelEdits {
  id: string;
  before: { name: string; topic: string };
  name: string;
  topic: string;
}

/** What can be open in the lists, one of each sort. The id is that of the category or channel it belongs to. */
interface Opened {
  /** The id of a category, or `UNCATEGORIZED`. */
  newChannel?: string;
  categoryName?: string;
  categoryDeletion?: string;
  channelEditor?: ChannelEdits;
  channelType?: string;
  channelDeletion?: string;
}

export const UNCATEGORIZED = 'none';

export const NEW_CHANNEL: { name: string; type: ChannelType } = { name: '', type: 'Text' };

export type Organiser = ReturnType<typeof useOrganiser>;

/** A server's channels and categories, and the changes made to them, one at a time. */
export function useOrganiser(serverId: string) {
  const known = useServerData(serverLayout, serverId);
  /** A new order that is shown before the server has it. */
  const [arranged, setArranged] = useState<ServerLayout | null>(null);
  const action = useAction();
  const [opened, setOpened] = useState<Opened>({});
  /** It outlives the category that was to hold it, which others may delete. */
  const [channelDraft, setChannelDraft] = useState(NEW_CHANNEL);
  const { leave, unsavedForms } = useContext(DialogAroundContext);
  const isKnown = known.state === 'ready' || known.value.channels.length > 0;

  /** Shows the outcome once the server has it. What was typed for a change that failed stays: `onDone` closes it. */
  async function change(request: () => Promise<unknown>, onDone?: () => void) {
    if (action.busy) return;
    const isDone = await action.run(
      async () => {
        await request();
        serverLayout.outdate();
        await known.reload();
      },
      CHANGE_FAILED,
      NOT_CHANGED,
    );
    if (isDone) onDone?.();
    setArranged(null);
  }

  const layout = arranged ?? (isKnown ? known.value : null);

  return {
    serverId,
    layout,
    error: action.error ?? (known.state === 'failed' ? LOAD_FAILED : null),
    busy: action.busy,
    opened,
    channelDraft,
    setChannelDraft,
    reload: known.reload,
    /** Another one of its sort gives way to it, perhaps with something typed in it. */
    open: <What extends keyof Opened>(what: What, opening: Opened[What]) =>
      leave(
        () => {
          if (what === 'newChannel' && opened[what] !== opening) setChannelDraft(NEW_CHANNEL);
          setOpened((state) => ({ ...state, [what]: opening }));
        },
        !!opened[what] && opened[what] !== opening && unsavedForms.size > 0,
      ),
    type: (channelEditor: ChannelEdits) => setOpened((state) => ({ ...state, channelEditor })),
    /** After a wait, what was typed or opened meanwhile stays. */
    close: (what: keyof Opened) =>
      setOpened((state) => (state[what] === opened[what] ? { ...state, [what]: undefined } : state)),

    change,

    /** Shows the new order at once, and goes back to the server's when that refuses it. */
    async arrange(
      move: (layout: ServerLayout) => ServerLayout,
      request: (next: ServerLayout) => Promise<unknown>,
    ) {
      if (action.busy || !layout) return;
      setArranged(move(layout));
      await action.run(
        async () => {
          // Whole orders are sent, and somebody else may have changed this one.
          await known.reload();
          const now = serverLayout.get(serverId);
          if (now.state === 'failed') throw new Error(now.error);
          const next = move(now.value);
          await request(next);
          // Loading it again would refuse the next press of somebody who moves a channel far.
          serverLayout.edit(serverId, () => next);
        },
        CHANGE_FAILED,
        NOT_CHANGED,
      );
      setArranged(null);
    },
  };
}
