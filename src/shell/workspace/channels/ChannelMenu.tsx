/*
 * Offers to mark a channel as read or to switch its mute, at the point where the menu was asked
 * for. What it shows comes from the target, while the actions go to the chat and settings stores
 * by channelId.
 */
import { Bell, BellOff, Check } from 'lucide-react';
import { useChatStore } from '@/core/chat/chatStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { ContextMenu, MenuItem } from '@/core/ui/ContextMenu';

/** A channel as it was when its menu was opened. */
export interface ChannelMenuTarget {
  x: number;
  y: number;
  channelId: string;
  name: string;
  unread: number;
  muted: boolean;
}

/**
 * Does not subscribe to the stores. If unread was 0 at opening, "Mark as read" stays disabled even
 * when a message arrives while the menu is open.
 */
export function ChannelMenu({ target, onClose }: { target: ChannelMenuTarget; onClose: () => void }) {
  const { x, y, channelId, name, unread, muted } = target;
  return (
    <ContextMenu x={x} y={y} mark="channel-ctx-backdrop" label={`${name} actions`} onClose={onClose}>
      <MenuItem
        icon={<Check />}
        disabled={unread === 0}
        onSelect={() => useChatStore.getState().markChannelAsRead(channelId)}
      >
        Mark as read
      </MenuItem>
      <MenuItem
        icon={muted ? <Bell /> : <BellOff />}
        onSelect={() => useSettingsStore.getState().toggleMuteChannel(channelId)}
      >
        {muted ? 'Unmute channel' : 'Mute channel'}
      </MenuItem>
    </ContextMenu>
  );
}
