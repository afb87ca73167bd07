/*
 * Shows an event that is on now as a list item with a cover or emoji, server, place, interest
 * count and one button. The event's channelId decides the way in. With a channel the button goes
 * there through the voice invite store, without one it hands the server's id to onOpenServer.
 */
import { PlaceIcon } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { usePicture } from '@/core/ui/hooks/usePicture';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import styles from './LiveRoomCard.module.css';
import type { LiveEvent } from './liveEvents';

interface LiveEventCardProps {
  live: LiveEvent;
  /** The one to join at a glance. */
  isFirst: boolean;
  onOpenServer: (serverId: string) => void;
}

/** An event that takes place right now, and the way to it. */
export function LiveEventCard({ live: { server, event }, isFirst, onOpenServer }: LiveEventCardProps) {
  const { name, channelId, channelName, externalLocation, interestedCount } = event;
  const cover = usePicture(event.coverImageUrl);
  // The channel's name wins over an outside location; with neither, the pill is left out.
  const place = channelName ?? externalLocation;
  // Has to branch on the same channelId test as onClick below, or the label, which aria-label also
  // reads out, would promise another way in than the press takes.
  const action = channelId ? 'Join' : 'Open';
  return (
    <li className={styles.room}>
      <div className={styles.theme} aria-hidden>
        {cover ? <img {...cover} className={styles.cover} alt="" /> : <b>🎉</b>}
      </div>
      <div className={styles.about}>
        <div className="row">
          <PlaceIcon name={server.name} url={server.iconUrl} color={server.iconColor} size={34} />
          <span className="two grow">
            <b className="cut" title={name}>
              {name}
            </b>
            <small className="cut">{server.name}</small>
          </span>
        </div>
        <p className={styles.tags}>
          <span className="pill">Live Now</span>
          {place && <span className="pill">{place}</span>}
        </p>
        <div className="row">
          <small className="dim grow cut">{interestedCount > 0 && `${interestedCount} interested`}</small>
          <Button
            size="s"
            variant={isFirst ? 'primary' : 'plain'}
            aria-label={`${action} ${name}`}
            onClick={() =>
              channelId ? useVoiceInviteStore.getState().go(server.id, channelId) : onOpenServer(server.id)
            }
          >
            {action}
          </Button>
        </div>
      </div>
    </li>
  );
}
