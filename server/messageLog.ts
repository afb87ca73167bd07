/** The messages of every channel and conversation, in id order. */
import type { MessageEntry } from './state';
import type { Table } from './table';

type Needed = 'placeId' | 'direct' | 'authorId' | 'content' | 'createdAt';
export type MessageDraft = Pick<MessageEntry, Needed> & Partial<Omit<MessageEntry, 'id'>>;

/** The last id that was given out, if its message is gone: pages that knew it would mistake a new one for it. */
interface RetiredId {
  id: 'newest';
  messageId: number;
}

export class MessageLog {
  private readonly byPlace = new Map<string, MessageEntry[]>();
  private lastId = 0;

  constructor(
    private readonly byId: Table<MessageEntry>,
    private readonly retired: Table<RetiredId>,
  ) {
    for (const entry of byId.values()) this.list(entry);
    this.lastId = Math.max(this.lastId, retired.get('newest')?.messageId ?? 0);
  }

  get(id: number): MessageEntry | undefined {
    return this.byId.get(id);
  }

  add(draft: MessageDraft): MessageEntry {
    const entry = this.byId.add({
      id: this.lastId + 1,
      editedAt: null,
      systemType: null,
      attachment: null,
      replyToId: null,
      replyCount: 0,
      forwardedFromName: null,
      reactions: [],
      isPinned: false,
      poll: null,
      embed: null,
      seenBy: [],
      ...draft,
    });
    this.list(entry);
    return entry;
  }

  remove(entry: MessageEntry): void {
    this.forget(entry.id);
    const list = this.in(entry.placeId);
    const at = this.firstAfter(list, entry.id - 1);
    if (list[at] === entry) list.splice(at, 1);
  }

  removePlace(placeId: string): void {
    for (const { id } of this.in(placeId)) this.forget(id);
    this.byPlace.delete(placeId);
  }

  /** Oldest first. Not to be changed by the caller. */
  in(placeId: string): MessageEntry[] {
    return this.byPlace.get(placeId) ?? [];
  }

  /** The newest messages, or those just older than a given one. */
  page(placeId: string, before: number | undefined, size: number): MessageEntry[] {
    const list = this.in(placeId);
    const end = before ? this.firstAfter(list, before - 1) : list.length;
    return list.slice(Math.max(0, end - size), end);
  }

  after(placeId: string, id: number): MessageEntry[] {
    const list = this.in(placeId);
    return list.slice(this.firstAfter(list, id));
  }

  newestId(placeId: string): number {
    return this.in(placeId).at(-1)?.id ?? 0;
  }

  all(): MessageEntry[] {
    return [...this.byId.values()];
  }

  private forget(id: number): void {
    this.byId.delete(id);
    if (id === this.lastId) this.retired.set('newest', { id: 'newest', messageId: id });
  }

  private list(entry: MessageEntry): void {
    this.lastId = Math.max(this.lastId, entry.id);
    const list = this.byPlace.get(entry.placeId);
    if (list) list.push(entry);
    else this.byPlace.set(entry.placeId, [entry]);
  }

  /** Position of the first message with a greater id. */
  private firstAfter(list: MessageEntry[], id: number): number {
    let low = 0;
    let high = list.length;
    while (low < high) {
      const middle = (low + high) >> 1;
      if ((list[middle]?.id ?? 0) <= id) low = middle + 1;
      else high = middle;
    }
    return low;
  }
}
