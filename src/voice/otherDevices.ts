import { useAuthStore } from '@/core/auth/authStore';
import { sendPageEvent } from '@/core/pageEvents';
import { useCallStore } from './callStore';
import { useVoiceStore } from './voiceStore';

/*
 * Whoever begins to talk on another device no longer speaks for what is recorded here. A voice message that goes on
 * would take their talk along, and go out with it at its full length.
 */

type Call = Pick<ReturnType<typeof useCallStore.getState>, 'elsewhere'>;
const isInCallThere = ({ elsewhere }: Call) => !!elsewhere && !elsewhere.left;

useCallStore.subscribe((now, before) => {
  if (isInCallThere(now) && !isInCallThere(before)) sendPageEvent('velmora:talk-begins', 'call');
});

useVoiceStore.subscribe(({ presence, channelId }, before) => {
  if (presence === before.presence) return;
  const myId = useAuthStore.getState().user?.id ?? '';
  const hasJoinedThere = Object.entries(presence).some(
    ([id, userIds]) => id !== channelId && userIds.includes(myId) && !before.presence[id]?.includes(myId),
  );
  if (hasJoinedThere) sendPageEvent('velmora:talk-begins', 'voice');
});
