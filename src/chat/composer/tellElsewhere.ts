import { useEffect } from 'react';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { LOOKING } from '@/core/messages/UnsureDelivery';
import { getForceDesktopNotifications, isDmViewEmbedded } from '@/core/notifications/coverFlags';
import { showOnPage } from '@/core/notifications/pageNotices';
import { directHistory } from '@/core/social/directDelivery';
import { keepTexts, keptText } from '@/core/state/keptTexts';
import { isPageCovered } from '@/core/ui/hooks/useCoversPage';
import type { ScheduleTarget } from '@/core/wire/messages';
import type { NavigationTarget } from '@/core/wire/navigation';
import { channelHistory } from '../channelDelivery';
import { type Draft, draftFor, drafts } from './draft';

/** Those whose field is on screen. One may be there twice, as beside a call. */
const shown: Draft[] = [];
/** Where to look for what each of those once shown gives back. */
const followed = new Map<Draft, { place: ScheduleTarget; title: string }>();

export const placeTarget = (place: ScheduleTarget): NavigationTarget => ({
  type: 'conversationId' in place ? 'dm' : 'channel',
  ...place,
});

/** Whether something lies over the conversation that is open. */
export function isBehind(place: ScheduleTarget): boolean {
  // Behind a call, a 3D room or the settings, nobody reads it.
  const isBehindTalk = getForceDesktopNotifications() && !('conversationId' in place && isDmViewEmbedded());
  // From a phone's drawer one may go on to another place without seeing the field again.
  const isUnderDrawer = document.querySelector('[data-under-drawer]') !== null;
  return isBehindTalk || isPageCovered() || isUnderDrawer;
}

/** Says on the page what failed in a conversation that the person has left, believing it done. */
export function tellElsewhere(draft: Draft, place: ScheduleTarget, title: string, body: string): void {
  if (shown.includes(draft) && !isBehind(place)) return;
  showOnPage({ title, body, target: placeTarget(place) });
}

function follow(draft: Draft, place: ScheduleTarget, title: string): void {
  if (followed.has(draft)) return;
  followed.set(draft, { place, title });
  draft.subscribe(({ error, unsentVoice }, before) => {
    const isRefused = error && error !== before.error && error !== LOOKING;
    const isNew = unsentVoice && unsentVoice !== before.unsentVoice;
    const isUnsent = isNew && !unsentVoice.isUntried && !unsentVoice.isUnsure;
    const reason = isRefused ? error : isUnsent && unsentVoice.reason;
    if (reason) tellElsewhere(draft, place, title, reason);
  });
}

const UNSETTLED = 'unsettled places';
keepTexts(() => {
  const unsettled = [...drafts].filter(([, draft]) => followed.has(draft) && draft.isUnsettled());
  const places = unsettled.map(([key, draft]) => ({ key, ...followed.get(draft) }));
  return [[UNSETTLED, places.length > 0 ? JSON.stringify(places) : '']];
});
// What an earlier page was sending may be lost, and whoever believes it sent has no reason to look there.
addLiveFeature({
  attach() {
    for (const { key, place, title } of JSON.parse(keptText(UNSETTLED) || '[]')) {
      const isDirect = 'conversationId' in place;
      const history = isDirect ? directHistory(place.conversationId) : channelHistory(place.channelId);
      follow(draftFor(key, isDirect, history), place, title);
    }
  },
});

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
    follow(draft, place, title);
    return () => void shown.splice(shown.indexOf(draft), 1);
  }, [draft]);
}
