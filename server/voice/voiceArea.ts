/** Everything about talking: voice channels, calls, the soundboard, and the help that peers need. */
import type { Area } from '../area';
import { VoiceChannels } from './voiceChannels';
import { voiceRoutes } from './voiceRoutes';

export function voiceArea(area: Area): void {
  const { handle, method, world, hub, iceServers, talkTimes } = area;
  const voice = new VoiceChannels(world, hub, talkTimes.holdMs);
  voiceRoutes(area, voice);
  handle('ice', () => ({ iceServers }));
  method('RequestMusicState', () => undefined);
  method('GetActiveCall', () => null);
}
