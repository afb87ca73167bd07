import { sendPageEvent } from '@/core/pageEvents';
import { useCallStore } from '../callStore';
import { useVoiceInviteStore } from '../voiceInviteStore';
import { useVoiceStore } from '../voiceStore';
import type { ReturnTarget } from './pipSource';

/** Brings a talk back into view. False if it is over. */
export function returnToCall(target: ReturnTarget): boolean {
  const call = useCallStore.getState();
  if (target.session === 'direct') {
    const isOn =
      call.status === 'active' &&
      call.other?.id === target.userId &&
      call.conversationId === target.conversationId;
    if (!isOn) return false;
    if (target.conversationId) sendPageEvent('velmora:open-dm', target.conversationId);
    call.setDocked(false);
    return true;
  }
  const { channelId, serverId } = useVoiceStore.getState();
  if (!serverId || channelId !== target.channelId || serverId !== target.serverId) return false;
  // A call over the whole window would hide the channel.
  call.setDocked(true);
  useVoiceInviteStore.getState().go(serverId, channelId, true);
  return true;
}
