/*
 * Renders the way into a channel's 3D room, usable only from within that voice channel and when a
 * theme is set. A press either closes the tablet over the room already open or launches the room
 * from the remaining props.
 */
import { Box } from 'lucide-react';
import { type RoomLaunch, roomsAvailable, useRoomStore } from '@/core/rooms/roomStore';
import type { RoomTheme } from '@/core/wire/servers';
import { useVoiceStore } from '../voiceStore';

interface EnterRoomButtonProps extends Omit<RoomLaunch, 'roomTheme'> {
  roomTheme?: RoomTheme;
  buttonClass?: string;
  /** Shown beside the icon, where there is room. */
  label?: string;
}

/** Goes from a voice channel into its 3D room, or back into the room behind the tablet. */
export function EnterRoomButton(props: EnterRoomButtonProps) {
  // A missing theme counts as 'None', which leaves the button visible but disabled.
  const { buttonClass = 'main-head-btn', label, roomTheme = 'None', ...place } = props;
  const isThere = useVoiceStore((state) => state.channelId === place.channelId);
  if (roomTheme === 'Den' || !roomsAvailable) return null;

  function enter() {
    // Read at the press instead of subscribed to, so changes to the room store cause no render
    // here.
    const { room, closeTablet, launch } = useRoomStore.getState();
    if (room?.id === place.channelId) closeTablet();
    else launch({ ...place, roomTheme });
  }
  return (
    <button
      type="button"
      className={buttonClass}
      title={enterRoomHint(isThere, roomTheme)}
      aria-label={`Enter ${roomTheme} room`}
      disabled={!isThere || roomTheme === 'None'}
      onClick={enter}
    >
      <Box aria-hidden />
      {label && <span className="desk">{label}</span>}
    </button>
  );
}

/**
 * Not being in the channel is explained first, even when no theme is set either.
 */
function enterRoomHint(isThere: boolean, theme: RoomTheme): string {
  if (!isThere) return 'Join this voice channel to enter its 3D room';
  if (theme === 'None') return 'A server manager can enable a 3D room theme in Server Settings';
  return `Enter the ${theme === 'GameRoom' ? 'Game Room' : theme}`;
}
