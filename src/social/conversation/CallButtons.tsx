import { Phone, Video } from 'lucide-react';
import { type MouseEvent, useEffect, useRef } from 'react';
import { IconButton } from '@/core/ui/IconButton';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';

const SAME_PRESS_MS = 1000;

/** Ring the other person of a conversation. One call at a time is enough. */
export function CallButtons({ conversationId, person }: { conversationId: string; person: PersonSummary }) {
  const isBusy = useCallStore((state) => state.status !== 'idle');
  const hungUpAt = useRef(Number.NEGATIVE_INFINITY);
  useEffect(() => {
    if (!isBusy) return;
    return () => {
      hungUpAt.current = performance.now();
    };
  }, [isBusy]);

  const call =
    (video: boolean) =>
    ({ detail }: MouseEvent) => {
      // After a call, the focus is back here: Enter that is pressed twice or held down was meant to hang up.
      const now = performance.now();
      const isByKey = detail === 0;
      if (isByKey && now - hungUpAt.current < SAME_PRESS_MS) hungUpAt.current = now;
      else void useCallStore.getState().startCall(conversationId, person, video);
    };
  return (
    <>
      <IconButton label="Start voice call" icon={<Phone />} disabled={isBusy} onClick={call(false)} />
      <IconButton label="Start video call" icon={<Video />} disabled={isBusy} onClick={call(true)} />
    </>
  );
}
