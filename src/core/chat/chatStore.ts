import { create } from 'zustand';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection } from '@/core/hub/hub';
import { resync, startLive } from '@/core/hub/startLive';
import { createMessageCore } from '@/core/messages/messageCore';
import { serverLayout } from '@/core/servers/serverLists';
import { useSocialStore } from '@/core/social/socialStore';
import { withEntry, withMember } from '@/core/state/records';
import type { Attachment, ChatMessage, ForwardAttachment, PollOptionEdit } from '@/core/wire/messages';
import type { UserStatus } from '@/core/wire/people';
import { channelAttention } from './channelAttention';
import { keepChatLive } from './chatLive';
import { joinChannel, leaveChannel } from './joinedChannels';

interface JumpTarget {
  channelId: string;
  messageId: number;
}

/** Why the server refused a message. */
interface SendNotice {
  channelId: string;
  text: string;
  /** Milliseconds. */
  at: number;
}

interface ChatState {
  /** The chat hub is believed to be connected. */
  connected: boolean;
  /** The hub has been connected once. */
  ready: boolean;

  // By channel id
  /** Loaded messages, oldest first. */
  messages: Record<string, ChatMessage[]>;
  /** True when the channel's oldest message is loaded. */
  historyComplete: Record<string, boolean>;
  /** Ids of the people typing. */
  typing: Record<string, string[]>;
  /** Only of channels whose pins were loaded. */
  pinned: Record<string, ChatMessage[]>;
  unread: Record<string, number>;
  /** The counts that opening the channels has cleared: what is new in them begins there. */
  unreadAtOpening: Record<string, number>;
  /** The server that each channel belongs to. */
  channelServer: Record<string, string>;

  activeChannelId: string | null;
  /** A message that the channel view should scroll to once it has messages. */
  jumpTarget: JumpTarget | null;
  sendNotice: SendNotice | null;
}

interface ChatActions {
  /** Connects the page to the hub, and repeats a failed attempt until one succeeds. Never rejects. */
  init: () => Promise<void>;
  /** Catches up with whatever a sleeping or disconnected client may have missed. Never rejects. */
  resync: () => Promise<void>;

  registerChannels: (serverId: string, channelIds: string[]) => void;
  join: (channelId: string) => Promise<void>;
  leave: (channelId: string) => Promise<void>;
  setActiveChannel: (channelId: string | null) => void;
  setJumpTarget: (target: JumpTarget | null) => void;

  seedUnread: () => Promise<void>;
  /** Tells the server how far the channel is read; leaves `unread` alone. */
  markRead: (channelId: string) => void;
  markChannelAsRead: (channelId: string) => void;

  /** Loads the newest page, once per channel. Never rejects. */
  loadHistory: (channelId: string) => Promise<void>;
  /** Gives the number of messages added; rejects when the request fails. */
  loadOlder: (channelId: string) => Promise<number>;
  loadPins: (channelId: string) => Promise<void>;

  // The person waits for these: a refusal rejects.
  send: (
    channelId: string,
    content: string,
    attachment?: Attachment | null,
    replyToId?: number | null,
  ) => Promise<void>;
  forward: (
    channelId: string,
    content: string,
    attachment: ForwardAttachment | null,
    authorName: string,
    originalId?: number,
  ) => Promise<void>;
  edit: (messageId: number, content: string) => Promise<void>;
  remove: (channelId: string, messageId: number) => Promise<void>;
  addReaction: (messageId: number, emoji: string) => Promise<void>;
  removeReaction: (messageId: number, emoji: string) => Promise<void>;
  createPoll: (
    channelId: string,
    question: string,
    options: string[],
    allowAdd: boolean,
    minutes: number | null,
  ) => Promise<void>;
  editPoll: (pollId: string, question: string, allowAdd: boolean, options: PollOptionEdit[]) => Promise<void>;

  // These never reject: their effect, if any, arrives as an event.
  setStatus: (status: UserStatus) => Promise<void>;
  pin: (messageId: number, pinned: boolean) => Promise<void>;
  votePoll: (pollId: string, optionId: string) => Promise<void>;
  addPollOption: (pollId: string, text: string) => Promise<void>;
  endPoll: (pollId: string) => Promise<void>;
  notifyTyping: (channelId: string) => Promise<void>;
}

export type ChatStore = ChatState & ChatActions;

const ignore = () => undefined;

/** The channels of servers. */
export const useChatStore = create<ChatStore>()((set, get, store) => {
  /** Stays the same while no channel is active, as when the window has lost the focus. */
  let lastOpenedId: string | null = null;
  const core = createMessageCore<ChatMessage>({
    placeOf: ({ channelId }) => channelId,
    read: () => {
      const { messages, historyComplete: complete, pinned, unread, unreadAtOpening } = get();
      return { messages, complete, pinned, unread, unreadAtOpening };
    },
    write: ({ messages, complete, pinned, unread, unreadAtOpening }) =>
      set({ messages, historyComplete: complete, pinned, unread, unreadAtOpening }),
    setTyping: (id, userId, isTyping) =>
      set((state) => {
        const before = state.typing[id] ?? [];
        const typing = withMember(before, userId, isTyping);
        return typing === before ? state : { typing: withEntry(state.typing, id, typing) };
      }),
    keptId: () => lastOpenedId,
    isSeen: (id) => id === get().activeChannelId,
    attentionFor: (message) => channelAttention(get(), message),
    isLive: () => get().connected,
    fetchPage: (id, before) => api.history(id, before),
    fetchPins: (id) => api.channelPins(id),
    postRead: (id, messageId) =>
      api.markChannelRead(id, messageId).catch((reason: unknown) => {
        const { channels } = serverLayout.get(get().channelServer[id] ?? null).value;
        // Told late, entries that have been added to a table meanwhile would count as read, too.
        if (!channels.find((channel) => channel.id === id)?.isTable) throw reason;
      }),
    readsUnloaded: true,
  });
  keepChatLive(store, core);

  return {
    connected: false,
    ready: false,
    messages: {},
    historyComplete: {},
    typing: {},
    pinned: {},
    unread: {},
    unreadAtOpening: {},
    channelServer: {},
    activeChannelId: null,
    jumpTarget: null,
    sendNotice: null,

    init: startLive,
    resync,

    registerChannels: (serverId, channelIds) =>
      set((state) =>
        channelIds.every((id) => state.channelServer[id] === serverId)
          ? state
          : {
              channelServer: {
                ...state.channelServer,
                ...Object.fromEntries(channelIds.map((id) => [id, serverId])),
              },
            },
      ),
    join: async (id) => {
      if (!(await joinChannel(id))) return;
      // What was posted until then is missing in a history that was asked for earlier.
      await core.history.refresh(id);
      if (get().activeChannelId === id) core.markRead(id);
    },
    leave: async (id) => {
      core.history.leftBehind(id);
      await leaveChannel(id);
    },
    setActiveChannel: (id) => {
      if (id) {
        lastOpenedId = id;
        core.show(id);
      }
      set({ activeChannelId: id });
      if (id) core.markRead(id);
    },
    setJumpTarget: (jumpTarget) => set({ jumpTarget }),

    seedUnread: async () => {
      const askedAt = Date.now();
      const counts = await api.getUnread().catch(ignore);
      if (!counts) return;
      core.setUnread(counts.channels ?? {}, askedAt);
      useSocialStore.getState().setUnread(counts.conversations ?? {}, askedAt);
    },
    markRead: core.markRead,
    markChannelAsRead: (id) => {
      if (get().unread[id]) set((state) => ({ unread: withEntry(state.unread, id, 0) }));
      core.markRead(id);
    },

    loadHistory: async (id) => {
      if ((await core.history.open(id)) && get().activeChannelId === id) core.markRead(id);
    },
    loadOlder: core.history.loadOlder,
    loadPins: core.loadPins,

    send: async (id, content, attachment, replyToId) => {
      await getHubConnection().invoke('SendMessage', id, content, attachment ?? null, replyToId ?? null);
    },
    forward: async (id, content, attachment, authorName, originalId) => {
      await getHubConnection().invoke('ForwardToChannel', id, content, attachment, authorName, originalId);
    },
    edit: async (messageId, content) => {
      await getHubConnection().invoke('EditMessage', messageId, content);
    },
    remove: async (id, messageId) => {
      await getHubConnection().invoke('DeleteMessage', id, messageId);
    },
    addReaction: async (messageId, emoji) => {
      await getHubConnection().invoke('AddReaction', messageId, emoji);
    },
    removeReaction: async (messageId, emoji) => {
      await getHubConnection().invoke('RemoveReaction', messageId, emoji);
    },
    createPoll: async (id, question, options, allowAdd, minutes) => {
      await getHubConnection().invoke('CreatePoll', id, question, options, allowAdd, minutes);
    },

    setStatus: async (status) => {
      try {
        await getHubConnection().invoke('SetStatus', status);
        useAuthStore.getState().setStatusLocal(status);
      } catch {
        // The status that others see has not changed, so neither does the one shown here.
      }
    },
    pin: (messageId, pinned) => getHubConnection().invoke('PinMessage', messageId, pinned).catch(ignore),
    votePoll: (pollId, optionId) => getHubConnection().invoke('VotePoll', pollId, optionId).catch(ignore),
    addPollOption: (pollId, text) => getHubConnection().invoke('AddPollOption', pollId, text),
    editPoll: async (pollId, question, allowAdd, options) => {
      await getHubConnection().invoke('EditPoll', pollId, question, allowAdd, options);
    },
    endPoll: (pollId) => getHubConnection().invoke('EndPoll', pollId).catch(ignore),
    notifyTyping: (id) => getHubConnection().invoke('Typing', id).catch(ignore),
  };
});
