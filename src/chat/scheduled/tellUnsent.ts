import { useEffect } from 'react';
import { isBehind, placeTarget } from '@/chat/composer/tellElsewhere';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { showOnPage } from '@/core/notifications/pageNotices';
import type { ScheduledMessage, ScheduleTarget } from '@/core/wire/messages';

/** What has been seen waiting, by id, and where. */
const waiting = new Map<string, { target: ScheduleTarget; content: string }>();
/** The places whose lists are open. */
const shown: string[] = [];

/** For each list: it says itself what could not be posted there, where it can be seen. */
export function useShownScheduled(target: ScheduleTarget, items: readonly ScheduledMessage[]): void {
  const key = JSON.stringify(target);
  useEffect(() => {
    shown.push(key);
    return () => void shown.splice(shown.indexOf(key), 1);
  }, [key]);
  useEffect(() => {
    for (const { id, content } of items) waiting.set(id, { target: JSON.parse(key), content });
  }, [key, items]);
}

// Whoever relies on a message hears that others have taken away its channel, or the right to write there.
addLiveFeature({
  attach: (hub) =>
    hub.on('ScheduledFailed', ({ id, error }) => {
      const { target, content = '' } = waiting.get(id) ?? {};
      if (target && shown.includes(JSON.stringify(target)) && !isBehind(target)) return;
      showOnPage({
        title: 'Your scheduled message was not sent',
        body: [error, content && `“${content}”`].filter(Boolean).join(' '),
        target: target && placeTarget(target),
        // With its channel, the list that keeps the message may be gone.
        stays: true,
      });
    }),
});
