/*
 * Draws one row of a channel list: a main button with glyph, name, voice count and unread badge,
 * and optional buttons beside it for muting and inviting. A context menu event anywhere on the row
 * and a long press on the main button both end in onContextMenu. What is shown comes from the
 * props; the row keeps no channel state itself.
 */
import { Activity, Bell, BellOff, UserPlus } from 'lucide-react';
import type { ReactNode } from 'react';
import { uiSounds } from '@/core/sounds/uiSounds';
import { Badge } from '@/core/ui/Badge';
import { cx } from '@/core/ui/cx';
import { useLongPress } from '@/core/ui/hooks/useLongPress';
import { IconButton } from '@/core/ui/IconButton';
import styles from './ChannelButton.module.css';

interface ChannelButtonProps {
  glyph: ReactNode;
  name: string;
  active: boolean;
  /**
   * Left out, it counts as 0.
   */
  unread?: number;
  muted?: boolean;
  /** How many people are in voice here. */
  live?: number;
  onClick: () => void;
  /**
   * Without it there is no mute button, though muted still hides the badge.
   */
  onToggleMute?: () => void;
  onInvite?: () => void;
  /** Asks for the channel's menu at a point of the window. */
  onContextMenu: (x: number, y: number) => void;
}

export function ChannelButton(props: ChannelButtonProps) {
  const { glyph, name, active, unread = 0, muted = false, live = 0 } = props;
  const { onClick, onToggleMute, onInvite, onContextMenu } = props;
  // The same callback serves touch, and fired lets the click handler know that a press has already
  // been used for the menu.
  const { handlers, fired } = useLongPress(onContextMenu);
  // A muted channel with 5 unread messages shows neither the badge nor the unread style.
  const isUnread = unread > 0 && !muted;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the buttons inside pass on the keyboard's menu key
    <div
      className={cx(styles.entry, muted && onToggleMute && styles.keepsAction)}
      onContextMenu={(event) => {
        // Keeps the browser's own menu from opening as well.
        event.preventDefault();
        onContextMenu(event.clientX, event.clientY);
      }}
    >
      <button
        type="button"
        {...handlers}
        className={cx('ch', active && 'active', isUnread && 'unread', muted && 'muted')}
        aria-current={active ? 'page' : undefined}
        onClick={() => {
          // Lifting the finger after a long press can still produce a click, which would open the
          // channel under its menu.
          if (fired()) return;
          // Only the sound is left out for the active channel; onClick runs all the same, so the
          // caller decides what a second click does.
          if (!active) uiSounds.click();
          onClick();
        }}
      >
        {glyph}
        <span className="grow cut">{name}</span>
        {live > 0 && (
          <span className="live-n" title={`${live} in voice`}>
            <Activity className="s" aria-hidden />
            {live}
          </span>
        )}
        {isUnread && <Badge count={unread} />}
      </button>
      {onToggleMute && (
        <IconButton
          size="s"
          label={muted ? 'Unmute channel' : 'Mute channel'}
          icon={muted ? <BellOff className="s" /> : <Bell className="s" />}
          onClick={onToggleMute}
        />
      )}
      {onInvite && (
        <IconButton size="s" label="Invite to voice" icon={<UserPlus className="s" />} onClick={onInvite} />
      )}
    </div>
  );
}
