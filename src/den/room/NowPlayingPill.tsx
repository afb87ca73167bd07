/*
 * Draws a button with the current track and who requested it; its equaliser runs all the time,
 * because DenRoomView renders the pill just for music that isn't paused.
 */
import type { MusicTrack } from '@/core/wire/voice';
import { Equaliser } from '@/voice/controls/Equaliser';
import styles from './NowPlayingPill.module.css';

export function NowPlayingPill({ title, requestedByName, onOpen }: MusicTrack & { onOpen: () => void }) {
  return (
    <button type="button" className={styles.pill} title="Open the record player" onClick={onOpen}>
      <Equaliser paused={false} />
      <span>
        <b className="cut">{title}</b>
        <small className="cut">Requested by {requestedByName}</small>
      </span>
    </button>
  );
}
