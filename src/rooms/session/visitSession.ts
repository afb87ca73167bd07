import { HubRefusal, openHub } from '@/core/hub/openHub';
import { wait } from '@/core/state/wait';
import {
  LOUNGE_HUB_PATH,
  type LoungeHubEvents,
  type LoungeHubMethods,
  type PetActionKind,
  type PetTrickKind,
  type RoomAvatar,
  type RoomChatMessage,
  type RoomQueueEntry,
} from '@/core/wire/lounge';
import { MotionTrack } from './motionTrack';
import { RoomChat } from './roomChat';
import { RoomEffects } from './roomEffects';
import { type LoungeConnection, RoomLink } from './roomLink';
import { RoomTables } from './roomTables';
import { RoomTvState, type RoomVideo } from './roomTv';
import type { AvatarPose, SceneSession } from './sceneSession';

const JOIN_TIMEOUT_MS = 15_000;
const REJOIN_PAUSE_MS = 1500;
/** After the server was away, voice may be back a moment later than the room, which lets nobody in before. */
const REFUSALS_MAX = 8;
const MOVE_EVERY_MS = 100;
const REPEAT_EVERY_MS = 1000;
/** Metres, and radians, below which nobody has moved. */
const STILL = 0.02;
/** Metres that people may have walked while their line was being lost. */
const STRAYED = 1.5;

const retryDelayMs = (attemptsMade: number) => Math.min(500 * 2 ** Math.min(attemptsMade, 6), 30_000);
const restartDelayMs = (attemptsMade: number) => (attemptsMade === 0 ? 2000 : 5000);

interface RoomCallbacks {
  /** A line for the person; empty when all is well. */
  status(text: string): void;
  /** People came or went, or took up or put down something: not called for movement. */
  count(people: number): void;
  /** The server ended the visit. */
  exit(): void;
  videoChanged(video: RoomVideo | null): void;
  onQueue(entries: readonly RoomQueueEntry[]): void;
  chatChanged(messages: readonly RoomChatMessage[]): void;
  onNewChat(message: RoomChatMessage): void;
  onTables(): void;
}

interface RoomSessionOptions extends RoomCallbacks {
  /** The voice channel, or the owner of the Den. */
  channelId: string;
  userId: string;
  joinMethod?: 'Join' | 'JoinDen';
  /** The doors that are closed before anybody touched one. */
  doorsAtFirst?: () => ReadonlySet<number>;
}

/** What others see of a person besides where they are. */
const looksOf = ({ userId, usingTablet, decorating, appearance, seat }: RoomAvatar): string =>
  JSON.stringify([userId, usingTablet, decorating, appearance, seat]);

/** One visit to a room: its own line to the server, and the live state that everything in the visit reads. */
export class VisitSession implements SceneSession {
  readonly channelId: string;
  readonly userId: string;
  readonly joinMethod: 'Join' | 'JoinDen';
  readonly connection: LoungeConnection;

  readonly avatars = new Map<string, RoomAvatar>();
  readonly chat: RoomChat;
  readonly tv: RoomTvState;
  readonly games: RoomTables;
  layoutVersion = 0;
  doors?: ReadonlySet<number>;
  doorsVersion = 0;
  usingTablet = false;
  decorating = false;
  /** By the server, as when a host sends somebody away. */
  hasEnded = false;

  private readonly track = new MotionTrack();
  private readonly effects: RoomEffects;
  private readonly link: RoomLink;
  private readonly hub: ReturnType<typeof openHub<LoungeHubMethods, LoungeHubEvents>>;
  private lastSent = 0;
  private lastPosition: RoomAvatar | null = null;
  /** Where the person was when the line was lost. */
  private formerPosition: RoomAvatar | null = null;
  private changingSeat = false;
  private rejoining = false;
  private readonly joined: (() => void)[] = [];
  /** Flags reach the server in the order in which they were set. */
  private flagsSent: Promise<void> = Promise.resolve();

  constructor(private readonly options: RoomSessionOptions) {
    this.channelId = options.channelId;
    this.userId = options.userId;
    this.joinMethod = options.joinMethod ?? 'Join';
    this.hub = openHub<LoungeHubMethods, LoungeHubEvents>(LOUNGE_HUB_PATH, {
      retryDelayMs,
      restartDelayMs,
      onBack: () => void this.rejoin(),
    });
    this.connection = this.hub.connection;
    this.link = new RoomLink(this.connection, options.status);
    this.effects = new RoomEffects(this.link);
    this.chat = new RoomChat(this.link, options);
    this.tv = new RoomTvState(this.link, options);
    this.games = new RoomTables(this.link, options.userId, options.onTables);
    this.listen();
  }

  get motion() {
    return this.track.samples;
  }
  get emotes() {
    return this.effects.emotes;
  }
  get reactions() {
    return this.effects.reactions;
  }
  get petFx() {
    return this.effects.petFx;
  }
  get petTricks() {
    return this.effects.petTricks;
  }
  get petFollows() {
    return this.effects.petFollows;
  }

  get self(): RoomAvatar | undefined {
    return this.avatars.get(this.connection.connectionId ?? '');
  }

  /** Runs after each way in, also after a lost line: whatever the server told before was not heard. */
  onJoined(run: () => void): void {
    this.joined.push(run);
  }

  async start(): Promise<void> {
    await this.hub.start();
    if (this.link.disposed) await this.hub.close();
    else await this.join();
  }

  async stop(): Promise<void> {
    this.link.disposed = true;
    this.chat.clear();
    this.avatars.clear();
    this.effects.clear();
    await this.hub.close();
  }

  /** The room has been built anew: where somebody was before means nothing in it. */
  forgetPlace(): void {
    this.lastPosition = null;
    this.formerPosition = null;
  }

  /** Sends the local avatar's place, as often as others can make use of it. */
  async move(pose: AvatarPose): Promise<RoomAvatar | null | 'notSent'> {
    const now = performance.now();
    const sinceSent = now - this.lastSent;
    if (sinceSent < MOVE_EVERY_MS || this.changingSeat || !this.link.connected) return 'notSent';
    const last = this.lastPosition;
    const isStill =
      last?.seat === pose.seat &&
      Math.hypot(last.x - pose.x, last.z - pose.z) < STILL &&
      Math.abs(last.heading - pose.heading) < STILL;
    if (isStill && sinceSent < REPEAT_EVERY_MS) return 'notSent';

    this.lastSent = now;
    const layout = this.layoutVersion;
    // A late answer about one chair must not undo the wish for the next.
    this.changingSeat = pose.seat !== (this.self?.seat ?? null);
    const answer = await this.link.tell('MoveAt', pose.x, pose.z, pose.heading, pose.seat, now);
    this.changingSeat = false;
    if (layout !== this.layoutVersion) return 'notSent';
    if (!answer || this.link.disposed) return null;
    const before = this.avatars.get(answer.connectionId);
    this.avatars.set(answer.connectionId, answer);
    this.lastPosition = answer;
    if (before?.seat !== answer.seat) this.tellCount();
    return answer;
  }

  setTablet(on: boolean): Promise<void> {
    this.usingTablet = on;
    return this.sendFlag('SetTablet', on, { usingTablet: on }, (error) => this.link.fail(error));
  }

  setDecorating(on: boolean): Promise<void> {
    this.decorating = on;
    // When it fails, others merely don't see that the owner is busy.
    return this.sendFlag('SetDecorating', on, { decorating: on }, () => undefined);
  }

  emote(id: string): void {
    void this.link.tell('Emote', id);
  }

  react(emoji: string): void {
    void this.link.tell('React', emoji);
  }

  petAction(ownerUserId: string, kind: PetActionKind): void {
    void this.link.tell('PetAction', ownerUserId, kind);
  }

  petTrick(kind: PetTrickKind): void {
    void this.link.tell('PetTrick', kind);
  }

  /** Null calls the pet back. */
  petFollow(userId: string | null): void {
    void this.link.tell('PetFollow', userId);
  }

  removeFromRoom(userId: string): void {
    void this.link.tell('RemoveFromRoom', userId);
  }

  /** Opens or closes a Den's door, here at once and then for everybody. */
  async setDoor(doorId: number, closed: boolean): Promise<void> {
    if (this.joinMethod !== 'JoinDen' || !this.link.connected) return;
    const doors = new Set(this.doors ?? this.options.doorsAtFirst?.());
    if (closed) doors.add(doorId);
    else doors.delete(doorId);
    this.receiveDoors(doors);
    const answer = (await this.link.tell('SetDoor', doorId, closed)) ?? (await this.link.tell('Doors'));
    if (answer) this.receiveDoors(answer);
  }

  private listen(): void {
    const { connection, link } = this;
    connection.on('RoomLayout', (avatars) => {
      if (link.disposed) return;
      this.track.clear();
      this.layoutVersion++;
      this.formerPosition = null;
      this.setAvatars(avatars);
    });
    connection.on('AvatarChanged', (avatar) => {
      const before = this.avatars.get(avatar.connectionId);
      this.avatars.set(avatar.connectionId, avatar);
      this.track.add(avatar);
      if (!before || looksOf(before) !== looksOf(avatar)) this.tellCount();
    });
    connection.on('AvatarLeft', (connectionId) => {
      this.avatars.delete(connectionId);
      this.track.forget(connectionId);
      this.effects.forget(connectionId);
      this.tellCount();
    });
    connection.on('DoorsChanged', (doors) => this.receiveDoors(doors));
    connection.on('LoungeSessionEnded', () => this.endSession());
    connection.on('LoungeSessionReplaced', () => this.endSession());
    connection.onreconnecting(() => this.lineLost());
    connection.onclose(() => this.lineLost());
  }

  private async join(): Promise<void> {
    const { status } = this.options;
    status('Joining lounge...');
    this.tv.videoUnavailable = false;
    this.chat.clear();
    const avatars = await Promise.race([
      this.connection.invoke(this.joinMethod, this.channelId),
      wait(JOIN_TIMEOUT_MS).then(() => null),
    ]);
    if (this.link.disposed) return;
    if (!avatars) throw new Error('Joining timed out. Close and reopen the lounge to retry.');
    const given = avatars.find(({ connectionId }) => connectionId === this.connection.connectionId);
    const former = given && this.formerPlaceFor(given);
    this.setAvatars(avatars.map((avatar) => (avatar === given ? { ...given, ...former } : avatar)));
    if (former) await this.returnTo(former, given);
    status('');
    for (const run of this.joined) run();
    await this.setTablet(this.usingTablet);
    if (this.decorating) await this.setDecorating(true);
  }

  /**
   * A server that was restarted has forgotten where people were, and lets them in at the door. Who plays a game has
   * been given their chair.
   */
  private formerPlaceFor({ x, z, seat }: RoomAvatar): AvatarPose | undefined {
    const former = this.formerPosition;
    const isThere = former?.seat === seat && Math.hypot(former.x - x, former.z - z) < STRAYED;
    if (!former || isThere || seat !== null) return undefined;
    return { x: former.x, z: former.z, heading: former.heading, seat: former.seat };
  }

  /** The person is shown there already, and goes to the given place only if somebody else has taken theirs. */
  private async returnTo({ x, z, heading, seat }: AvatarPose, given: RoomAvatar): Promise<void> {
    this.changingSeat = true;
    const answer = await this.link.tell('MoveAt', x, z, heading, seat, performance.now());
    this.changingSeat = false;
    if (!this.avatars.has(given.connectionId)) return;
    this.avatars.set(given.connectionId, answer ?? given);
    if (answer) this.lastPosition = answer;
    else this.layoutVersion++;
  }

  /** Goes on until the room lets the person in or refuses them. */
  private async rejoin(): Promise<void> {
    if (this.rejoining) return;
    this.rejoining = true;
    let refusals = 0;
    try {
      while (this.link.connected) {
        try {
          await this.join();
          return this.tv.queueIsDue();
        } catch (error) {
          if (error instanceof HubRefusal && ++refusals === REFUSALS_MAX) return this.link.fail(error);
        }
        if (!this.link.disposed) this.options.status('Reconnecting...');
        await wait(REJOIN_PAUSE_MS);
      }
    } finally {
      this.rejoining = false;
    }
  }

  private lineLost(): void {
    if (this.link.disposed) return;
    this.formerPosition = this.lastPosition ?? this.formerPosition;
    this.clearState();
    this.options.status('Reconnecting...');
  }

  private endSession(): void {
    if (this.link.disposed || this.hasEnded) return;
    this.hasEnded = true;
    this.clearState();
    this.options.exit();
  }

  private clearState(): void {
    this.chat.clear();
    this.tv.clear();
    this.games.clear();
    this.effects.clear();
    this.setAvatars([]);
  }

  private setAvatars(avatars: RoomAvatar[]): void {
    this.avatars.clear();
    for (const avatar of avatars) {
      this.avatars.set(avatar.connectionId, avatar);
      this.track.add(avatar);
    }
    this.lastPosition = null;
    this.tellCount();
  }

  private changeSelf(change: Partial<RoomAvatar>): void {
    const { self } = this;
    if (!self || this.link.disposed) return;
    this.avatars.set(self.connectionId, { ...self, ...change });
    this.tellCount();
  }

  private receiveDoors(doors: Iterable<number>): void {
    if (this.link.disposed) return;
    this.doors = new Set(doors);
    this.doorsVersion++;
  }

  private sendFlag(
    method: 'SetTablet' | 'SetDecorating',
    on: boolean,
    change: Partial<RoomAvatar>,
    onFailure: (error: unknown) => void,
  ): Promise<void> {
    this.flagsSent = this.flagsSent.then(async () => {
      if (!this.link.connected) return;
      try {
        await this.connection.invoke(method, on);
        this.changeSelf(change);
      } catch (error) {
        onFailure(error);
      }
    });
    return this.flagsSent;
  }

  private tellCount(): void {
    if (!this.link.disposed) this.options.count(this.avatars.size);
  }
}
