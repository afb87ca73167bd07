/*
 * Shows the invitation that the invite store holds as incoming, and nothing while there is none.
 * Both buttons call that store's actions, and the toast goes once the store no longer holds the
 * invitation.
 */
import { Volume2 } from 'lucide-react';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { keepFocus } from '@/core/ui/keepFocus';
import { settleGone } from '@/core/ui/settleMoved';
import { useVoiceInviteStore } from '../voiceInviteStore';
import styles from './VoiceInviteToast.module.css';

/** An invitation into a voice channel. It waits for an answer. */
export function VoiceInviteToast() {
  const invite = useVoiceInviteStore((state) => state.incoming);
  if (!invite) return null;
  const { from, channelName } = invite;
  // The actions are read without subscribing; only a change of the invitation draws the toast
  // again.
  const { dismiss, accept } = useVoiceInviteStore.getState();
  // The footer is keyed by channel, so an invitation into another one mounts new buttons and hands
  // them to `settleGone`.
  return (
    <section
      className={cx('float', styles.toast)}
      role="status"
      aria-label="Voice invite"
      onMouseDown={keepFocus}
    >
      <Avatar name={from.displayName} url={from.avatarUrl} color={from.accentColor} size={42} />
      <div className="grow">
        <p>
          <b>{from.displayName}</b> invited you to <b>{channelName}</b>
        </p>
        <small>
          <Volume2 className="s" aria-hidden /> Voice invite
        </small>
        <footer key={invite.channelId} ref={settleGone} className="sudden">
          <Button variant="quiet" size="s" onClick={dismiss}>
            Dismiss
          </Button>
          <Button variant="primary" size="s" onClick={accept}>
            Join
          </Button>
        </footer>
      </div>
    </section>
  );
}
