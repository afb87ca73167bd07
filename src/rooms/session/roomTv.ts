import type { RoomQueueEntry, RoomVideoAction, RoomVideoEvent, RoomVideoState } from '@/core/wire/lounge';
import { hubErrorText } from './hubErrorText';
import type { RoomLink } from './roomLink';

/** The television as it was when its state came in; `position` is already that of `receivedAt`. */
export interface RoomVideo extends RoomVideoState {
  /** Milliseconds of this page's monotonic clock. */
  receivedAt: number;
}

interface RoomTvCallbacks {
  /** The person's own id. */
  userId: string;
  videoChanged(video: RoomVideo | null): void;
  onQueue(entries: readonly RoomQueueEntry[]): void;
}

const TV_OFFLINE = 'Reconnect to the lounge before controlling the TV.';
const QUEUE_OFFLINE = 'Reconnect to the lounge before using the TV queue.';
/** Events of one moment come in any order. */
const QUEUE_LIMIT_MS = 3000;

export const videoPosition = ({ position, playing, receivedAt }: RoomVideo): number =>
  position + (playing ? Math.max(0, performance.now() - receivedAt) / 1000 : 0);

export class RoomTvState {
  video: RoomVideo | null = null;
  /** An older server can't be asked; it still tells of changes. */
  videoUnavailable = false;
  private queue: readonly RoomQueueEntry[] = [];
  /** Who waits for the queue that the room tells on the next way in. */
  private waiting: (() => void)[] = [];
  private due: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly link: RoomLink,
    private readonly callbacks: RoomTvCallbacks,
  ) {
    link.connection.on('RoomVideo', (event) => this.receiveVideo(event));
    link.connection.on('RoomQueue', (entries) => {
      if (link.disposed) return;
      this.queue = entries;
      callbacks.onQueue(entries);
      this.goOn();
    });
  }

  /** The person is in the room again. One without a queue need not tell of that. */
  queueIsDue(): void {
    this.due = setTimeout(() => this.goOn(), QUEUE_LIMIT_MS);
  }

  receiveVideo({ state, serverTime }: RoomVideoEvent): void {
    if (this.link.disposed || (this.video && state.revision < this.video.revision)) return;
    const elapsed = state.playing
      ? Math.max(0, Date.parse(serverTime) - Date.parse(state.updatedAt)) / 1000
      : 0;
    this.show({ ...state, position: state.position + elapsed, receivedAt: performance.now() });
  }

  /** Asks for the state, in case an event was missed. */
  async syncVideo(): Promise<void> {
    if (!this.link.connected || this.videoUnavailable) return;
    try {
      const event = await this.link.connection.invoke('GetVideo');
      if (event) this.receiveVideo(event);
    } catch (error) {
      if (hubErrorText(error).includes('out of date')) this.videoUnavailable = true;
      this.link.fail(error);
    }
  }

  async controlVideo(action: RoomVideoAction, videoId: string | null = null, position = 0): Promise<void> {
    await this.link.ask(TV_OFFLINE, 'ControlVideo', action, videoId, position);
  }

  async queueAdd(videoId: string): Promise<void> {
    await this.addOnce([videoId], () => this.link.ask(QUEUE_OFFLINE, 'QueueAdd', videoId));
  }

  async queueAddMany(videoIds: string[]): Promise<void> {
    await this.addOnce(videoIds, () => this.link.ask(QUEUE_OFFLINE, 'QueueAddMany', videoIds));
  }

  async queueVote(entryId: string): Promise<void> {
    await this.link.ask(QUEUE_OFFLINE, 'QueueVote', entryId);
  }

  async queueRemove(entryId: string): Promise<void> {
    await this.link.ask(QUEUE_OFFLINE, 'QueueRemove', entryId);
  }

  /** With the revision of the video that ended, or null to skip the rest of it. */
  async queueNext(revision: number | null = null): Promise<void> {
    await this.link.ask(QUEUE_OFFLINE, 'QueueNext', revision);
  }

  clear(): void {
    clearTimeout(this.due);
    this.show(null);
    this.queue = [];
    this.callbacks.onQueue([]);
  }

  private goOn(): void {
    for (const tell of this.waiting.splice(0)) tell();
  }

  private addOnce(videoIds: string[], add: () => Promise<void>): Promise<void> {
    const { video, queue } = this;
    const isNew = ({ id, videoId, addedBy }: RoomQueueEntry) =>
      addedBy === this.callbacks.userId && videoIds.includes(videoId) && !queue.some((one) => one.id === id);
    return this.link.once(add, async () => {
      await new Promise<void>((resolve) => this.waiting.push(resolve));
      // The first one may be on already. The room tells that before its queue.
      const shown = this.video?.videoId;
      return this.queue.some(isNew) || (shown !== video?.videoId && shown === videoIds[0]);
    });
  }

  private show(video: RoomVideo | null): void {
    this.video = video;
    this.callbacks.videoChanged(video);
  }
}
