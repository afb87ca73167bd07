/*
 * Draws the button that leads to friends and direct messages. Its badge adds unread messages and
 * incoming friend requests, while the label for screen readers names the two apart.
 */
import { MessageSquare } from 'lucide-react';
import { useSocialStore } from '@/core/social/socialStore';
import { Badge } from '@/core/ui/Badge';
import { cx } from '@/core/ui/cx';
import { requestsText, useIncomingRequests } from '@/social/incomingRequests';
import { goHome } from '../navigation';
import { useDmUnread } from '../unread';
import { useWorkspaceStore } from '../workspaceStore';
import styles from './rail.module.css';

const TITLE = 'Friends & Direct Messages';

export function HomeButton() {
  const messages = useDmUnread();
  const requests = useIncomingRequests();
  const inConversation = useSocialStore((state) => !!state.activeConvoId);
  // An open conversation wins over the section: with homeSection at 'games' and a conversation
  // open, this button is still the current one.
  const isCurrent = useWorkspaceStore(
    ({ homeShown, homeSection }) =>
      homeShown && (inConversation || (homeSection !== 'games' && homeSection !== 'watch')),
  );
  // One message gives ", 1 unread message", three give ", 3 unread messages", and none gives
  // false, which the label replaces with nothing.
  const unread = messages > 0 && `, ${messages} unread ${messages === 1 ? 'message' : 'messages'}`;
  return (
    <button
      type="button"
      className={cx('ib', isCurrent && styles.current)}
      title={TITLE}
      aria-label={TITLE + (unread || '') + requestsText(requests)}
      aria-current={isCurrent ? 'page' : undefined}
      onClick={goHome}
    >
      <MessageSquare />
      <Badge count={messages + requests} />
    </button>
  );
}
