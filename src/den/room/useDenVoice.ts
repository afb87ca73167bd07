import { type RefObject, useEffect, useState } from 'react';
import { failureText } from '@/core/api/failureText';
import type { VisitSession } from '@/rooms/session/visitSession';
import { useCallStore } from '@/voice/callStore';
import { callFillsWindow } from '@/voice/controls/callFillsWindow';
import { isInCallElsewhere } from '@/voice/talksElsewhere';
import { useVoiceStore } from '@/voice/voiceStore';
import { useDenVisitStore } from '../denVisitStore';

/** Talks in the Den's own voice channel for as long as the visit lasts. */
export function useDenVoice(
  ownerId: string,
  title: string,
  session: RefObject<Pick<VisitSession, 'hasEnded'> | null>,
) {
  const [isReady, setReady] = useState(false);
  const [error, setError] = useState('');

  useEffect(() => {
    let isOver = false;
    const leave = () => {
      const { channelId, muted, deafened, leave: hangUp } = useVoiceStore.getState();
      if (channelId !== ownerId) return;
      void hangUp();
      // Whoever is muted stays so on the way to another Den, and when their host sends them away.
      if (useDenVisitStore.getState().open || session.current?.hasEnded)
        useVoiceStore.setState({ muted, deafened });
    };
    // Not before the visit that this one follows has left its own channel.
    const timer = setTimeout(async () => {
      // Let in behind a call or another tab that hides the door, or during a call on another device, nobody knows that
      // the Den would hear what is said there.
      const call = useCallStore.getState();
      if (document.hidden || callFillsWindow(call) || isInCallElsewhere(call))
        useVoiceStore.setState({ muted: true });
      try {
        await useVoiceStore.getState().join(ownerId, title, null, 'Den');
        if (!isOver) setReady(true);
        // Whoever has come back while the browser still asked for the microphone talks in the new visit.
        else if (useDenVisitStore.getState().open?.id !== ownerId) leave();
      } catch (failure) {
        if (!isOver) setError(failureText(failure, 'Could not connect voice.'));
      }
    });
    return () => {
      isOver = true;
      clearTimeout(timer);
      leave();
    };
  }, [ownerId, title, session]);

  return { isReady, error };
}
