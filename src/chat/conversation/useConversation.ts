/*
 * Joins one message source to the hooks for paging, jumps, edits and polls, and hands the view
 * their state and actions. A render takes its messages from `source.useCurrent()`, while callbacks
 * that run later ask `source.current()`. The newest page is requested before the first paint;
 * jumps and reaching the top then share `paging.loadPage` for older ones. Failed removals and
 * saved-message toggles pass through `assured`, which tells elsewhere and rethrows, and then
 * through `attempt`, which ends the rejection.
 */
import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { findMessage } from '@/core/messages/messageLists';
import type { MessageRecord } from '@/core/wire/messages';
import type { ComposerHandle } from '../composer/Composer';
import { draftFor } from '../composer/draft';
import { tellElsewhere, useToldElsewhere } from '../composer/tellElsewhere';
import { preloadMessageParts } from '../lazyPieces';
import { assuredEdit } from '../messages/assuredEdit';
import { assuredRemoval } from '../messages/assuredRemoval';
import type { MessageListHandle } from '../messages/list/MessageList';
import { useDeletedTargets } from '../messages/useDeletedTargets';
import { useFirstPosition } from '../messages/useFirstPosition';
import { useHistoryPaging } from '../messages/useHistoryPaging';
import { useJump } from '../messages/useJump';
import { useMessageEdits } from '../messages/useMessageEdits';
import { useRecentPolls } from '../polls/useRecentPolls';
import { useSavedMessagesStore } from '../tools/useSavedMessagesStore';
import type { ConversationSource } from './ConversationSource';
import type { HistoryState } from './HistoryHead';

/**
 * One shared array, so that `messages` keeps its identity from render to render while nothing is
 * loaded; a fresh one each time would look like a change to hooks that compare it.
 */
const NOTHING: never[] = [];

interface ConversationOptions<M extends MessageRecord> {
  source: ConversationSource<M>;
  /** Makes sure that a loaded message is not hidden. */
  onFound: (message: M) => void;
}

/** What a conversation does, whichever place its messages are from. */
export function useConversation<M extends MessageRecord>(options: ConversationOptions<M>) {
  const { source } = options;
  const { messages: loaded, complete, notice } = source.useCurrent();
  const isLoaded = !!loaded;
  const messages = loaded ?? (NOTHING as M[]);
  const list = useRef<MessageListHandle>(null);
  const scroller = useRef<HTMLElement>(null);
  const composer = useRef<ComposerHandle>(null);
  const draft = draftFor(source.id, source.scope === 'direct', source.history);
  useToldElsewhere(draft, source.scheduleTarget);
  useRecentPolls(source);

  const [isAsked, loadFirst] = useFirstPage(source);
  const newId = useFirstPosition({ list, messages, ready: isAsked, unread: source.unread });
  const paging = useHistoryPaging({
    complete,
    hasMessages: messages.length > 0,
    loadOlder: source.loadOlder,
  });

  // Asks the source at the time of the call: a jump may load pages first, and the `messages` of
  // the render that began it would lack them.
  const find = (id: number) => findMessage(source.current().messages ?? [], id);
  const { status, say, jumpToMessage } = useJump({
    list,
    scroller,
    isLoaded: (id) => !!find(id),
    loadPage: paging.loadPage,
    onFound(id) {
      const message = find(id);
      if (message) options.onFound(message);
    },
  });

  /** For a wish that somebody would otherwise believe fulfilled: `title` tells them elsewhere that it was not. */
  const assured = (act: Promise<void>, title: string) =>
    act.catch((error) => {
      tellElsewhere(draft, source.scheduleTarget, title, failureText(error, 'That did not work.'));
      // Thrown on, so that whoever called still learns of the failure: `attempt` can say it here,
      // and an edit does not pass for saved.
      throw error;
    });
  /** For what nobody waits for. */
  const attempt = (act: Promise<void>) =>
    act.catch((error) => {
      // The server's own word on it stands above the field.
      if (!source.current().notice) say(failureText(error, 'That did not work.'));
    });
  const edits = useMessageEdits(source.id, (...edit) =>
    assured(assuredEdit(source, ...edit), 'Your change to a message was not saved'),
  );
  useDeletedTargets({ messages, complete, edits, draft, say });

  // An empty array counts as loaded, so it gives 'empty' and not 'opening'. With no messages at
  // all, `isAsked` decides: true means that the request came back and still brought no list.
  const history: HistoryState = !isLoaded
    ? isAsked
      ? 'unreachable'
      : 'opening'
    : messages.length === 0
      ? 'empty'
      : complete
        ? 'end'
        : paging.state;

  return {
    ...{ messages, complete, notice },
    ...{ list, scroller, composer, draft, edits, newId, isAsked, history, status, attempt, jumpToMessage },
    // `attempt` has to be the outer one: `assured` throws again, and nobody awaits the result
    // here.
    remove: ({ id }: M) => void attempt(assured(assuredRemoval(source, id), 'The message was not deleted')),
    toggleSaved: ({ id }: M) =>
      void attempt(
        assured(useSavedMessagesStore.getState().toggle(id), 'Your saved messages were not changed'),
      ),
    // Without a list there is no older page to ask for, so the first request is repeated instead.
    loadHistory: () => void (isLoaded ? paging.loadPage().catch(() => undefined) : loadFirst()),
    onReachTop() {
      // After a failure only the button tries again.
      if (paging.state === 'ready') void paging.loadPage().catch(() => undefined);
    },
  };
}

/** Asks for the newest messages, which may be there already. */
function useFirstPage({ loadFirst }: Pick<ConversationSource<MessageRecord>, 'loadFirst'>) {
  const [isAsked, setAsked] = useState(false);
  const load = useCallback(async () => {
    // Back to false before a repeated request, so that the view shows 'opening' again in place of
    // 'unreachable'.
    setAsked(false);
    await loadFirst();
    setAsked(true);
  }, [loadFirst]);
  // Before the first paint: what is there already then shows at its place without a flicker.
  useLayoutEffect(() => {
    // Runs again whenever `loadFirst` is another function. A source has to keep it stable between
    // renders, or each answer would set off the next request.
    void load();
    preloadMessageParts();
  }, [load]);
  return [isAsked, load] as const;
}
