import type { Channel } from '@/core/wire/servers';
import { useVoiceStore } from './voiceStore';

/** For somebody who chose the channel. What goes wrong stands in the store's notice. */
export function joinChannel({ id, name, serverId, roomTheme }: Channel, isAgreed?: boolean): void {
  const { join } = useVoiceStore.getState();
  join(id, name, serverId, roomTheme, isAgreed).catch(() => undefined);
}
