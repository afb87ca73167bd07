/*
 * Builds a menu for a server at a given point. Reading and muting are worked out from its text
 * channels, while the other entries pass the server's id to a callback. The channel ids are
 * narrowed once by the chat store's unread map and once by the muted list in the settings, and
 * these results decide what is enabled and which ids an action touches.
 */
import { Bell, BellOff, CalendarPlus, Check, Settings, UserPlus } from 'lucide-react';
import { useChatStore } from '@/core/chat/chatStore';
import { useChannels } from '@/core/servers/serverLists';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { ContextMenu, MenuItem, MenuLabel, MenuRule } from '@/core/ui/ContextMenu';

interface ServerContextMenuProps {
  serverId: string;
  serverName: string;
  x: number;
  y: number;
  onClose: () => void;
  onInvite: (serverId: string) => void;
  onSettings: (serverId: string) => void;
  onCreateEvent: (serverId: string) => void;
}

export function ServerContextMenu(props: ServerContextMenuProps) {
  const { serverId, serverName, x, y, onClose, onInvite, onSettings, onCreateEvent } = props;
  const channelIds = useChannels(serverId)
    .filter(({ type }) => type === 'Text')
    .map(({ id }) => id);
  const unreadIds = useChatStore((state) => state.unread);
  const { mutedChannels, toggleMuteChannel } = useSettingsStore();
  const unread = channelIds.filter((id) => unreadIds[id]);
  const audible = channelIds.filter((id) => !mutedChannels.includes(id));
  // A server without text channels does not count as muted, so its entry reads "Mute Server" and
  // is disabled. With channels a and b and only a muted, audible is [b] and this is false.
  const allMuted = channelIds.length > 0 && audible.length === 0;

  return (
    <ContextMenu x={x} y={y} mark="channel-ctx-backdrop" label={`${serverName} actions`} onClose={onClose}>
      <MenuLabel>{serverName}</MenuLabel>
      <MenuItem
        icon={<Check />}
        disabled={unread.length === 0}
        onSelect={() => unread.forEach(useChatStore.getState().markChannelAsRead)}
      >
        Mark as Read
      </MenuItem>
      <MenuRule />
      <MenuItem icon={<UserPlus />} onSelect={() => onInvite(serverId)}>
        Invite People
      </MenuItem>
      <MenuItem
        icon={allMuted ? <Bell /> : <BellOff />}
        disabled={channelIds.length === 0}
        onSelect={() => {
          // The call is a toggle, so muting must skip channels that are muted already, or it would
          // unmute them. With a muted and b audible, the first choice toggles b alone and the next
          // one toggles both.
          for (const id of allMuted ? channelIds : audible) toggleMuteChannel(id);
        }}
      >
        {allMuted ? 'Unmute Server' : 'Mute Server'}
      </MenuItem>
      <MenuRule />
      <MenuItem icon={<Settings />} onSelect={() => onSettings(serverId)}>
        Server Settings
      </MenuItem>
      <MenuItem icon={<CalendarPlus />} onSelect={() => onCreateEvent(serverId)}>
        Create Event
      </MenuItem>
    </ContextMenu>
  );
}
