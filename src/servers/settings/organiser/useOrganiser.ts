import { useCallback, useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import type { ServerLayout } from './channelOrder';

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
  const [layout, setLayout] = useState<ServerLayout | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);
  const [opened, setOpened] = useState<Opened>({});

  /** Keeps what is shown when it fails. */
  const load = useCallback(async () => {
    try {
      const [channels, categories] = await Promise.all([
        api.serverChannels(serverId),
        api.serverCategories(serverId),
      ]);
      setLayout({ channels, categories });
      return true;
    } catch {
      return false;
    }
  }, [serverId]);

  const reload = useCallback(async () => {
    setError(null);
    if (!(await load())) setError(LOAD_FAILED);
  }, [load]);

  useEffect(() => void reload(), [reload]);

  async function run(request: () => Promise<unknown>, after: () => unknown, undo?: () => unknown) {
    if (busy) return;
    setBusy(true);
    setError(null);
    try {
      await request();
      onChanged();
      await after();
    } catch (reason) {
      await undo?.();
      setError(failureText(reason, 'Something went wrong. Please try again.'));
    } finally {
      setBusy(false);
    }
  }

  return {
    serverId,
    layout,
    error,
    busy,
    opened,
    reload,
    open: (what: keyof Opened, id: string) => setOpened((state) => ({ ...state, [what]: id })),
    close: (what: keyof Opened) => setOpened((state) => ({ ...state, [what]: undefined })),

    /** Shows the outcome once the server has it. What was typed for a change that failed stays: `onDone` closes it. */
    change: (request: () => Promise<unknown>, onDone?: () => void) =>
      run(request, async () => {
        await reload();
        onDone?.();
      }),

    /** Shows the new order at once, and goes back to the server's when that refuses it. */
    arrange(next: ServerLayout, request: () => Promise<unknown>) {
      if (busy) return;
      const before = layout;
      setLayout(next);
      void run(
        request,
        () => undefined,
        async () => {
          setLayout(before);
          await load();
        },
      );
    },
  };
}
