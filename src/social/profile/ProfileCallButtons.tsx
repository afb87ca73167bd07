/*
 * Offers a voice and a video call to a friend, both through the same steps: open the direct
 * conversation, make sure the buttons are still there, start the call, tell the owner. One
 * useAction serves both buttons, so pressing either disables both, and a failure of either shows
 * in the same place below them.
 */
import { Phone, Video } from 'lucide-react';
import { choosePerson } from '@/core/social/leadToConversation';
import { useSocialStore } from '@/core/social/socialStore';
import { Button } from '@/core/ui/Button';
import { useAction } from '@/core/ui/hooks/useAction';
import type { PersonSummary } from '@/core/wire/people';
import { ProfileError } from '@/people/profile/ProfileError';
import { useCallStore } from '@/voice/callStore';
import styles from './ProfileCallButtons.module.css';

interface ProfileCallButtonsProps {
  friend: PersonSummary;
  onCalled: () => void;
}

/** Calls a friend from their profile. One call at a time. */
export function ProfileCallButtons({ friend, onCalled }: ProfileCallButtonsProps) {
  const isFree = useCallStore(({ status }) => status === 'idle');
  const { busy, error, run } = useAction();

  const call = (video: boolean) =>
    run(async (isOpen) => {
      choosePerson(friend.id);
      const conversationId = await useSocialStore.getState().openDm(friend.id);
      // Thrown rather than returned, so that a missing conversation ends in the same error display
      // as a rejected request.
      if (!conversationId) throw new Error('Could not open the conversation.');
      // The buttons may have gone while the conversation was opening, and a friend should not be
      // rung from a closed profile.
      if (!isOpen()) return;
      void useCallStore.getState().startCall(conversationId, friend, video);
      onCalled();
    }, 'Could not start the call.');

  return (
    <div className={styles.calls}>
      <div className="row">
        <Button size="s" title="Start voice call" disabled={!isFree || busy} onClick={() => call(false)}>
          <Phone className="s" aria-hidden />
          Call
        </Button>
        <Button size="s" title="Start video call" disabled={!isFree || busy} onClick={() => call(true)}>
          <Video className="s" aria-hidden />
          Video
        </Button>
      </div>
      <ProfileError text={error} />
    </div>
  );
}
