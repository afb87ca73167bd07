/*
 * Draws one voice room as a list item with its theme, server, tags, a few faces and a button. The
 * theme picks the emoji pattern as well as a class and data attribute on the item. For the
 * person's own room the button calls onOpen with the channel id; otherwise it passes the whole
 * room to joinRoom.
 */
import { roomThemeLabel } from '@/core/rooms/roomThemeLabels';
import { useMembers } from '@/core/servers/serverLists';
import { PlaceIcon } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import type { PersonSummary } from '@/core/wire/people';
import type { LiveRoom } from '@/voice/activeVoiceRooms';
import { Equaliser } from '@/voice/controls/Equaliser';
import { VoiceFace } from '@/voice/VoiceFace';
import styles from './LiveRoomCard.module.css';
import { ROOM_THEME_EMOJI } from './roomThemes';
import { joinRoom } from './useLiveRooms';

const MAX_FACES = 5;
const PATTERN_LENGTH = 12;

interface LiveRoomCardProps {
  room: LiveRoom;
  /** What takes place there. */
  eventName?: string;
  /** The person is in there. */
  isOwn: boolean;
  /** The one to join at a glance. */
  isFirst: boolean;
  findPerson: (userId: string) => PersonSummary | undefined;
  onOpen: (channelId: string) => void;
}

/** A voice room with people in it, and the way in. */
export function LiveRoomCard({ room, eventName, isOwn, isFirst, findPerson, onOpen }: LiveRoomCardProps) {
  const { channel, server, userIds, in3d } = room;
  // Needed for the faces below, so that somebody findPerson does not know can still get a name.
  const members = useMembers(server.id);
  // The pattern calls repeat on this, so a theme without an entry in the map would throw while
  // rendering.
  const emoji = ROOM_THEME_EMOJI[channel.roomTheme];
  const theme = roomThemeLabel(channel.roomTheme);
  // Zero or negative when everybody fits, which hides the mark: 7 people give 5 faces and "+2",
  // while 3 people give -2 and no mark.
  const rest = userIds.length - MAX_FACES;
  const action = isOwn ? 'Open' : 'Join';
  return (
    <li className={`${styles.room} th-${channel.roomTheme}`} data-theme={channel.roomTheme}>
      <div className={styles.theme} aria-hidden>
        <span className={styles.pattern}>{emoji.repeat(PATTERN_LENGTH)}</span>
        <b>{emoji}</b>
        <span className={styles.playing}>
          <Equaliser paused={false} />
        </span>
      </div>
      <div className={styles.about}>
        <div className="row">
          <PlaceIcon name={server.name} url={server.iconUrl} color={server.iconColor} size={34} />
          <span className="two grow">
            <b className="cut">{channel.name}</b>
            <small className="cut">{server.name}</small>
          </span>
        </div>
        <p className={styles.tags}>
          {eventName && <span className="pill">{eventName}</span>}
          {theme && <span className="pill">{theme}</span>}
          {in3d > 0 && <span className="pill">{in3d} in 3D</span>}
          <span className="pill">{userIds.length} in voice</span>
        </p>
        <div className="row">
          <span className={`faces ${styles.faces}`}>
            {userIds.slice(0, MAX_FACES).map((userId) => {
              // The server's members are searched only if findPerson returns nothing. If both
              // fail, the title is "?" and VoiceFace has just the id to go by.
              const person = findPerson(userId) ?? members.find(({ id }) => id === userId);
              return (
                <span key={userId} title={person?.displayName ?? '?'}>
                  <VoiceFace userId={userId} person={person} />
                </span>
              );
            })}
            {rest > 0 && <span className="av more">+{rest}</span>}
          </span>
          <span className="grow" />
          <Button
            size="s"
            variant={isFirst ? 'primary' : 'plain'}
            aria-label={`${action} ${channel.name}`}
            onClick={() => (isOwn ? onOpen(channel.id) : joinRoom(room))}
          >
            {action}
          </Button>
        </div>
      </div>
    </li>
  );
}
