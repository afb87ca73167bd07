import { useCallback, useEffect, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { failureText } from '@/core/api/failureText';
import { getHubConnection, onHubReconnected } from '@/core/hub/hub';
import { keepSame } from '@/core/state/records';
import type { ChannelTable } from '@/core/wire/tables';

const RELOAD_EVERY_MS = 30_000;

interface ChannelTableState {
  /** As last answered. */
  table: ChannelTable | null;
  /** The channel knows no tables at all. */
  isPlainChat: boolean;
  /** Why the last load failed. */
  error: string;
}

const UNKNOWN: ChannelTableState = { table: null, isPlainChat: false, error: '' };

/** Whether a channel is a table or a chat, kept up to date while it is open. */
export function useChannelTable(channelId: string) {
  const [state, setState] = useState(UNKNOWN);
  /** Only the newest load counts; none does once the view has gone. */
  const newest = useRef(0);

  const load = useCallback(async () => {
    const mine = ++newest.current;
    const apply = (change: Partial<ChannelTableState>) => {
      if (mine !== newest.current) return;
      setState((now) => {
        const next = { ...now, ...change };
        // A chat answers the same each time, and need not be drawn anew for it. Reactions in a table go by each answer.
        return next.table?.enabled ? next : keepSame(now, next);
      });
    };
    try {
      apply({ table: await api.channelTable(channelId), isPlainChat: false, error: '' });
    } catch (error) {
      const failure = { error: failureText(error, 'The table could not be loaded.') };
      const isPlainChat = error instanceof ApiError && error.status === 404;
      // Another failure says nothing about the channel, which stays what it was.
      apply(isPlainChat ? { isPlainChat, ...failure } : failure);
    }
  }, [channelId]);

  useEffect(() => {
    void load();
    const loadIfSeen = () => {
      if (!document.hidden) void load();
    };
    const onChange = (change: { channelId: string }) => {
      if (change.channelId === channelId) void load();
    };
    const hub = getHubConnection();
    hub.on('ChannelTableChanged', onChange);
    // What others changed meanwhile was told to nobody here.
    const stopWaiting = onHubReconnected(loadIfSeen);
    window.addEventListener('focus', loadIfSeen);
    document.addEventListener('visibilitychange', loadIfSeen);
    const timer = setInterval(loadIfSeen, RELOAD_EVERY_MS);
    return () => {
      newest.current++;
      hub.off('ChannelTableChanged', onChange);
      stopWaiting();
      window.removeEventListener('focus', loadIfSeen);
      document.removeEventListener('visibilitychange', loadIfSeen);
      clearInterval(timer);
    };
  }, [channelId, load]);

  return { ...state, load };
}
