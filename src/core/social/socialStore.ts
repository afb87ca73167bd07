import { create } from 'zustand';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { getHubConnection, HubLinkState } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { byNewestMessage } from '@/core/messages/byNewestMessage';
import { createMessageCore } from '@/core/messages/messageCore';
import { createBurst } from '@/core/state/burst';
import { createListLoader } from '@/core/state/listLoader';
import { keepSame, withEntry } from '@/core/state/records';
import type { Attachment, ForwardAttachment } from '@/core/wire/messages';
import type { PersonSummary } from '@/core/wire/people';
import type { Conversation, ConversationState, DirectMessage, FriendRequest } from '@/core/wire/social';
import { directAttention, isDmViewSeen } from './directAttention';
import { attachSocialEvents } from './socialEvents';

interface SocialState {
  /** The first load of the three lists has ended: until then an empty list says nothing. */
  loaded: boolean;
  friends: PersonSummary[];
  pending: FriendRequest[];
  /** In the server's order; a newly opened one comes first. */
  conversations: Conversation[];
  activeConvoId: string | null;
  /** The open conversation, if it was marked unread there: nothing reads it by itself until it is opened anew. */
  keptUnreadId: string | null;

  // By conversation id
  /** Loaded messages, oldest first. */
  dmMessages: Record<string, DirectMessage[]>;
  /** True when the oldest message is loaded. */
  dmHistoryComplete: Record<string, boolean>;
  dmTyping: Record<string, boolean>;
  /** Only of conversations whose pins were loaded. */
  dmPinned: Record<string, DirectMessage[]>;
  unread: Record<string, number>;
  /** The server's counts have arrived once: until then 0 says nothing. */
  unreadKnown: boolean;
  /** The unread count at the moment the conversation was last opened. */
  openUnread: Record<string, number>;
}

interface SocialActions {
  /** Never rejects: a list that cannot be loaded stays as it was. */
  load: () => Promise<void>;
  loadConversations: () => Promise<void>;
  /** Catches up after a time without connection. Never rejects. */
  resyncDms: () => Promise<void>;

  /** Gives null, or why it failed. */
  sendRequest: (userName: string) => Promise<string | null>;
  accept: (userId: string) => Promise<void>;
  decline: (userId: string) => Promise<void>;
  remove: (userId: string) => Promise<void>;

  /** Gives the id of the conversation with a person, or null when there can be none. It is not shown, nor read. */
  openDm: (userId: string) => Promise<string | null>;
  selectConvo: (conversationId: string | null) => Promise<void>;
  /** Resolves once the newest messages are there, or could not be loaded. */
  loadDmHistory: (conversationId: string) => Promise<void>;
  /** The person has been shown where they left off. */
  forgetOpenUnread: (conversationId: string) => void;
  /** Takes over the server's counts, which were asked for at the given time (ms). */
  setUnread: (counts: Record<string, number>, askedAt: number) => void;
  markConvoSeen: (conversationId: string) => void;
  /** Conversations are out of view, so the next look at one opens it anew. */
  leaveConvoView: () => void;
  markRead: (conversationId: string) => void;
  markDmUnread: (conversationId: string, messageId: number) => Promise<void>;
  /** Gives the number of messages added; rejects when the request fails. */
  loadOlderDm: (conversationId: string) => Promise<number>;
  loadDmPins: (conversationId: string) => Promise<void>;
  /** Gives null, or why it failed. */
  setDmBackground: (conversationId: string, url: string | null) => Promise<string | null>;
  /** Takes over what the server says of a conversation. */
  updateConversation: (change: ConversationChange) => void;

  // The person waits for these: a refusal rejects.
  sendDm: (
    conversationId: string,
    content: string,
    attachment?: Attachment | null,
    replyToId?: number | null,
  ) => Promise<void>;
  forwardDm: (
    conversationId: string,
    content: string,
    attachment: ForwardAttachment | null,
    authorName: string,
    originalId?: number,
  ) => Promise<void>;
  createDmPoll: (
    conversationId: string,
    question: string,
    options: string[],
    allowAdd: boolean,
    minutes: number | null,
  ) => Promise<void>;
  editDm: (messageId: number, content: string) => Promise<void>;
  deleteDm: (conversationId: string, messageId: number) => Promise<void>;
  toggleDmReaction: (messageId: number, emoji: string, hasReacted: boolean) => Promise<void>;

  // These never reject: their effect, if any, arrives as an event.
  voteDmPoll: (pollId: string, optionId: string) => Promise<void>;
  addDmPollOption: (pollId: string, text: string) => Promise<void>;
  endDmPoll: (pollId: string) => Promise<void>;
  notifyDmTyping: (conversationId: string) => Promise<void>;
  pinDm: (messageId: number, pinned: boolean) => Promise<void>;
}

type ConversationChange = { conversationId: string } & Partial<ConversationState>;

export type SocialStore = SocialState & SocialActions;

const ignore = () => undefined;

/** Friends, friend requests and direct conversations. */
export const useSocialStore = create<SocialStore>()((set, get, store) => {
  const isHubUp = () => getHubConnection().state === HubLinkState.Connected;

  const friends = createListLoader(
    () => api.friends(),
    (next) => set((state) => ({ friends: keepSame(state.friends, next) })),
  );
  const pending = createListLoader(
    () => api.pendingFriends(),
    (next) => set((state) => ({ pending: keepSame(state.pending, next) })),
  );
  const conversations = createListLoader(
    () => api.conversations(),
    (next) => set((state) => ({ conversations: keepSame(state.conversations, next) })),
  );

  const updates = createBurst<ConversationChange>((changes) => {
    conversations.changedHere();
    const known = new Map(get().conversations.map((one) => [one.id, one]));
    for (const { conversationId, ...change } of changes) {
      const old = known.get(conversationId);
      if (old) known.set(conversationId, keepSame(old, { ...old, ...change }));
      // Somebody has begun a conversation.
      else void get().loadConversations();
    }
    const isMoved = changes.some(({ lastAt }) => lastAt !== undefined);
    const list = [...known.values()];
    set((state) => ({
      conversations: keepSame(state.conversations, isMoved ? list.sort(byNewestMessage) : list),
    }));
  });

  const core = createMessageCore<DirectMessage>({
    placeOf: ({ conversationId }) => conversationId,
    read: () => {
      const { dmMessages, dmHistoryComplete, dmPinned, unread, openUnread } = get();
      return {
        messages: dmMessages,
        complete: dmHistoryComplete,
        pinned: dmPinned,
        unread,
        unreadAtOpening: openUnread,
      };
    },
    write: ({ messages, complete, pinned, unread, unreadAtOpening }) =>
      set({
        dmMessages: messages,
        dmHistoryComplete: complete,
        dmPinned: pinned,
        unread,
        openUnread: unreadAtOpening,
      }),
    setTyping: (id, _userId, isTyping) =>
      set((state) =>
        !!state.dmTyping[id] === isTyping ? state : { dmTyping: withEntry(state.dmTyping, id, isTyping) },
      ),
    keptId: () => get().activeConvoId,
    isSeen: (id) => id === get().activeConvoId && isDmViewSeen(),
    isKeptUnread: (id) => id === get().keptUnreadId,
    attentionFor: (message) => {
      // Whoever hears of the message finds the conversation as it is with it.
      updates.flush();
      return directAttention(get(), message);
    },
    isLive: isHubUp,
    fetchPage: (id, before) => api.dmHistory(id, before),
    fetchPins: (id) => api.dmPins(id),
    postRead: (id, messageId) => api.markDirectRead(id, messageId),
  });

  const answerRequest = (send: (userId: string) => Promise<unknown>) => async (userId: string) => {
    await send(userId);
    await get().load();
  };

  addLiveFeature({
    attach: () => attachSocialEvents(store, core),
    catchUp: () => Promise.all([get().load(), get().resyncDms()]),
  });

  return {
    friends: [],
    pending: [],
    conversations: [],
    activeConvoId: null,
    keptUnreadId: null,
    dmMessages: {},
    dmHistoryComplete: {},
    dmTyping: {},
    dmPinned: {},
    unread: {},
    unreadKnown: false,
    openUnread: {},
    loaded: false,

    load: async () => {
      const load = (list: { load: () => Promise<void> }, what: string) =>
        list.load().catch((error) => console.warn(`Could not refresh ${what}.`, error));
      await Promise.all([
        load(friends, 'friends'),
        load(pending, 'friend requests'),
        load(conversations, 'direct messages'),
      ]);
      if (!get().loaded) set({ loaded: true });
      if (!isHubUp()) return;
      await getHubConnection()
        .invoke('RequestDenPresence')
        .catch((error) => console.warn('Could not refresh room presence.', error));
    },
    loadConversations: () => conversations.load().catch(ignore),
    resyncDms: async () => {
      void get().loadConversations();
      await core.history.refreshAll(get().activeConvoId);
    },

    sendRequest: async (userName) => {
      try {
        await api.sendFriendRequest(userName.trim());
      } catch (error) {
        return failureText(error, 'Could not send request.');
      }
      await get().load();
      return null;
    },
    accept: answerRequest((userId) => api.acceptFriend(userId)),
    decline: answerRequest((userId) => api.declineFriend(userId)),
    remove: answerRequest((userId) => api.removeFriend(userId)),

    openDm: async (userId) => {
      try {
        const opened = await api.openDm(userId);
        conversations.changedHere();
        set((state) =>
          state.conversations.some(({ id }) => id === opened.id)
            ? state
            : { conversations: [opened, ...state.conversations] },
        );
        return opened.id;
      } catch {
        // Whoever asked says so.
        return null;
      }
    },

    selectConvo: async (id) => {
      core.show(id);
      set({ activeConvoId: id, keptUnreadId: null });
      if (!id) return;
      // Whoever calls a friend for the first time may never have written to them.
      if (!get().conversations.some((one) => one.id === id)) void get().loadConversations();
      await core.history.open(id);
      if (core.history.isLoaded(id) && id === get().activeConvoId && isDmViewSeen())
        return get().markConvoSeen(id);
      // On a slow line, people go elsewhere before there is anything to read: it is still unread.
      const counts = await api.getUnread().catch(ignore);
      if (counts) core.unreadChanged(id, counts.conversations?.[id] ?? 0);
    },

    setUnread: (counts, askedAt) => {
      core.setUnread(counts, askedAt);
      set({ unreadKnown: true });
    },
    loadDmHistory: async (id) => {
      const isNew = await core.history.open(id);
      if (isNew && id === get().activeConvoId && isDmViewSeen()) get().markConvoSeen(id);
    },
    forgetOpenUnread: (id) => set((state) => ({ openUnread: withEntry(state.openUnread, id, 0) })),
    leaveConvoView: () => set((state) => (state.keptUnreadId ? { keptUnreadId: null } : state)),
    markConvoSeen: (id) => {
      if (id !== get().keptUnreadId) core.look(id);
    },
    markRead: core.markRead,
    markDmUnread: async (id, messageId) => {
      if (id === get().activeConvoId) set({ keptUnreadId: id });
      await core.markUnread(id, messageId, () => api.markDirectUnread(id, messageId));
    },
    loadOlderDm: core.history.loadOlder,
    loadDmPins: core.loadPins,
    setDmBackground: async (id, url) => {
      try {
        get().updateConversation({ conversationId: id, ...(await api.setDmBackground(id, url)) });
        return null;
      } catch (error) {
        return failureText(error, 'Could not update the background.');
      }
    },

    updateConversation: updates.add,

    sendDm: async (id, content, attachment, replyToId) => {
      await getHubConnection().invoke(
        'SendDirectMessage',
        id,
        content,
        attachment ?? null,
        replyToId ?? null,
      );
    },
    forwardDm: async (id, content, attachment, authorName, originalId) => {
      await getHubConnection().invoke('ForwardToDirect', id, content, attachment, authorName, originalId);
    },
    createDmPoll: async (id, question, options, allowAdd, minutes) => {
      await getHubConnection().invoke('CreateDirectPoll', id, question, options, allowAdd, minutes);
    },
    editDm: async (messageId, content) => {
      await getHubConnection().invoke('EditDirectMessage', messageId, content);
    },
    deleteDm: async (id, messageId) => {
      await getHubConnection().invoke('DeleteDirectMessage', id, messageId);
    },
    toggleDmReaction: async (messageId, emoji, hasReacted) => {
      await getHubConnection().invoke(
        hasReacted ? 'RemoveDirectReaction' : 'AddDirectReaction',
        messageId,
        emoji,
      );
    },

    voteDmPoll: (pollId, optionId) =>
      getHubConnection().invoke('VoteDirectPoll', pollId, optionId).catch(ignore),
    addDmPollOption: (pollId, text) => getHubConnection().invoke('AddDirectPollOption', pollId, text),
    endDmPoll: (pollId) => getHubConnection().invoke('EndDirectPoll', pollId).catch(ignore),
    notifyDmTyping: (id) => getHubConnection().invoke('DirectTyping', id).catch(ignore),
    pinDm: (messageId, pinned) =>
      getHubConnection().invoke('PinDirectMessage', messageId, pinned).catch(ignore),
  };
});
