/*
 * Shows the theme of a voice channel's room: as a list for whoever may manage channels on the
 * call's server, as plain text otherwise. A choice goes to the API first, and the voice store gets
 * the theme from the answer. A failed change and a theme error from the visit store share one
 * alert.
 */
import { api } from '@/core/api/api';
import { ROOM_THEME_LABELS, roomThemeLabel } from '@/core/rooms/roomThemeLabels';
import { useServerRights } from '@/core/servers/serverRights';
import { cx } from '@/core/ui/cx';
import { useAction } from '@/core/ui/hooks/useAction';
import { SelectBox } from '@/core/ui/SelectBox';
import type { RoomTheme } from '@/core/wire/servers';
import { useVoiceStore } from '@/voice/voiceStore';
import { useVisitStore } from '../visitStore';
import glass from './glass.module.css';
import styles from './ThemeControl.module.css';

/**
 * The Den cannot be chosen here, and a room that is one shows no list either. `Object.entries`
 * gives its keys as plain strings, hence the cast.
 */
const CHOICES = (Object.entries(ROOM_THEME_LABELS) as [RoomTheme, string][]).filter(
  ([theme]) => theme !== 'Den',
);

interface ThemeControlProps {
  channelId: string;
  roomTheme: RoomTheme;
}

/** Names the room's theme; who manages the channel may choose another, for everybody. */
export function ThemeControl({ channelId, roomTheme }: ThemeControlProps) {
  const serverId = useVoiceStore((state) => state.serverId);
  const { canManageChannels } = useServerRights(serverId ?? undefined);
  const { busy, error, run } = useAction();
  const themeError = useVisitStore((state) => state.themeError);
  const mayChoose = !!serverId && canManageChannels && roomTheme !== 'Den';

  function choose(next: RoomTheme) {
    // Choosing the theme that the room already has sends no request.
    if (!serverId || next === roomTheme) return;
    void run(async () => {
      // A rejection skips the lines below, so the voice store keeps the old theme.
      const channel = await api.updateChannel(serverId, channelId, { roomTheme: next });
      // Whoever has gone on to another channel meanwhile is in that one's room.
      const voice = useVoiceStore.getState();
      // The store is read after the wait: if the request was for `c1` and the user is in `c2` by
      // now, nothing is written.
      if (voice.channelId === channelId) voice.setRoomTheme(channel.roomTheme);
    }, 'Could not change the room theme.');
  }
  return (
    <>
      <div className={cx(glass.pod, styles.theme, roomTheme === 'Den' && styles.den)}>
        <span>Room theme</span>
        {mayChoose ? (
          <SelectBox
            label="Room theme"
            acts
            options={CHOICES}
            value={roomTheme}
            disabled={busy}
            onChange={choose}
          />
        ) : (
          <b>{roomThemeLabel(roomTheme) ?? 'Lounge'}</b>
        )}
      </div>
      {(error ?? themeError) && (
        <p role="alert" className={`${glass.pod} ${styles.error}`}>
          {error ?? themeError}
        </p>
      )}
    </>
  );
}
