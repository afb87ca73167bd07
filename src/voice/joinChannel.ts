import type { Channel } from '@/core/wire/servers';
import { useVoiceInviteStore } from './voiceInviteStore';
import { useVoiceStore } from './voiceStore';

/** For somebody who chose the channel. What goes wrong stands in the store's notice. */
export function joinChannel({ id, name, serverId, roomTheme }: Channel, isAgreed?: boolean): void {
  // An invitation accepted before, to one that is not known here yet, would lead them out of it again.
  useVoiceInviteStore.getState().clearPending();
  const { join } = useVoiceStore.getState();
  join(id, name, serverId, roomTheme, isAgreed).catch(() => undefined);
}
