import { Phone, Video } from 'lucide-react';
import { IconButton } from '@/core/ui/IconButton';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';

/** Ring the other person of a conversation. One call at a time is enough. */
export function CallButtons({ conversationId, person }: { conversationId: string; person: PersonSummary }) {
  const isBusy = useCallStore((state) => state.status !== 'idle');
  const call = (video: boolean) => () =>
    void useCallStore.getState().startCall(conversationId, person, video);
  return (
    <>
      <IconButton label="Start voice call" icon={<Phone />} disabled={isBusy} onClick={call(false)} />
      <IconButton label="Start video call" icon={<Video />} disabled={isBusy} onClick={call(true)} />
    </>
  );
}
