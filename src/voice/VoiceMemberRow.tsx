/*
 * Draws one person in a voice channel's list, with marks gathered from several stores. Other
 * people's rows are buttons that ask for the voice menu; one's own is a plain block. Whoever
 * shares a screen gets the row wrapped in a hover card that leads to watching it. The song and the
 * mute mark subscribe by themselves, so their changes need not redraw the whole row.
 */
import { Box, HeadphoneOff, MicOff } from 'lucide-react';
import { useAuthStore } from '@/core/auth/authStore';
import { useVisitPresence } from '@/core/rooms/visitPresence';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import type { PersonSummary } from '@/core/wire/people';
import { Equaliser } from './controls/Equaliser';
import { useMusicStore } from './musicStore';
import { StreamHoverCard } from './StreamHoverCard';
import { VoiceFace } from './VoiceFace';
import styles from './VoiceMemberRow.module.css';
import { useVoiceStore } from './voiceStore';

interface VoiceMemberRowProps {
  userId: string;
  channelId: string;
  isBot: boolean;
  /** Missing until the members are loaded. */
  person?: PersonSummary;
  /** Asks for the voice menu of this person. */
  onMenu: (target: { x: number; y: number; userId: string; name: string }) => void;
  /** Asks for the channel, to watch this person's screen there. */
  onWatch: (channelId: string) => void;
}

/** Someone listed under a voice channel. */
export function VoiceMemberRow(props: VoiceMemberRowProps) {
  const { userId, channelId, isBot, person, onMenu, onWatch } = props;
  const isMe = useAuthStore((state) => state.user?.id === userId);
  // The selector gives a boolean rather than the list, so other people starting to share don't
  // redraw this row.
  const sharesScreen = useVoiceStore((state) => state.screenSharers[channelId]?.includes(userId) ?? false);
  const isLive = sharesScreen && !isBot;
  const isInRoom = useVisitPresence(({ byChannel }) => !isBot && !!byChannel[channelId]?.has(userId));
  const isPhone = useMediaQuery();
  const name = person?.displayName ?? 'Member';

  const content = (
    <>
      <VoiceFace userId={userId} person={person} />
      <span className="grow">
        <span className={styles.name}>
          <span className="cut">
            {name}
            {isMe && ' (you)'}
          </span>
          {isBot && <span className="tag">BOT</span>}
        </span>
        {isBot && <Song channelId={channelId} />}
      </span>
      {isLive && (
        <span className="tag live" title="Sharing their screen">
          LIVE
        </span>
      )}
      {!isBot && <Silence userId={userId} channelId={channelId} isMe={isMe} />}
      {isInRoom && (
        <span title="In 3D lounge">
          <Box className="s" role="img" aria-label="In 3D lounge" />
        </span>
      )}
    </>
  );

  const row = isMe ? (
    <div className={styles.row}>{content}</div>
  ) : (
    <button
      type="button"
      className={styles.row}
      aria-haspopup="menu"
      onClick={({ detail, clientX, clientY, currentTarget }) => {
        // A click made with the keyboard has a `detail` of 0 and no useful pointer position, so
        // the menu goes to the row's lower left corner. A pointer click counts only while
        // `isPhone` holds, and otherwise does nothing.
        const { left, bottom } = currentTarget.getBoundingClientRect();
        // A mouse has its right button for the menu; keys and fingers have only this.
        if (detail === 0) onMenu({ x: left, y: bottom, userId, name });
        else if (isPhone) onMenu({ x: clientX, y: clientY, userId, name });
      }}
      onContextMenu={(event) => {
        // Keeps the browser's own menu from opening together with this one.
        event.preventDefault();
        onMenu({ x: event.clientX, y: event.clientY, userId, name });
      }}
    >
      {content}
    </button>
  );
  if (!isLive) return row;
  return (
    <StreamHoverCard
      userId={userId}
      isMe={isMe}
      name={name}
      onWatch={() => {
        // The request is made before the channel is asked for, so it already stands when `onWatch`
        // runs.
        useVoiceStore.getState().requestWatch(channelId, userId);
        onWatch(channelId);
      }}
    >
      {row}
    </StreamHoverCard>
  );
}

/** What a music bot plays. */
function Song({ channelId }: { channelId: string }) {
  const music = useMusicStore(({ byChannel }) => byChannel[channelId]);
  // Without a current track the bot's row shows just its name and tag.
  if (!music?.current) return null;
  const text = `${music.paused ? 'Paused · ' : ''}${music.current.title}`;
  return (
    <small className={styles.song} title={text}>
      <Equaliser paused={music.paused} />
      <span className="cut">{text}</span>
    </small>
  );
}

/** Known only of the people in the channel that one is in. */
function Silence({ userId, channelId, isMe }: { userId: string; channelId: string; isMe: boolean }) {
  // One's own flags lie in the store itself and count only in the row of the connected channel, so
  // the same person listed under another channel gets no mark. Anyone else needs a peer; without
  // one there is nothing to tell. Deafened wins over muted: with both set, the result is
  // 'Deafened'. The selector returns a string or a falsy value, so it stays comparable between
  // updates.
  const silence = useVoiceStore((state) => {
    const peer = Object.values(state.peers).find((one) => one.userId === userId);
    const flags = isMe ? state.channelId === channelId && state : peer;
    return flags ? (flags.deafened ? 'Deafened' : flags.muted && 'Muted') : false;
  });
  if (!silence) return null;
  const Icon = silence === 'Deafened' ? HeadphoneOff : MicOff;
  return (
    <span className={styles.silent} title={silence}>
      <Icon className="s" role="img" aria-label={silence} />
    </span>
  );
}
