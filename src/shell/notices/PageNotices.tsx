/*
 * Draws a card for each notice in the page notice store and takes it away after 15 seconds of a
 * focused window, unless it is marked to stay. Each Notice runs its own countdown and calls
 * dismiss on the store, which then renders the list without it.
 */
import { Bell } from 'lucide-react';
import { useEffect, useState } from 'react';
import { showKeptNotices } from '@/core/notifications/keptNotices';
import { type PageNotice, usePageNotices } from '@/core/notifications/pageNotices';
import { isWindowFocused, onWindowFocusChange } from '@/core/notifications/windowFocus';
import { useObjectUrl } from '@/core/ui/hooks/useObjectUrl';
import { NoticeCard } from '@/core/ui/NoticeCard';
import { requestOpenTarget } from '@/core/ui/openTarget';

/** Long enough to read, counted while somebody can. */
const SHOWN_SECONDS = 15;

/** The news that would otherwise be heard and never read. */
export function PageNotices() {
  const notices = usePageNotices((state) => state.notices);
  useEffect(showKeptNotices, []);
  return notices.map((notice) => <Notice key={notice.id} notice={notice} />);
}

function Notice({ notice }: { notice: PageNotice }) {
  const { title, body, target, stays, files } = notice;
  const { dismiss } = usePageNotices.getState();
  // Passed as a function, so React calls it once for the first value; the effect below follows the
  // changes.
  const [isSeen, setSeen] = useState(isWindowFocused);
  useEffect(() => onWindowFocusChange(setSeen), []);
  useEffect(() => {
    if (!isSeen || stays) return;
    // Lives in the effect, so losing focus starts the count anew: 10 seconds seen, a look
    // elsewhere, then the full 15 again. An open question merely pauses it, because --left is then
    // not reached.
    let left = SHOWN_SECONDS;
    const timer = setInterval(() => {
      // Small windows hide it while a question is open.
      if (!document.querySelector('[role="alertdialog"]') && --left === 0) dismiss(notice);
    }, 1000);
    return () => clearInterval(timer);
  }, [isSeen, stays, notice, dismiss]);
  return (
    <NoticeCard
      icon={<Bell aria-hidden />}
      title={title}
      text={body}
      isWhole={stays}
      open={target && { label: 'Show', go: () => requestOpenTarget(target) }}
      dismissLabel="Dismiss notice"
      onDismiss={() => dismiss(notice)}
    >
      {files && (
        <div className="wrap">
          {files.map((file) => (
            <Download key={files.indexOf(file)} file={file} />
          ))}
        </div>
      )}
    </NoticeCard>
  );
}

/**
 * A component of its own, so that each file has its own useObjectUrl call; hooks cannot run in a
 * loop of changing length.
 */
function Download({ file }: { file: File }) {
  return (
    <a className="btn sm sudden" title={file.name} href={useObjectUrl(file)} download={file.name}>
      Download
    </a>
  );
}
