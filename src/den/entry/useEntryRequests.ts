/*
 * Keeps the list of visitors waiting for one owner. While connected it listens for changes first
 * and then loads the list, so nothing falls between the two; both sources are merged by request
 * id. Timers repeat a failed load and drop requests that have expired, and the count goes to the
 * room store. Answering only calls the server, whose event then changes the list.
 */
import { useEffect, useState } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { getHubConnection, startHub } from '@/core/hub/hub';
import { notify } from '@/core/notifications/notify';
import { useRoomStore } from '@/core/rooms/roomStore';
import type { DenEntryRequest } from '@/core/wire/dens';
import { denEntryErrorText } from './knockAtDen';

/**
 * Counted after the first try, so a load is tried six times at most.
 */
const RETRIES = 5;
/**
 * The waits are 1.5, 3, 4.5, 6 and 7.5 seconds.
 */
const retryDelayMs = (failures: number) => Math.min(10_000, 1500 * failures);

const isOpen = ({ status, expiresAt }: DenEntryRequest) =>
  status === 'pending' && Date.parse(expiresAt) > Date.now();

/** Who waits at the own Den. The list changes only as the server tells. */
export function useEntryRequests(userId: string) {
  const connected = useChatStore((state) => state.connected);
  const [requests, setRequests] = useState<readonly DenEntryRequest[]>([]);
  const [failure, setFailure] = useState({ id: '', text: '' });
  const [answering, setAnswering] = useState(false);
  const [round, setRound] = useState(0);

  // "Retry" begins another round
  useEffect(() => {
    if (!connected) return;
    const hub = getHubConnection();
    let isOver = false;
    let retry: ReturnType<typeof setTimeout>;
    // Answered and cancelled requests stay in here too, unlike in the list: an id once heard of is
    // not announced again.
    let known = new Map<string, DenEntryRequest>();

    function hear(request: DenEntryRequest) {
      if (request.ownerId !== userId) return;
      if (request.status === 'pending' && !known.has(request.id)) {
        const body = `${request.visitorName} wants to enter your room.`;
        notify({ kind: 'notify', title: 'Room entry request', body });
      }
      known.set(request.id, request);
      // The newest state replaces the old one and goes to the end; if it is no longer pending, the
      // filter takes it out.
      setRequests((before) => [...before.filter(({ id }) => id !== request.id), request].filter(isOpen));
    }
    async function load(failures = 0) {
      // Emptied for each try, so that afterwards it holds just what was heard during the load.
      known = new Map();
      try {
        await startHub();
        const loaded = await hub.invoke('GetDenEntryRequests');
        if (isOver) return;
        // What was heard meanwhile is newer.
        known = new Map([...loaded.map((request) => [request.id, request] as const), ...known]);
        // In a Map the later entry wins: a visit loaded as pending but meanwhile heard of as
        // cancelled is cancelled here, and is filtered out.
        setRequests([...known.values()].filter(isOpen));
        setFailure({ id: '', text: '' });
      } catch {
        if (!isOver && failures < RETRIES) {
          retry = setTimeout(() => void load(failures + 1), retryDelayMs(failures + 1));
        }
      }
    }
    hub.on('DenEntryChanged', hear);
    void load();
    return () => {
      isOver = true;
      clearTimeout(retry);
      hub.off('DenEntryChanged', hear);
    };
  }, [connected, userId, round]);

  // A boolean, so that the timer below is not restarted with every visitor who comes or goes.
  const hasRequests = requests.length > 0;
  useEffect(() => {
    if (!hasRequests) return;
    // Nothing is sent when a request expires by the clock, so this looks each second. Returning
    // the same array spares a render.
    const timer = setInterval(
      () => setRequests((before) => (before.every(isOpen) ? before : before.filter(isOpen))),
      1000,
    );
    return () => clearInterval(timer);
  }, [hasRequests]);

  // The list itself is kept while the connection is down, but counts as empty.
  const count = connected ? requests.length : 0;
  useEffect(() => {
    useRoomStore.setState({ entryRequestCount: count });
    return () => useRoomStore.setState({ entryRequestCount: 0 });
  }, [count]);

  return {
    isShown: connected && hasRequests,
    requests,
    // Whoever goes as they are answered leaves nothing to be tried again.
    error: requests.some(({ id }) => id === failure.id) ? failure.text : '',
    answering,
    // The new round runs the loading effect again; a load that succeeds also clears the failure.
    retry: () => setRound(round + 1),
    async answer({ id }: DenEntryRequest, approve: boolean) {
      setAnswering(true);
      try {
        await getHubConnection().invoke('RespondDenEntry', id, approve);
      } catch (reason) {
        // Kept with the id, so that the text shows only while this very request is in the list.
        setFailure({ id, text: denEntryErrorText(reason) });
      }
      // Reached after a failure as well, so the buttons can be pressed again.
      setAnswering(false);
    },
  };
}

export type EntryRequests = ReturnType<typeof useEntryRequests>;
