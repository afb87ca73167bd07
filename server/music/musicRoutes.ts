/** Asking the music bot for songs: by commands in a server's channels, and by the controls in voice. */
import { join } from 'node:path';
import { findMusicCommands } from '@/core/wire/musicCommands';
import { Permission } from '@/core/wire/permissions';
import type { MusicAction, MusicState } from '@/core/wire/voice';
import { may } from '../access';
import type { Area } from '../area';
import { badRequest, forbidden, notFound, Refusal } from '../refusal';
import type { UserRecord } from '../state';
import { UPLOAD_PATH } from '../uploads';
import { findVenue, type Venue } from '../voice/venue';
import type { VoiceChannels } from '../voice/voiceChannels';
import { MusicBot } from './musicBot';
import { recording } from './recording';
import { TUNES } from './tunes';

/**
 * Connects people to the one MusicBot, which it creates and closes along with the app. Posted
 * messages that start with a slash go through answer, which finds the writer's voice channel, runs
 * the command and gives a line of text to post back. Dens and the controls in voice call the bot
 * directly by method instead. Refusals of commands and controls become words through orRefusal,
 * while the Den methods let them through to their caller. Clients get the state when they connect
 * or ask for it, if they may view the channel.
 */
const DONE: Record<MusicAction, string> = {
  pause: 'Paused.',
  resume: 'Playing again.',
  skip: 'Skipped.',
  stop: 'Stopped, and the queue is empty.',
  leave: 'See you!',
};

const HELP = `Join a voice channel and write /play with a title or a mood. I know ${TUNES.map(
  ({ title }) => title,
).join(', ')}. /pause, /resume, /skip, /queue, /stop and /leave do what they say.`;

export function musicRoutes(area: Area, voice: VoiceChannels): void {
  const { app, world, hub, chat, method, onConnect, uploadFolder } = area;
  const bot = new MusicBot(area, voice);
  app.addHook('onClose', async () => bot.close());

  function requireCommands(userId: string, serverId: string): void {
    if (may(world, userId, serverId, Permission.UseApplicationCommands)) return;
    throw forbidden('You are not allowed to use commands here.');
  }

  /** The bot's answer to a command; nothing for ordinary messages. */
  function answer(user: UserRecord, serverId: string, content: string): string | null {
    // "/play Paper Boats" gives the word "play" and the request "Paper Boats". The s flag lets a
    // request run over several lines. A bare "/play" has no request, and findTune then picks any
    // tune.
    const [, word = '', request = ''] = /^\/(\w+)(?:\s+(.*))?$/s.exec(content.trim()) ?? [];
    const [command] = findMusicCommands((known) => known === word.toLowerCase());
    if (!command) return null;
    // Help is given before the checks below, so it needs neither the permission for commands nor a
    // voice channel.
    if (command === 'music') return HELP;
    requireCommands(user.id, serverId);
    const venue = findVenue(world, voice.channelWith(user.id) ?? '');
    // One comparison covers three cases: being in no voice channel, in a Den, whose serverId is
    // null, or in a channel of another server.
    if (venue?.serverId !== serverId) throw badRequest('Join a voice channel of this server first.');
    if (command === 'play') return play(venue, request, user);
    if (command === 'queue') return describeQueue(bot.state(venue.id));
    if (command === 'nowplaying') return describeCurrent(bot.state(venue.id));
    // What is left by now is a MusicAction. If nothing is playing, control throws, so the line
    // from DONE is given only after the action went through.
    bot.control(venue.id, command);
    return DONE[command];
  }

  function play(venue: Venue, request: string, user: UserRecord): string {
    const { title, place } = bot.play(venue, request, user);
    return place === 0
      ? `Now playing ${title} in ${venue.name}.`
      : `${title} is number ${place} in the queue.`;
  }

  chat.onPosted((place, author, { content, systemType }) => {
    if (place.direct || systemType || author.isBot || !content.startsWith('/')) return;
    const { serverId } = place.channel;
    // Asked before the command runs: where the bot may not write, a command does nothing at all,
    // not even start a song.
    if (!may(world, bot.user.id, serverId, Permission.SendMessages)) return;
    const reply = orRefusal(() => answer(author, serverId, content));
    // Slowmode and the like hold for bots too; then the music itself is the answer.
    if (reply) orRefusal(() => void chat.post(place, bot.user, { content: reply }));
  });

  /** The Den in which somebody is, for what they want to hear there. */
  function denWith(userId: string): Venue {
    const venue = findVenue(world, voice.channelWith(userId) ?? '');
    if (!venue || venue.serverId !== null) throw badRequest('Go into a room first.');
    return venue;
  }
  method('DenMusicPlay', ({ user }, request) => {
    bot.play(denWith(user.id), request, user);
  });

  method('DenMusicPlayTrack', ({ user }, index) => {
    const venue = denWith(user.id);
    const track = world.dens.get(venue.id)?.tracks[index];
    // Cuts UPLOAD_PATH and the one character after it from the address, which leaves the key in
    // world.uploads. A missing Den, an index outside the list and a missing upload all end in the
    // same refusal below.
    const file = track && world.uploads.get(track.url.slice(UPLOAD_PATH.length + 1));
    if (!file) throw notFound('That track');
    bot.add(
      venue,
      recording(track.title, join(uploadFolder, file.id), file.type, track.seconds ?? null),
      user,
    );
  });

  method('MusicControl', ({ user, connection }, channelId, action) => {
    // Stands outside orRefusal, so what it throws is not turned into a MusicError.
    voice.talkWith(connection, channelId);
    const serverId = findVenue(world, channelId)?.serverId;
    const message = orRefusal(() => {
      // Only channels of a server ask for the command permission; in a Den the serverId is null
      // and the check is skipped.
      if (serverId) requireCommands(user.id, serverId);
      bot.control(channelId, action);
    });
    // A control that worked returns undefined, so nothing is sent here; the new state reaches
    // people through the bot's own publishing.
    if (message) hub.send([connection], 'MusicError', { channelId, message });
  });

  // Gives undefined for a channel that is not found, which counts as no.
  const showTo = (userId: string, channelId: string) =>
    findVenue(world, channelId)?.allows(userId, Permission.ViewChannels);
  method('RequestMusicState', ({ connection }, channelId) => {
    if (showTo(connection.userId, channelId)) {
      hub.send([connection], 'MusicStateChanged', bot.state(channelId));
    }
  });
  onConnect((connection) => {
    for (const channelId of bot.channelIds()) {
      if (showTo(connection.userId, channelId)) {
        hub.send([connection], 'MusicStateChanged', bot.state(channelId));
      }
    }
  });
}

/** What was answered, or the words of the refusal. */
function orRefusal<T>(run: () => T): T | string {
  try {
    return run();
  } catch (error) {
    // Only a Refusal is meant to be read by people. Other errors are thrown on, so that faults in
    // the program don't end up as chat messages.
    if (error instanceof Refusal) return error.message;
    throw error;
  }
}

const describeCurrent = ({ current, paused }: MusicState): string =>
  current
    ? `${paused ? 'Paused' : 'Playing'}: ${current.title}, asked for by ${current.requestedByName}.`
    : 'Nothing is playing.';

function describeQueue(state: MusicState): string {
  const next = state.queue.map(({ title }, index) => `${index + 1}. ${title}`);
  return [describeCurrent(state), ...(next.length > 0 ? ['Next:', ...next] : [])].join('\n');
}
