/** Everything about talking: voice channels, calls, the soundboard, and the help that peers need. */
import type { Area } from '../area';
import { loungeArea } from '../lounge/loungeArea';
import { musicRoutes } from '../music/musicRoutes';
import { eventRoutes } from '../routes/events';
import { callRoutes } from './callRoutes';
import { inviteRoutes } from './inviteRoutes';
import { soundRoutes } from './soundRoutes';
import { VoiceChannels } from './voiceChannels';
import { voiceRoutes } from './voiceRoutes';

/**
 * Builds the one VoiceChannels that the voice, sound, music, event and lounge routes share, so
 * that they all see the same people in the same places. Call and invite routes work from the area
 * alone. The 'ice' handler answers with the area's iceServers unchanged.
 */
export function voiceArea(area: Area): void {
  const { handle, world, hub, iceServers, talkTimes } = area;
  const voice = new VoiceChannels(world, hub, talkTimes.holdMs);
  voiceRoutes(area, voice);
  callRoutes(area);
  soundRoutes(area, voice);
  inviteRoutes(area);
  musicRoutes(area, voice);
  eventRoutes(area, voice);
  loungeArea(area, voice);
  handle('ice', () => ({ iceServers }));
}
