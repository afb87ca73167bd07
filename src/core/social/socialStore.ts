import { create } from 'zustand';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection, HubLinkState } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { createMessageHistory } from '@/core/messages/messageHistory';
import { newestId, positionOf, trimInactiveLists } from '@/core/messages/messageLists';
import { createReadMarks, withoutRead } from '@/core/messages/readMarks';
import { createListLoader } from '@/core/state/listLoader';
import { keepSame, withEntry } from '@/core/state/records';
import type { Attachment, ForwardAttachment } from '@/core/wire/messages';
import type { PersonSummary } from '@/core/wire/people';
import type { Conversation, DirectMessage, FriendRequest } from '@/core/wire/social';
import { attachSocialEvents, isDmViewSeen } from './socialEvents';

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
  /** Takes over a background that the server has already. */
  setBackgroundLocal: (conversationId: string, backgroundUrl: string | null) => void;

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

  const history = createMessageHistory<DirectMessage>({
    fetchPage: (id, before) => api.dmHistory(id, before),
    ids: () => Object.keys(get().dmMessages),
    read: (id) => ({ list: get().dmMessages[id] ?? [], complete: get().dmHistoryComplete[id] ?? false }),
    write: (id, { list, complete }) =>
      set((state) => ({
        dmMessages: withEntry(state.dmMessages, id, list),
        dmHistoryComplete: withEntry(state.dmHistoryComplete, id, complete),
      })),
    isLive: isHubUp,
  });
  const reads = createReadMarks((id, messageId) => api.markDirectRead(id, messageId));

  const answerRequest = (send: (userId: string) => Promise<unknown>) => async (userId: string) => {
    await send(userId);
    await get().load();
  };

  addLiveFeature({
    attach: () => attachSocialEvents(store, history),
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
      await history.refreshAll(get().activeConvoId);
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
      } catch (error) {
        console.warn('Could not open direct message.', error);
        return null;
      }
    },

    selectConvo: async (id) => {
      set((state) => {
        const trimmed = trimInactiveLists(state.dmMessages, state.dmHistoryComplete, id);
        return {
          activeConvoId: id,
          keptUnreadId: null,
          ...(trimmed && { dmMessages: trimmed.lists, dmHistoryComplete: trimmed.complete }),
          ...(id && {
            openUnread: withEntry(state.openUnread, id, state.unread[id] ?? 0),
            unread: withEntry(state.unread, id, 0),
          }),
        };
      });
      if (!id) return;
      await history.open(id);
      get().markRead(id);
    },

    setUnread: (counts, askedAt) => {
      const unread = withoutRead(counts, (id) => reads.isNewerThan(id, askedAt));
      const { activeConvoId, keptUnreadId } = get();
      if (activeConvoId && activeConvoId !== keptUnreadId && unread[activeConvoId] && isDmViewSeen()) {
        delete unread[activeConvoId];
        get().markRead(activeConvoId);
      }
      set((state) => ({ unread: keepSame(state.unread, unread), unreadKnown: true }));
    },
    loadDmHistory: async (id) => {
      await history.open(id);
    },
    forgetOpenUnread: (id) => set((state) => ({ openUnread: withEntry(state.openUnread, id, 0) })),
    leaveConvoView: () => set((state) => (state.keptUnreadId ? { keptUnreadId: null } : state)),
    markConvoSeen: (id) => {
      if (id === get().keptUnreadId) return;
      const count = get().unread[id];
      // It was left open while the person was elsewhere.
      if (count)
        set((state) => ({
          openUnread: withEntry(state.openUnread, id, count),
          unread: withEntry(state.unread, id, 0),
        }));
      get().markRead(id);
    },
    markRead: (id) => {
      const newest = newestId(get().dmMessages[id] ?? []);
      reads.mark(id, newest || undefined);
    },
    markDmUnread: async (id, messageId) => {
      const list = get().dmMessages[id] ?? [];
      const myId = useAuthStore.getState().user?.id;
      const count = list
        .slice(positionOf(list, messageId))
        .filter(({ authorId }) => authorId !== myId).length;
      set((state) => ({
        unread: withEntry(state.unread, id, count),
        keptUnreadId: id === state.activeConvoId ? id : state.keptUnreadId,
      }));
      // A read that is still on its way would undo this one.
      await reads.forget(id);
      await api.markDirectUnread(id, messageId).catch(ignore);
    },
    loadOlderDm: history.loadOlder,
    loadDmPins: async (id) => {
      const pins = await api.dmPins(id).catch(ignore);
      if (pins) set((state) => ({ dmPinned: withEntry(state.dmPinned, id, pins) }));
    },
    setDmBackground: async (id, url) => {
      try {
        get().setBackgroundLocal(id, (await api.setDmBackground(id, url)).backgroundUrl);
        return null;
      } catch (error) {
        return failureText(error, 'Could not update the background.');
      }
    },

    setBackgroundLocal: (id, backgroundUrl) => {
      conversations.changedHere();
      set((state) => ({
        conversations: state.conversations.map((entry) =>
          entry.id === id ? { ...entry, backgroundUrl } : entry,
        ),
      }));
    },

    sendDm: async (id, content, attachment, replyToId) => {
      await getHubConnection().invoke(
        'SendDirectMessage',
        id,
        content,
        attachment ?? null,
        replyToId ?? null,
      );
    },
    forwardDm: async (id, content, attachment, authorName) => {
      await getHubConnection().invoke('ForwardToDirect', id, content, attachment, authorName);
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
    addDmPollOption: (pollId, text) =>
      getHubConnection().invoke('AddDirectPollOption', pollId, text).catch(ignore),
    endDmPoll: (pollId) => getHubConnection().invoke('EndDirectPoll', pollId).catch(ignore),
    notifyDmTyping: (id) => getHubConnection().invoke('DirectTyping', id).catch(ignore),
    pinDm: (messageId, pinned) =>
      getHubConnection().invoke('PinDirectMessage', messageId, pinned).catch(ignore),
  };
});
