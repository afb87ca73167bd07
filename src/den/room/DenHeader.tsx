/*
 * Lays out the Den's buttons beside the invite menu and hands each press to a callback from the
 * parent. What shows depends on the role: owners see their counts, the dashboard and the decorate
 * button, guests a like button. While the room is being decorated the invite menu alone remains.
 * Nothing about likes is kept here, so the heart and its number change when new `stats` come in.
 */
import { LayoutDashboard, Music, Pencil } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { useAction } from '@/core/ui/hooks/useAction';
import { IconButton } from '@/core/ui/IconButton';
import type { DenStats } from '@/core/wire/rooms';
import { Equaliser } from '@/voice/controls/Equaliser';
import styles from './DenHeader.module.css';
import type { DenPanel } from './DenPanels';
import { InviteMenu, type InviteMenuProps } from './InviteMenu';

interface DenHeaderProps extends InviteMenuProps {
  isPlaying: boolean;
  isDecorating: boolean;
  /**
   * While undefined, neither the owner's counts nor the like button is shown.
   */
  stats?: DenStats;
  /** Likes the Den, or no longer; done once `stats` tell. */
  onLike: () => Promise<void>;
  onOpen: (panel: DenPanel) => void;
  onDecorate: () => void;
}

/** What the Den adds to the controls over its room. */
export function DenHeader(props: DenHeaderProps) {
  // What is not named here goes on to `InviteMenu`, so a new prop of the header itself must be
  // named too. `isOwner` is taken out for use below and therefore has to be handed on by itself.
  const { isOwner, isPlaying, isDecorating, stats, onLike, onOpen, onDecorate, ...invite } = props;
  const inviteMenu = <InviteMenu {...invite} isOwner={isOwner} />;
  // The menu sits at another place in the tree than below, so React mounts it anew when decorating
  // starts or ends, and state inside it is lost.
  if (isDecorating) return inviteMenu;
  return (
    <>
      <Button
        variant="quiet"
        size="s"
        aria-label="Music"
        title={isPlaying ? 'Music is playing' : 'Music'}
        onClick={() => onOpen('music')}
      >
        {isPlaying ? <Equaliser paused={false} /> : <Music aria-hidden />}
        <span className={styles.word}>Music</span>
      </Button>
      {stats && (isOwner ? <OwnStats {...stats} /> : <LikeButton {...stats} onLike={onLike} />)}
      <IconButton icon={<span aria-hidden>💌</span>} label="Guestbook" onClick={() => onOpen('guestbook')} />
      {isOwner && (
        <IconButton icon={<LayoutDashboard />} label="Dashboard" onClick={() => onOpen('dashboard')} />
      )}
      {inviteMenu}
      {isOwner && (
        <Button size="s" aria-label="Decorate" onClick={onDecorate} className={styles.decorate}>
          <Pencil aria-hidden />
          <span className={styles.word}>Decorate</span>
        </Button>
      )}
    </>
  );
}

const OwnStats = ({ likes, visits }: DenStats) => (
  <span className={styles.stats} title="Likes and visits">
    ❤️ {likes} · 👣 {visits}
  </span>
);

/**
 * `aria-disabled` only tells of the wait; unlike `disabled` it keeps the focus on the button and
 * lets clicks through. It is `run` that has to drop a press while busy.
 */
function LikeButton({ likes, liked, onLike }: DenStats & Pick<DenHeaderProps, 'onLike'>) {
  // Pressed again before the answer, it would take the like back.
  const { busy, run } = useAction();
  return (
    <Button
      variant="quiet"
      size="s"
      aria-label="Like this room"
      aria-pressed={liked}
      title={liked ? 'Unlike this room' : 'Like this room'}
      aria-disabled={busy}
      onClick={() => void run(onLike, '')}
    >
      {liked ? '❤️' : '🤍'} {likes}
    </Button>
  );
}
