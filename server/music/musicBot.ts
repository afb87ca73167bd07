/** The music bot of the platform: one account that can play in several voice channels at once. */
import { Permission } from '@/core/wire/permissions';
import type { MusicAction, MusicState } from '@/core/wire/voice';
import type { Area } from '../area';
import { badRequest, forbidden } from '../refusal';
import type { UserRecord } from '../state';
import { findVenue, type Venue } from '../voice/venue';
import type { VoiceChannels } from '../voice/voiceChannels';
import { Dj } from './dj';
import { djAccount } from './djAccount';
import { type Song, songOf } from './song';
import { findTune, TUNES } from './tunes';

/**
 * Keeps one Dj for each channel the bot plays in, all under a single account. A request goes from
 * play, which looks for a tune, to add, which checks the permission and brings a Dj in if the
 * channel has none yet. The Dj reports back through the callbacks given in join, and whatever
 * changes is published to those who can see the channel. The map of Djs is the one record of where
 * the bot is: a channel missing from it counts as silent.
 */
export class MusicBot {
  readonly user: UserRecord;
  private readonly djs = new Map<string, Dj>();

  constructor(
    private readonly area: Pick<Area, 'world' | 'hub' | 'iceServers'>,
    private readonly voice: VoiceChannels,
  ) {
    this.user = djAccount(area.world);
    voice.onEmptied((channelId) => this.leave(channelId));
  }

  /** Queues what was asked for, and comes to play it. Gives how many tunes come before it. */
  play(venue: Venue, request: string, by: UserRecord): { title: string; place: number } {
    const tune = findTune(request);
    if (!tune) {
      const titles = TUNES.map(({ title }) => title).join(', ');
      throw badRequest(`I don’t have “${request.slice(0, 100)}”. I know ${titles}, or ask for a mood.`);
    }
    return { title: tune.title, place: this.add(venue, songOf(tune), by) };
  }

  /** Queues a song, and gives how many come before it. */
  add(venue: Venue, song: Song, by: UserRecord): number {
    // Checked for each song, also when the bot is already there. It comes before join, so a
    // refused request leaves no Dj behind.
    if (!venue.allows(this.user.id, Permission.Connect)) throw forbidden('I am not allowed to join there.');
    const dj = this.djs.get(venue.id) ?? this.join(venue);
    return dj.add(song, by);
  }

  control(channelId: string, action: MusicAction): void {
    const dj = this.djs.get(channelId);
    if (!dj) throw badRequest('Nothing is playing.');
    if (action === 'leave') this.leave(channelId);
    else dj.control(action);
  }

  state(channelId: string): MusicState {
    const silence = { active: false, botUserId: null, current: null, queue: [], paused: false };
    return this.djs.get(channelId)?.state() ?? { channelId, ...silence };
  }

  /** The channels it plays in. */
  channelIds(): string[] {
    return [...this.djs.keys()];
  }

  close(): void {
    for (const dj of this.djs.values()) dj.close();
    this.djs.clear();
  }

  private join(venue: Venue): Dj {
    const { id: channelId } = venue;
    const dj: Dj = new Dj({
      channelId,
      userId: this.user.id,
      iceServers: this.area.iceServers,
      // This names dj inside its own initialiser, which works only because it runs later: called
      // while the constructor is still at work, it would throw.
      talk: () => this.voice.talkWith(dj, channelId),
      onChange: () => this.publish(channelId),
      onComplaint: (message) =>
        this.area.hub.toUsers(venue.viewerIds(), 'MusicError', { channelId, message }),
      onRemoved: () => this.forget(channelId),
    });
    this.djs.set(channelId, dj);
    this.voice.join(dj, venue);
    return dj;
  }

  private leave(channelId: string): void {
    const dj = this.djs.get(channelId);
    if (!dj) return;
    // Forgotten before the voice channel is left: if leaving reports the channel as emptied, the
    // second call finds no Dj and stops there.
    this.forget(channelId);
    this.voice.leave(dj, channelId);
  }

  private forget(channelId: string): void {
    this.djs.get(channelId)?.close();
    this.djs.delete(channelId);
    // Comes after the delete, so that state gives the silent answer and not the last song.
    this.publish(channelId);
  }

  private publish(channelId: string): void {
    const viewers = findVenue(this.area.world, channelId)?.viewerIds() ?? [];
    this.area.hub.toUsers(viewers, 'MusicStateChanged', this.state(channelId));
  }
}
