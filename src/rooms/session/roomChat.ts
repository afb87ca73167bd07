import type { RoomChatMessage } from '@/core/wire/lounge';
import type { RoomLink } from './roomLink';

const PAGE = 50;

interface RoomChatCallbacks {
  /** The person's own id. */
  userId: string;
  chatChanged(messages: readonly RoomChatMessage[]): void;
  onNewChat(message: RoomChatMessage): void;
}

/** Whether somebody has said it after the message `lastId`. */
export const isPosted = (text: string, lastId: number, by: string, messages: readonly RoomChatMessage[]) =>
  messages.some(({ id, userId, content }) => id > lastId && userId === by && content === text.trim());

/** The room's conversation, as far as it was loaded. */
export class RoomChat {
  messages: readonly RoomChatMessage[] = [];
  chatHistoryComplete = false;
  private readonly deletedChatIds = new Set<number>();
  /** Pages that were asked for before the chat was cleared are of no use after it. */
  private chatGeneration = 0;
  /** The newest message from before the line was lost. What was said before the first way in was not missed. */
  private lastKnownId = Number.POSITIVE_INFINITY;

  /** Who waits for what the room tells on the next way in. */
  private waiting: ((newest: RoomChatMessage[]) => void)[] = [];

  constructor(
    private readonly link: RoomLink,
    private readonly callbacks: RoomChatCallbacks,
  ) {
    const { connection } = link;
    connection.on('RoomChatHistory', (page) => {
      this.merge(page);
      for (const tell of this.waiting.splice(0)) tell(page);
      // Said while the line was lost, to somebody who seemed to be in the room.
      const missed = this.messages.findLast(
        ({ id, userId }) => id > this.lastKnownId && userId !== callbacks.userId,
      );
      if (missed) callbacks.onNewChat(missed);
    });
    connection.on('RoomChat', (message) => {
      if (link.disposed || this.deletedChatIds.has(message.id)) return;
      this.keep([...this.messages.filter(({ id }) => id !== message.id), message]);
      callbacks.onNewChat(message);
    });
    connection.on('RoomChatDeleted', (id) => {
      if (link.disposed) return;
      this.deletedChatIds.add(id);
      this.keep(this.messages);
    });
  }

  /** When the line breaks, it settles once the room is back and tells whether the message has arrived. */
  async sendChat(text: string): Promise<void> {
    const lastId = this.messages.at(-1)?.id ?? 0;
    await this.link.once(
      () => this.link.ask('Reconnect to the lounge before chatting.', 'SendChat', text),
      async () => {
        const newest = await new Promise<RoomChatMessage[]>((resolve) => this.waiting.push(resolve));
        return isPosted(text, lastId, this.callbacks.userId, newest);
      },
    );
  }

  async deleteChat(messageId: number): Promise<void> {
    await this.link.ask('Reconnect to the room before deleting messages.', 'DeleteRoomChat', messageId);
  }

  /** How many messages came. */
  async loadOlderChat(): Promise<number> {
    const [oldest] = this.messages;
    if (this.chatHistoryComplete || !oldest) return 0;
    const generation = this.chatGeneration;
    const offline = 'Reconnect to the room before loading history.';
    const page = await this.link.ask(offline, 'GetRoomChatHistory', oldest.id);
    if (this.link.disposed || generation !== this.chatGeneration) {
      throw new Error('Room connection changed. Retry loading history.');
    }
    const before = this.messages.length;
    this.merge(page);
    return this.messages.length - before;
  }

  clear(): void {
    const last = this.messages.at(-1);
    if (last || this.chatHistoryComplete) this.lastKnownId = last?.id ?? 0;
    this.chatGeneration++;
    this.chatHistoryComplete = false;
    this.deletedChatIds.clear();
    this.keep([]);
  }

  private merge(page: RoomChatMessage[]): void {
    if (this.link.disposed) return;
    if (page.length < PAGE) this.chatHistoryComplete = true;
    const known = new Set(this.messages.map(({ id }) => id));
    this.keep([...page.filter(({ id }) => !known.has(id)), ...this.messages]);
  }

  private keep(messages: readonly RoomChatMessage[]): void {
    this.messages = messages.filter(({ id }) => !this.deletedChatIds.has(id)).sort((a, b) => a.id - b.id);
    this.callbacks.chatChanged(this.messages);
  }
}
