import { useEffect } from 'react';
import { LOOKING } from '@/core/messages/UnsureDelivery';
import { getForceDesktopNotifications, isDmViewEmbedded } from '@/core/notifications/coverFlags';
import { showOnPage } from '@/core/notifications/pageNotices';
import { isPageCovered } from '@/core/ui/hooks/useCoversPage';
import type { ScheduleTarget } from '@/core/wire/messages';
import type { NavigationTarget } from '@/core/wire/navigation';
import type { Draft } from './draft';

/** Those whose field is on screen. One may be there twice, as beside a call. */
const shown: Draft[] = [];
const followed = new WeakSet<Draft>();

export const placeTarget = (place: ScheduleTarget): NavigationTarget => ({
  type: 'conversationId' in place ? 'dm' : 'channel',
  ...place,
});

/** Says on the page what failed in a conversation that the person has left, believing it done. */
export function tellElsewhere(draft: Draft, place: ScheduleTarget, title: string, body: string): void {
  // Behind a call, a 3D room or the settings, nobody reads it.
  const isBehindTalk = getForceDesktopNotifications() && !('conversationId' in place && isDmViewEmbedded());
  // From a phone's drawer one may go on to another place without seeing the field again.
  const isUnderDrawer = document.querySelector('[data-under-drawer]') !== null;
  const isCovered = isBehindTalk || isPageCovered() || isUnderDrawer;
  if (shown.includes(draft) && !isCovered) return;
  showOnPage({ title, body, target: placeTarget(place) });
}

/**
 * For each view with a field: what is refused returns to that, where nobody may see it.
 *
 * @param title says where to look for the words, if that is not the place itself
 */
export function useToldElsewhere(
  draft: Draft,
  place: ScheduleTarget,
  title = 'Your message was not sent',
): void {
  useEffect(() => {
    shown.push(draft);
    if (!followed.has(draft)) {
      followed.add(draft);
      draft.subscribe(({ error, unsentVoice }, before) => {
        const isRefused = error && error !== before.error && error !== LOOKING;
        const isNew = unsentVoice && unsentVoice !== before.unsentVoice;
        const isUnsent = isNew && !unsentVoice.isUntried && !unsentVoice.isUnsure;
        const reason = isRefused ? error : isUnsent && unsentVoice.reason;
        if (reason) tellElsewhere(draft, place, title, reason);
      });
    }
    return () => void shown.splice(shown.indexOf(draft), 1);
  }, [draft]);
}
