/*
 * Shows a friend with a line on what they are doing and buttons to join, visit or message them.
 * Presence, game, track and Home news are read from stores by the friend's id, while the voice
 * room is handed in. One source wins for the line and one for the small mark on the avatar, so the
 * two checks below have to stay in step.
 */
import { MessageSquare, Sofa, Volume2 } from 'lucide-react';
import { usePresence, usePresenceStore } from '@/core/presence/presenceStore';
import { densAvailable } from '@/core/rooms/roomStore';
import { Avatar } from '@/core/ui/Avatar';
import { IconButton } from '@/core/ui/IconButton';
import type { PersonSummary, Presence } from '@/core/wire/people';
import { useDenVisitStore } from '@/den/denVisitStore';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import { formatNowLine, type NowType } from '@/people/profile/nowLine';
import { useIsInMyRoom } from '@/people/useIsInMyRoom';
import type { LiveRoom } from '@/voice/activeVoiceRooms';
import { Equaliser } from '@/voice/controls/Equaliser';
import { useVoiceStore } from '@/voice/voiceStore';
import { useHomeNews } from './homeNews';
import styles from './hubRow.module.css';
import { MoodMark } from './MoodMark';
import { joinRoom } from './useLiveRooms';

/**
 * A presence left out here falls through to the ✨ mark.
 */
const STATUS_MARKS: Partial<Record<Presence, string>> = { idle: '💤', dnd: '⛔' };

interface OnlineFriendRowProps {
  friend: PersonSummary;
  /** Where they are talking. */
  room?: LiveRoom;
  onMessage: (userId: string) => unknown;
}

/** A friend who is around: what they are up to, and the ways to them. */
export function OnlineFriendRow({ friend, room, onMessage }: OnlineFriendRowProps) {
  const { id, displayName } = friend;
  const status = usePresence(id);
  const game = usePresenceStore((state) => state.activities[id]);
  const track = usePresenceStore((state) => state.spotifyActivities[id]);
  const now = useHomeNews((state) => state.nowByUser.get(id));
  const isInMyRoom = useIsInMyRoom(id);
  // True also when the person is in no voice channel at all, and false without a room. So the join
  // button goes away only for the room they are already in.
  const isElsewhere = useVoiceStore((state) => !!room && state.channelId !== room.channel.id);

  // Activity beats status: an idle friend who plays a game gets 🎮, not 💤.
  const mark = (track && '🎧') || (game && '🎮') || (room && '🔊') || STATUS_MARKS[status] || '✨';
  // Dropping an empty title or artist first keeps a stray separator out of the text.
  const song = track && [track.title, track.artist].filter(Boolean).join(' · ');
  // The first non-empty one wins, so a friend playing Chess in a voice room reads "🎮 Playing
  // Chess", while the join button still names the room. The custom status shows only if nothing
  // else does.
  const doing =
    song ||
    (game && `🎮 Playing ${game}`) ||
    (room && `🔊 In ${room.channel.name}`) ||
    (now && formatNowLine(now.nowType as NowType | null, now.nowText)) ||
    friend.customStatus;
  // Being in My Room goes in front instead of competing: "🏡 In My Room · 🎮 Playing Chess".
  // "Online" stands in when both parts are empty, even if the status is idle.
  const line = [isInMyRoom && '🏡 In My Room', doing].filter(Boolean).join(' · ') || 'Online';
  return (
    <li className="person">
      <ProfileTrigger person={friend} isSelf={false} onMessage={onMessage} className={styles.who}>
        <span className={`${styles.face} st-${status}`}>
          <Avatar name={displayName} url={friend.avatarUrl} color={friend.accentColor} status={status} />
          <i className={styles.mark} aria-hidden>
            {mark}
          </i>
        </span>
        <span className={styles.words}>
          <b className={styles.name}>
            <span className="cut">{displayName}</span>
            {now?.mood && <MoodMark mood={now.mood} sizePx={13} />}
          </b>
          <small className={styles.line} title={line}>
            {song && <Equaliser paused={false} />}
            <span className="cut">{line}</span>
          </small>
        </span>
      </ProfileTrigger>
      {room && isElsewhere && (
        <IconButton
          size="s"
          label={`Join ${displayName} in ${room.channel.name}`}
          icon={<Volume2 />}
          onClick={() => joinRoom(room)}
        />
      )}
      {densAvailable && (
        <IconButton
          size="s"
          label={`Visit ${displayName}'s den`}
          icon={<Sofa />}
          onClick={() => useDenVisitStore.getState().visit(id, displayName)}
        />
      )}
      <IconButton
        size="s"
        label={`Message ${displayName}`}
        icon={<MessageSquare />}
        onClick={() => onMessage(id)}
      />
    </li>
  );
}
