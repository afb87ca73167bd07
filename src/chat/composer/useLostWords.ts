import { useEffect, useRef } from 'react';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { useChatStore } from '@/core/chat/chatStore';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { showOnPage, usePageNotices } from '@/core/notifications/pageNotices';
import { isKnownWithout, serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { keepTexts, keptText } from '@/core/state/keptTexts';
import { guardWork } from '@/core/ui/unsavedWork';
import { channelHistory } from '../channelDelivery';
import { unsavedEdits } from '../messages/useMessageEdits';
import { scheduledEdits } from '../scheduled/scheduledEdits';
import { draftFor } from './draft';

/** A recording under way ends with the view, and a busy device has it a little later. */
const RECORDED_MS = 10_000;

interface ChatPlace {
  channelId: string;
  channelName: string;
  /** What the words are kept under. */
  draft: string;
  /** False once the channel is a table. */
  isChat?: boolean;
  /** Of a place that an earlier page has left: this one may never have seen the channel. */
  serverId?: string;
  /** Of a thread: its first message. */
  rootId?: number;
  /** That message is gone, which the thread says: whoever leaves it then has discarded the words. */
  isRootGone?: boolean;
}

const serverOf = (channelId: string): string | undefined => useChatStore.getState().channelServer[channelId];

/** False once others have taken it away. Between two people, nobody does. */
export function isThere(channelId: string, serverId = serverOf(channelId)): boolean {
  if (!serverId) return true;
  const isServerThere = useServersStore.getState().servers.some(({ id }) => id === serverId);
  return isServerThere && !isKnownWithout(serverId, channelId);
}

/** A table shows none, and leads to no thread. */
function takesMessages({ channelId, serverId = serverOf(channelId) }: ChatPlace): boolean {
  const { value } = serverLayout.get(serverId ?? null);
  return isThere(channelId, serverId) && !value.channels.find(({ id }) => id === channelId)?.isTable;
}

/** What a reply to a thread is kept under, by its first message. */
export const threadDraft = (rootId: number) => `thread ${rootId}`;

/** By draft, those whose view has been left. */
const left = new Map<string, ChatPlace>();
/** The same of those on screen, which the end of the page leaves as well. */
const open = new Map<string, ChatPlace>();
const LEFT = 'left chats';
keepTexts(() => {
  // Else the next pages would take along every thread that was ever looked at.
  const places = [...left.values(), ...open.values()].filter((place) => place.serverId || wordsIn(place));
  return [[LEFT, JSON.stringify(places.map((place) => ({ serverId: serverOf(place.channelId), ...place })))]];
});

function tellLeft(): void {
  // What an earlier page has left is known before the servers are.
  if (!useServersStore.getState().loaded) return;
  for (const [draft, place] of left) {
    if (takesMessages(place)) continue;
    left.delete(draft);
    tell(place);
  }
}
serverLayout.useStore.subscribe(tellLeft);
useServersStore.subscribe(tellLeft);

/** Nothing leads back to a thread without its first message. While the thread is open, it says so itself. */
function tellOfThread(place: ChatPlace | undefined): void {
  if (!place || left.get(place.draft) !== place) return;
  left.delete(place.draft);
  tell(place, 'The message you were answering was deleted');
}

async function isRootThere({ channelId, rootId = 0 }: ChatPlace): Promise<boolean> {
  try {
    return (await api.thread(channelId, rootId)).some(({ id }) => id === rootId);
  } catch (error) {
    return !(error instanceof ApiError && error.status === 404);
  }
}

addLiveFeature({
  attach(hub) {
    for (const place of JSON.parse(keptText(LEFT) || '[]') as ChatPlace[])
      if (!open.has(place.draft)) left.set(place.draft, place);
    // On a slow line, all the rest is known before this code is there.
    tellLeft();
    hub.on('MessageDeleted', ({ messageId }) => tellOfThread(left.get(threadDraft(messageId))));
  },
  // Nobody tells of what was deleted while the line was lost.
  async catchUp() {
    for (const place of [...left.values()])
      if (place.rootId && wordsIn(place) && !(await isRootThere(place))) tellOfThread(place);
  },
});

function wordsIn({ channelId, draft }: ChatPlace): string {
  // Perhaps before any view asks for it: what an earlier page was sending may have arrived, and would be sent twice.
  const { poll, unsentText } = draftFor(draft, false, channelHistory(channelId));
  return [
    ...unsavedEdits(draft),
    ...scheduledEdits.in({ channelId: draft }).map(({ text }) => text),
    unsentText().trim(),
    poll.current?.question,
    ...(poll.current?.options.map(({ text }) => text) ?? []),
  ]
    .filter(Boolean)
    .join('\n');
}

// What was to go to a channel that is gone can be saved from its notice alone.
guardWork(() => usePageNotices.getState().notices.some(({ files }) => files));

function tell(place: ChatPlace, title = `#${place.channelName} takes no messages any more`): void {
  const words = wordsIn(place);
  const { getState, subscribe, removeFile, keepVoice } = draftFor(place.draft);
  /** A table may become a chat again. */
  const isGone = !isThere(place.channelId, place.serverId);
  if (words) showOnPage({ title, body: `You were writing: “${words}”`, stays: true });
  const tellOfFiles = () => {
    const { files: unsent, uploading } = getState();
    // They are refused only once they have been uploaded, which may take long.
    if (uploading) return;
    stopFiles();
    const names = unsent.map(({ name }) => name).join(', ');
    const files = unsent.map(({ file }) => file);
    if (names) showOnPage({ title, body: `Not sent: ${names}`, stays: true, files });
    if (isGone) for (const { id } of unsent) removeFile(id);
  };
  const stopFiles = subscribe(tellOfFiles);
  tellOfFiles();
  const tellOfVoice = () => {
    const file = getState().unsentVoice?.recording;
    if (!file) return;
    stop();
    showOnPage({ title, body: 'Not sent: your voice message', stays: true, files: [file] });
    if (isGone) keepVoice(null);
  };
  const stop = subscribe(tellOfVoice);
  // One that is on its way is refused later still.
  setTimeout(() => getState().sendingVoice || stop(), RECORDED_MS);
  tellOfVoice();
}

/**
 * Shows what somebody was about to send to a chat when others take that away, also later: nothing leads back to it.
 */
export function useLostWords(place: ChatPlace): void {
  const latest = useRef(place);
  latest.current = place;
  const { channelId, draft, isChat = true } = place;
  useEffect(() => {
    if (!isChat) return;
    left.delete(draft);
    open.set(draft, latest.current);
    return () => {
      open.delete(draft);
      const { isChat: isStillChat = true, isRootGone } = latest.current;
      if (!isStillChat || !takesMessages(latest.current)) tell(latest.current);
      else if (!isRootGone) left.set(draft, latest.current);
    };
  }, [channelId, draft, isChat]);
}
