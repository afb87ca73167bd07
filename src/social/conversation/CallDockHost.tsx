import { useRoomStore } from '@/core/rooms/roomStore';
import { cx } from '@/core/ui/cx';
import { useDenVisitStore } from '@/den/denVisitStore';
import { useCallStore } from '@/voice/callStore';
import styles from './CallDockHost.module.css';

/** Where the conversation's running call shows itself. */
export function CallDockHost({ conversationId }: { conversationId: string }) {
  const isHere = useCallStore((call) => call.status === 'active' && call.conversationId === conversationId);
  const isShown = useCallStore(({ docked, minimized }) => docked && !minimized);
  // There the call has its small window: nobody may talk on without seeing it.
  const isVisiting = useDenVisitStore(({ open }) => !!open);
  const isBehindRoom = useRoomStore(({ room, tabletOpen }) => (!!room || isVisiting) && !tabletOpen);
  if (!isHere || isBehindRoom) return null;
  return (
    <div
      ref={useCallStore.getState().setDockSlot}
      className={cx(styles.host, !isShown && `hidden ${styles.hidden}`)}
    />
  );
}
