/** The music bot in one voice channel: its queue, its controls, and its connections to the listeners. */
import { randomUUID } from 'node:crypto';
import type { IceServer, MusicAction, MusicState, MusicTrack } from '@/core/wire/voice';
import { badRequest } from '../refusal';
import type { UserRecord } from '../state';
import type { Talk, TalkEvent } from '../voice/talk';
import type { BotLine, TalkLine } from '../voice/talkLine';
import { Jukebox } from './jukebox';
import { MusicPeer } from './musicPeer';
import type { Song } from './song';

const MAX_QUEUE = 50;

interface Options {
  channelId: string;
  userId: string;
  iceServers: IceServer[];
  /** The talk that the bot has joined. */
  talk(): Talk<TalkLine>;
  onChange(): void;
  onComplaint(message: string): void;
  onRemoved(): void;
}

/**
 * The song is what the jukebox plays; the track is the description of it that clients see in the
 * state.
 */
interface Wish {
  song: Song;
  track: MusicTrack;
}

export class Dj implements BotLine {
  /** Clients know bots by the beginning of this, and leave the mending of connections to them. */
  readonly id = `bot:${randomUUID()}`;
  readonly userId: string;
  /**
   * Listeners by connection id. When somebody resumes under a new id, the peer moves to that key
   * and its connection goes on.
   */
  private readonly peers = new Map<string, MusicPeer>();
  private readonly jukebox = new Jukebox({
    onPacket: (packet) => {
      for (const peer of this.peers.values()) peer.play(packet);
    },
    onEnd: () => this.next(),
    // This only reports. The queue moves on through onEnd, when the song has no more frames.
    onFail: ({ title }) => this.options.onComplaint(`“${title}” can’t be played.`),
  });
  /**
   * While this is null the queue is empty too: next() clears it only when nothing waits, and add()
   * starts a song at once if none plays.
   */
  private current: Wish | null = null;
  private queue: Wish[] = [];
  private paused = false;
  private readonly actions: Record<Exclude<MusicAction, 'leave'>, () => void> = {
    pause: () => this.pause(true),
    resume: () => this.pause(false),
    skip: () => this.next(),
    stop: () => {
      // Emptied first, since next() would otherwise start the song that waits. The bot itself
      // stays in the channel.
      this.queue = [];
      this.next();
    },
  };

  constructor(private readonly options: Options) {
    this.userId = options.userId;
  }

  /** Gives the number of songs that come first. */
  add(song: Song, by: UserRecord): number {
    // The current song is not in the queue, so 50 can wait besides the one that plays.
    if (this.queue.length >= MAX_QUEUE) throw badRequest('The queue is full.');
    const track: MusicTrack = {
      title: song.title,
      webpageUrl: null,
      requestedBy: by.id,
      requestedByName: by.displayName,
      thumbnailUrl: null,
      durationSeconds: song.seconds,
    };
    this.queue.push({ song, track });
    if (this.current) this.options.onChange();
    else this.next();
    // If nothing was playing, next() has already taken the song out and this is 0. With one
    // playing and none waiting before, it is 1.
    return this.queue.length;
  }

  control(action: Exclude<MusicAction, 'leave'>): void {
    if (!this.current) throw badRequest('Nothing is playing.');
    this.actions[action]();
  }

  state(): MusicState {
    return {
      channelId: this.options.channelId,
      active: true,
      botUserId: this.userId,
      current: this.current?.track ?? null,
      queue: this.queue.map(({ track }) => track),
      paused: this.paused,
    };
  }

  close(): void {
    // The jukebox stops first, so that no packet goes to a peer that is already closed.
    this.jukebox.close();
    for (const peer of this.peers.values()) peer.close();
    this.peers.clear();
  }

  removed(): void {
    this.options.onRemoved();
  }

  /**
   * Keeps the peers in step with the talk. A listener who left by a dropped connection keeps the
   * peer, because a later “joined” may name the old id in resumes and take it over.
   */
  receive({ event, payload }: TalkEvent): void {
    if (event === 'participants') {
      // Those who were here first do not dial a bot, so it asks them to.
      for (const { connectionId } of payload.participants) this.peerOf(connectionId).redial();
    } else if (event === 'signal') {
      this.peerOf(payload.fromConnectionId).receive(payload.payload);
    } else if (event === 'joined' && payload.resumes) {
      const peer = this.peers.get(payload.resumes);
      if (peer) {
        this.peers.delete(payload.resumes);
        this.peers.set(payload.connectionId, peer);
      } else this.peerOf(payload.connectionId).redial();
    } else if (event === 'left' && !payload.dropped) this.forget(payload.connectionId);
  }

  private forget(connectionId: string): void {
    this.peers.get(connectionId)?.close();
    this.peers.delete(connectionId);
  }

  private peerOf(connectionId: string): MusicPeer {
    const known = this.peers.get(connectionId);
    if (known) return known;
    const peer: MusicPeer = new MusicPeer({
      iceServers: this.options.iceServers,
      send: (payload) => {
        // The listener may have come back under another id since.
        const target = [...this.peers].find(([, one]) => one === peer)?.[0] ?? '';
        const talk = this.options.talk();
        // A peer whose listener has no line in the talk any more is closed here instead of being
        // signalled.
        if (talk.lines().some(({ id }) => id === target)) talk.signal(this, target, payload);
        else this.forget(target);
      },
    });
    this.peers.set(connectionId, peer);
    return peer;
  }

  private pause(paused: boolean): void {
    this.paused = paused;
    if (paused) this.jukebox.pause();
    else this.jukebox.resume();
    this.changed();
  }

  private next(): void {
    this.current = this.queue.shift() ?? null;
    // Skipping a paused song starts the next one unpaused. The flag has to be reset before
    // changed() reports it.
    this.paused = false;
    this.jukebox.stop();
    if (this.current) this.jukebox.play(this.current.song);
    this.changed();
  }

  /**
   * The talk learns first whether the bot is speaking, then the owner of this object hears of the
   * change. Paused or without a song, the bot counts as silent.
   */
  private changed(): void {
    const isPlaying = Boolean(this.current) && !this.paused;
    this.options.talk().setState(this, { muted: false, deafened: true, speaking: isPlaying });
    this.options.onChange();
  }
}
