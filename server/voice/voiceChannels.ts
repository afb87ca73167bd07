/** Who is in which voice channel, who shares a screen there, and who watches it. */
import { Permission } from '@/core/wire/permissions';
import type { ChannelUserList, VideoKinds } from '@/core/wire/voice';
import { may } from '../access';
import type { HubConnection, HubConnections } from '../hub/connections';
import { forbidden } from '../refusal';
import type { World } from '../state';
import { Talk } from './talk';
import { isBotLine, type TalkLine, teller, VOICE_EVENTS } from './talkLine';
import { findVenue, timeoutIn, type Venue } from './venue';

interface Place {
  talk: Talk<TalkLine>;
  /** Who watches whose screen: viewers by the sharer's id. */
  screens: Map<string, Set<string>>;
  /** Those who may not speak, as the people inside were last told. */
  listenerIds: string[];
}

export class VoiceChannels {
  private readonly places = new Map<string, Place>();
  /** People are in one channel at a time; bots can be in several. */
  private readonly channelOf = new Map<string, string>();
  /** All connections of the device on which each person was in voice last. Only that one comes back by itself. */
  private readonly lastDevice = new Map<string, Set<string>>();
  /** The servers that a connection was last told about. */
  private readonly shown = new WeakMap<HubConnection, string>();
  private readonly emptied: ((channelId: string) => void)[] = [];
  private readonly left: ((userId: string, channelId: string) => void)[] = [];
  private readonly rightsApplied: (() => void)[] = [];

  constructor(
    private readonly world: World,
    private readonly hub: HubConnections,
    private readonly holdMs: number,
  ) {}

  /** Runs when the last person, bots aside, has left a channel. */
  onEmptied(run: (channelId: string) => void): void {
    this.emptied.push(run);
  }

  /** Runs when somebody has left a channel for good, not while a lost connection is waited for. */
  onLeft(run: (userId: string, channelId: string) => void): void {
    this.left.push(run);
  }

  /** Runs after each look at what people may do. */
  onRightsApplied(run: () => void): void {
    this.rightsApplied.push(run);
  }

  join(
    line: TalkLine,
    { id: channelId }: Venue,
    resumes: string | null = null,
    device = new Set<string>(),
  ): void {
    const before = this.channelOf.get(line.userId);
    const own = this.places.get(before ?? '')?.talk.stateElsewhere(line);
    if (before && before !== channelId) this.remove(line.userId, before, line);
    if (!isBotLine(line)) {
      this.channelOf.set(line.userId, channelId);
      this.lastDevice.set(line.userId, device.add(line.id));
    }
    const place = this.places.get(channelId) ?? this.open(channelId);
    // What another of their devices has shared ends with its stay.
    if (!place.talk.has(line)) this.stopSharing(line.userId, channelId);
    const replaced = place.talk.join(line, resumes, own);
    if (replaced) this.tellMoved(replaced, channelId);
    this.afterJoining(line, channelId, place);
  }

  resume(line: HubConnection, venue: Venue, previousId: string): boolean {
    const { id: channelId } = venue;
    const place = this.places.get(channelId);
    const device = this.lastDevice.get(line.userId) ?? new Set([previousId]);
    // Another device went on for them. A page that merely comes back must not end that, nor be heard once they hung up.
    if (!device.has(previousId)) {
      this.tellMoved(line, channelId);
      return true;
    }
    if (!place?.talk.userIds().includes(line.userId)) {
      this.join(line, venue, previousId, device);
      return true;
    }
    const outcome = place.talk.resume(line, previousId);
    if (outcome !== 'resumed') return false;
    device.add(line.id);
    this.afterJoining(line, channelId, place);
    return true;
  }

  private afterJoining(line: TalkLine, channelId: string, place: Place): void {
    const { screens } = place;
    // Before anybody's sound can arrive.
    if (!this.publishListeners(channelId, place) && !isBotLine(line)) this.tellListeners([line], channelId);
    if (!isBotLine(line) && screens.size > 0) {
      this.hub.send([line], 'WatchersChanged', { channelId, watchers: watchersOf(screens) });
    }
    this.publishPresence(channelId);
  }

  /** The line hangs up. Another device of the same person stays where it is. */
  leave(line: TalkLine, channelId: string): void {
    if (this.places.get(channelId)?.talk.mayLeave(line)) this.remove(line.userId, channelId, line);
  }

  drop(line: HubConnection): void {
    const channelId = this.channelOf.get(line.userId);
    if (channelId) this.places.get(channelId)?.talk.drop(line);
  }

  /** The talk in a channel, for someone who is in it. */
  talkWith(line: TalkLine, channelId: string): Talk<TalkLine> {
    return this.placeWith(line, channelId).talk;
  }

  /** The talk that a line is in, wherever that is. */
  talkOf(line: TalkLine): Talk<TalkLine> {
    return this.talkWith(line, this.channelWith(line.userId) ?? '');
  }

  /** The channel that a person is in. */
  channelWith(userId: string): string | undefined {
    return this.channelOf.get(userId);
  }

  userIdsIn(channelId: string): string[] {
    return this.places.get(channelId)?.talk.userIds() ?? [];
  }

  /** The devices of the people in a channel. */
  devicesIn(channelId: string): HubConnection[] {
    const lines = this.places.get(channelId)?.talk.lines() ?? [];
    return lines.flatMap((line) => (isBotLine(line) ? [] : line));
  }

  setSharing(line: HubConnection, channelId: string, sharing: boolean): void {
    const { screens } = this.placeWith(line, channelId);
    if (sharing === screens.has(line.userId)) return;
    if (sharing) {
      screens.set(line.userId, new Set());
      this.publishScreens(channelId);
    } else this.stopSharing(line.userId, channelId);
  }

  setWatching(line: HubConnection, channelId: string, sharerId: string, watching: boolean): void {
    const { screens } = this.placeWith(line, channelId);
    const viewers = screens.get(sharerId);
    if (!viewers || sharerId === line.userId || viewers.has(line.userId) === watching) return;
    if (watching) viewers.add(line.userId);
    else viewers.delete(line.userId);
    this.publishWatchers(channelId);
  }

  /** The channels with people in them, as far as the connection's owner may see them. */
  sendPresence(connection: HubConnection): void {
    const channels = [...this.places].filter(([channelId]) =>
      findVenue(this.world, channelId)?.allows(connection.userId, Permission.ViewChannels),
    );
    const lists = (userIds: (place: Place) => string[]): ChannelUserList[] =>
      channels
        .map(([channelId, place]) => ({ channelId, userIds: userIds(place) }))
        .filter((list) => list.userIds.length > 0);
    this.shown.set(connection, this.serversSeenBy(connection.userId));
    this.hub.send(
      [connection],
      'VoicePresenceState',
      lists(({ talk }) => talk.userIds()),
    );
    this.hub.send(
      [connection],
      'ScreenShareState',
      lists(({ screens }) => [...screens.keys()]),
    );
  }

  /** Memberships, roles or channels may have changed: whoever lost a right loses what came of it. */
  applyRights(): void {
    for (const [channelId, { talk }] of [...this.places]) {
      const venue = findVenue(this.world, channelId);
      for (const userId of talk.userIds()) {
        if (!venue?.allows(userId, Permission.Connect)) {
          this.remove(userId, channelId, undefined, this.whyOut(userId, venue));
        } else if (!venue.allows(userId, Permission.Video) && talk.hasVideo(userId)) {
          talk.setVideoKinds(noVideo(userId));
          this.stopSharing(userId, channelId);
        }
      }
      const place = this.places.get(channelId);
      if (place) this.publishListeners(channelId, place);
    }
    for (const connection of this.hub.all()) {
      if (this.shown.get(connection) !== this.serversSeenBy(connection.userId)) this.sendPresence(connection);
    }
    for (const run of this.rightsApplied) run();
  }

  /** Whoever is talking there would go on unheard. A Den's guests learn it from its door. */
  private whyOut(userId: string, venue: Venue | undefined): string {
    if (!venue) return 'The voice channel you were in was deleted.';
    if (!venue.serverId) return '';
    return timeoutIn(this.world, userId, venue) ?? `You are not allowed in ${venue.name} any more.`;
  }

  close(): void {
    for (const { talk } of this.places.values()) talk.close();
    this.places.clear();
  }

  private open(channelId: string): Place {
    const talk = new Talk<TalkLine>({
      tell: teller(this.hub, VOICE_EVENTS),
      holdMs: this.holdMs,
      onExpired: (userId) => this.afterLeaving(userId, channelId),
    });
    const place: Place = { talk, screens: new Map(), listenerIds: [] };
    this.places.set(channelId, place);
    return place;
  }

  private placeWith(line: TalkLine, channelId: string): Place {
    const place = this.places.get(channelId);
    if (!place?.talk.has(line)) throw forbidden('You are not in that voice channel.');
    return place;
  }

  /** Takes the person out, and tells their device unless it is the one that asked. */
  private remove(userId: string, channelId: string, askedBy?: TalkLine, reason?: string): void {
    const talk = this.places.get(channelId)?.talk;
    const line = talk?.lines().find((one) => one.userId === userId);
    if (!talk?.leave(userId)) return;
    if (line && line !== askedBy) this.tellMoved(line, channelId, reason);
    this.afterLeaving(userId, channelId);
  }

  private afterLeaving(userId: string, channelId: string): void {
    const place = this.places.get(channelId);
    if (!place) return;
    if (this.channelOf.get(userId) === channelId) this.channelOf.delete(userId);
    place.talk.forget(userId);
    this.stopSharing(userId, channelId);
    const watched = [...place.screens.values()].filter((viewers) => viewers.delete(userId));
    if (watched.length > 0) this.publishWatchers(channelId);
    this.publishPresence(channelId);
    for (const run of this.left) run(userId, channelId);
    const people = place.talk.userIds().filter((id) => this.channelOf.get(id) === channelId);
    if (people.length > 0) return;
    if (place.talk.userIds().length === 0) this.places.delete(channelId);
    else for (const run of this.emptied) run(channelId);
  }

  private stopSharing(userId: string, channelId: string): void {
    if (!this.places.get(channelId)?.screens.delete(userId)) return;
    this.publishScreens(channelId);
    this.publishWatchers(channelId);
  }

  private tellMoved(line: TalkLine, channelId: string, reason?: string): void {
    if (isBotLine(line)) line.removed();
    else this.hub.send([line], 'VoiceMoved', { channelId, ...(reason !== undefined && { reason }) });
  }

  private publishPresence(channelId: string): void {
    const viewers = findVenue(this.world, channelId)?.viewerIds() ?? [];
    this.hub.toUsers(viewers, 'VoicePresenceChanged', { channelId, userIds: this.userIdsIn(channelId) });
  }

  private publishScreens(channelId: string): void {
    const viewers = findVenue(this.world, channelId)?.viewerIds() ?? [];
    const userIds = [...(this.places.get(channelId)?.screens.keys() ?? [])];
    this.hub.toUsers(viewers, 'ScreenShareChanged', { channelId, userIds });
  }

  private publishWatchers(channelId: string): void {
    const watchers = watchersOf(this.places.get(channelId)?.screens ?? new Map());
    this.hub.send(this.devicesIn(channelId), 'WatchersChanged', { channelId, watchers });
  }

  /**
   * Sound flows between the people directly, so the server can't hold it back. It names those who may not speak, and
   * everyone else's device leaves them out. Tells whether there was news.
   */
  private publishListeners(channelId: string, place: Place): boolean {
    const venue = findVenue(this.world, channelId);
    const listenerIds = place.talk
      .userIds()
      // Bots play what people with rights of their own ask for.
      .filter((id) => this.channelOf.get(id) === channelId && !venue?.allows(id, Permission.Speak));
    if (listenerIds.join() === place.listenerIds.join()) return false;
    place.listenerIds = listenerIds;
    this.tellListeners(this.devicesIn(channelId), channelId);
    return true;
  }

  private tellListeners(to: HubConnection[], channelId: string): void {
    const userIds = this.places.get(channelId)?.listenerIds ?? [];
    this.hub.send(to, 'VoiceListenersChanged', { channelId, userIds });
  }

  private serversSeenBy(userId: string): string {
    return [...this.world.servers.keys()]
      .filter((id) => may(this.world, userId, id, Permission.ViewChannels))
      .join();
  }
}

const noVideo = (userId: string): VideoKinds => ({ userId, cameraStreamId: null, screenStreamId: null });

const watchersOf = (screens: Map<string, Set<string>>): Record<string, string[]> =>
  Object.fromEntries([...screens].map(([sharerId, viewers]) => [sharerId, [...viewers]]));
