import { HeadphoneOff, MicOff, Music } from 'lucide-react';
import { useAuthStore } from '@/core/auth/authStore';
import { cx } from '@/core/ui/cx';
import type { PersonSummary } from '@/core/wire/people';
import { useMusicStore } from './musicStore';
import { VoiceFace } from './VoiceFace';
import './VoiceMemberRow.css';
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
export function VoiceMemberRow({ userId, channelId, isBot, person, onMenu, onWatch }: VoiceMemberRowProps) {
  const isMe = useAuthStore((state) => state.user?.id === userId);
  const muted = useFlag(userId, channelId, isMe, 'muted');
  const deafened = useFlag(userId, channelId, isMe, 'deafened');
  const sharesScreen = useVoiceStore((state) => state.screenSharers[channelId]?.includes(userId) ?? false);
  const song = useMusicStore(({ byChannel }) => {
    const music = isBot ? byChannel[channelId] : undefined;
    return music?.paused ? undefined : music?.current?.title;
  });
  const name = person?.displayName ?? 'Member';
  const hasMenu = !isMe && !isBot;
  const openMenu = (x: number, y: number) => onMenu({ x, y, userId, name });

  const content = (
    <>
      <VoiceFace userId={userId} person={person} />
      <span className="grow cut">{name}</span>
      {song && (
        <span className="vm-song" title={song}>
          <Music className="s" aria-hidden />
          <span className="cut">{song}</span>
        </span>
      )}
      {muted && <MicOff className="s" role="img" aria-label="Muted" />}
      {deafened && <HeadphoneOff className="s" role="img" aria-label="Deafened" />}
    </>
  );

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button inside does the same
    <div
      className={cx('vm-row', (muted || deafened) && 'quiet')}
      onContextMenu={(event) => {
        event.preventDefault();
        if (hasMenu) openMenu(event.clientX, event.clientY);
      }}
    >
      {hasMenu ? (
        <button
          type="button"
          className="vm-who"
          onClick={({ clientX, clientY }) => openMenu(clientX, clientY)}
        >
          {content}
        </button>
      ) : (
        <span className="vm-who">{content}</span>
      )}
      {sharesScreen && !isMe && (
        <button
          type="button"
          className="tag live"
          title={`Watch ${name}’s screen`}
          onClick={() => {
            useVoiceStore.getState().requestWatch(channelId, userId);
            onWatch(channelId);
          }}
        >
          LIVE
        </button>
      )}
    </div>
  );
}

/** One's own flags count only in the channel one is in; others' are known by their connection. */
function useFlag(userId: string, channelId: string, isMe: boolean, flag: 'muted' | 'deafened'): boolean {
  return useVoiceStore((state) =>
    isMe
      ? state.channelId === channelId && state[flag]
      : Object.values(state.peers).some((peer) => peer.userId === userId && peer[flag]),
  );
}
