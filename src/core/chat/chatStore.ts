import { create } from 'zustand';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection } from '@/core/hub/hub';
import { resync, startLive } from '@/core/hub/startLive';
import { createMessageHistory } from '@/core/messages/messageHistory';
import { newestId, trimInactiveLists } from '@/core/messages/messageLists';
import { createReadMarks, withoutRead } from '@/core/messages/readMarks';
import { useSocialStore } from '@/core/social/socialStore';
import { keepSame, withEntry } from '@/core/state/records';
import type { Attachment, ChatMessage, ForwardAttachment, PollOptionEdit } from '@/core/wire/messages';
import type { UserStatus } from '@/core/wire/people';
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
  const history = createMessageHistory<ChatMessage>({
    fetchPage: (id, before) => api.history(id, before),
    ids: () => Object.keys(get().messages),
    read: (id) => ({ list: get().messages[id] ?? [], complete: get().historyComplete[id] ?? false }),
    write: (id, { list, complete }) =>
      set((state) => ({
        messages: withEntry(state.messages, id, list),
        historyComplete: withEntry(state.historyComplete, id, complete),
      })),
    isLive: () => get().connected,
  });
  const reads = createReadMarks((id, messageId) => api.markChannelRead(id, messageId));
  /** Stays the same while no channel is active, as when the window has lost the focus. */
  let lastOpenedId: string | null = null;
  keepChatLive(store, history, () => lastOpenedId);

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
    join: joinChannel,
    leave: async (id) => {
      history.leftBehind(id);
      await leaveChannel(id);
    },
    setActiveChannel: (id) => {
      const isAnother = id !== null && id !== lastOpenedId;
      if (id) lastOpenedId = id;
      set((state) => {
        const trimmed = isAnother && trimInactiveLists(state.messages, state.historyComplete, id);
        return {
          activeChannelId: id,
          ...(id && {
            unread: withEntry(state.unread, id, 0),
            unreadAtOpening: withEntry(state.unreadAtOpening, id, state.unread[id] ?? 0),
          }),
          ...(trimmed && { messages: trimmed.lists, historyComplete: trimmed.complete }),
        };
      });
      if (id) get().markRead(id);
    },
    setJumpTarget: (jumpTarget) => set({ jumpTarget }),

    seedUnread: async () => {
      const askedAt = Date.now();
      const counts = await api.getUnread().catch(ignore);
      if (!counts) return;
      const unread = withoutRead(counts.channels ?? {}, (id) => reads.isNewerThan(id, askedAt));
      const { activeChannelId } = get();
      const news = activeChannelId && unread[activeChannelId];
      if (news) {
        set((state) => ({ unreadAtOpening: withEntry(state.unreadAtOpening, activeChannelId, news) }));
        delete unread[activeChannelId];
        get().markRead(activeChannelId);
      }
      set((state) => ({ unread: keepSame(state.unread, unread) }));
      useSocialStore.getState().setUnread(counts.conversations ?? {}, askedAt);
    },
    markRead: (id) => reads.mark(id, newestId(get().messages[id] ?? [])),
    markChannelAsRead: (id) => {
      if (get().unread[id]) set((state) => ({ unread: withEntry(state.unread, id, 0) }));
      get().markRead(id);
    },

    loadHistory: async (id) => {
      if ((await history.open(id)) && get().activeChannelId === id) get().markRead(id);
    },
    loadOlder: history.loadOlder,
    loadPins: async (id) => {
      const pins = await api.channelPins(id).catch(ignore);
      if (pins) set((state) => ({ pinned: withEntry(state.pinned, id, pins) }));
    },

    send: async (id, content, attachment, replyToId) => {
      await getHubConnection().invoke('SendMessage', id, content, attachment ?? null, replyToId ?? null);
    },
    forward: async (id, content, attachment, authorName) => {
      await getHubConnection().invoke('ForwardToChannel', id, content, attachment, authorName);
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
    addPollOption: (pollId, text) => getHubConnection().invoke('AddPollOption', pollId, text).catch(ignore),
    editPoll: async (pollId, question, allowAdd, options) => {
      await getHubConnection().invoke('EditPoll', pollId, question, allowAdd, options);
    },
    endPoll: (pollId) => getHubConnection().invoke('EndPoll', pollId).catch(ignore),
    notifyTyping: (id) => getHubConnection().invoke('Typing', id).catch(ignore),
  };
});
