import { keepTexts, keptText } from '@/core/state/keptTexts';
import { KEPT_NOTICES, showOnPage, usePageNotices } from './pageNotices';

let isDone = false;

/** Shows, once, what an earlier page has shown and nobody has dismissed. */
export function showKeptNotices(): void {
  if (isDone) return;
  isDone = true;
  for (const notice of JSON.parse(keptText(KEPT_NOTICES) || '[]')) showOnPage(notice);
}

/**
 * Words that are nowhere else outlive the page. Those of an open form show only as a session that was ended elsewhere
 * takes both away.
 */
keepTexts(() => {
  // A page may go before it has come to that.
  showKeptNotices();
  const lasting = usePageNotices.getState().notices.filter(({ stays, files }) => stays && !files);
  return [[KEPT_NOTICES, lasting.length > 0 ? JSON.stringify(lasting) : '']];
});
