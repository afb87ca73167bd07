/*
 * Turns the buzz held in the buzz store into a toast that can buzz back. The store owns the buzz,
 * the actions and the list that disables the button, so nothing is kept here.
 */
import { useSettingsStore } from '@/core/settings/settingsStore';
import { Button } from '@/core/ui/Button';
import { BUZZ_SHOWN_MS, useBuzzStore } from './buzzStore';
import { ActivityToast } from './toasts/ActivityToast';

/** Tells who has just buzzed. */
export function BuzzToast() {
  const { incoming, cooling, buzzBack, dismiss } = useBuzzStore();
  const wanted = useSettingsStore((state) => state.buzzNotifications);
  // Switching the setting off hides the toast but leaves the buzz in the store.
  if (!incoming || !wanted) return null;
  return (
    <ActivityToast
      key={incoming.conversationId}
      person={incoming.from}
      kind="buzz"
      title={
        <>
          <b>{incoming.from.displayName}</b> buzzed you!
        </>
      }
      subtitle="They're waiting for you"
      durationMs={BUZZ_SHOWN_MS}
      onDismiss={dismiss}
    >
      <Button size="s" disabled={cooling.includes(incoming.conversationId)} onClick={buzzBack}>
        🔔 Buzz back
      </Button>
    </ActivityToast>
  );
}
