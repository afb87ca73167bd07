/** Voice channels: joining, staying through lost connections, and what people tell each other in there. */
import { Permission } from '@/core/wire/permissions';
import type { Area } from '../area';
import { forbidden, notFound } from '../refusal';
import { later } from '../safely';
import { venueFor } from './venue';
import type { VoiceChannels } from './voiceChannels';

/** Changes come in bursts, and one look at everyone's rights covers them all. */
const RIGHTS_DELAY_MS = 50;

export function voiceRoutes(area: Area, voice: VoiceChannels): void {
  const { app, world, method, onConnect, onDisconnect } = area;
  const requireVideo = (userId: string, channelId: string) => {
    if (!venueFor(world, userId, channelId).allows(userId, Permission.Video)) {
      throw forbidden('You are not allowed to show video here.');
    }
  };

  // A new connection starts from the full lists, because the change events that follow tell of one
  // channel at a time.
  onConnect((connection) => voice.sendPresence(connection));
  onDisconnect((connection) => voice.drop(connection));

  let check: NodeJS.Timeout | undefined;
  function checkSoon(): void {
    // A waiting check is kept, not restarted, so a steady stream of changes can't put it off:
    // changes at 0, 20 and 40 ms share one look about 50 ms after the first.
    check ??= later(RIGHTS_DELAY_MS, () => {
      // Cleared before the work, so that a change made during it, or an error thrown by it,
      // doesn't block the next check.
      check = undefined;
      voice.applyRights();
    });
  }
  for (const table of [world.servers, world.channels, world.roles, world.members]) table.onChange(checkSoon);
  app.addHook('onClose', async () => {
    clearTimeout(check);
    voice.close();
  });

  method('JoinVoice', ({ user, connection }, channelId) =>
    voice.join(connection, venueFor(world, user.id, channelId)),
  );
  method('ResumeVoice', ({ user, connection }, channelId, previousId) => {
    const venue = venueFor(world, user.id, channelId);
    // True also covers a line that was only told that another device took over. False means that
    // the person is still in the talk, but the talk didn't resume them from the previous line.
    if (!voice.resume(connection, venue, previousId)) throw notFound('Your earlier place');
  });
  method('LeaveVoice', ({ connection }, channelId) => voice.leave(connection, channelId));

  method('Signal', ({ connection }, targetId, payload) =>
    voice.talkOf(connection).signal(connection, targetId, payload),
  );
  method('VoiceState', ({ user, connection }, channelId, muted, deafened, speaking) => {
    const talk = voice.talkWith(connection, channelId);
    // The right is looked up at every report, so a listener is stored as muted and silent whatever
    // their device says: muted false and speaking true become true and false without Speak.
    const maySpeak = venueFor(world, user.id, channelId).allows(user.id, Permission.Speak);
    talk.setState(connection, { muted: muted || !maySpeak, deafened, speaking: speaking && maySpeak });
  });
  method('VideoKinds', ({ user, connection }, channelId, cameraStreamId, screenStreamId) => {
    const talk = voice.talkWith(connection, channelId);
    // Two empty ids switch video off and need no right, so that somebody who has lost it can still
    // stop.
    if (cameraStreamId || screenStreamId) requireVideo(user.id, channelId);
    talk.setVideoKinds({ userId: user.id, cameraStreamId, screenStreamId });
  });
  method('ScreenShare', ({ user, connection }, channelId, sharing) => {
    if (sharing) requireVideo(user.id, channelId);
    voice.setSharing(connection, channelId, sharing);
  });
  method('WatchScreen', ({ connection }, channelId, sharerId, watching) =>
    voice.setWatching(connection, channelId, sharerId, watching),
  );
}
