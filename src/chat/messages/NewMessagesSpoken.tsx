import { useEffect, useRef, useState } from 'react';
import { plainWords } from '@/core/messages/marks';
import { newestId, positionOf } from '@/core/messages/messageLists';
import type { MessageRecord } from '@/core/wire/messages';

/** A lively conversation is summed up rather than read out behind itself. */
const SPEAK_EVERY_MS = 3000;
const MAX_LENGTH = 300;

/** Tells a screen reader what others write while the conversation is open. */
export function NewMessagesSpoken({ messages, selfId }: { messages: MessageRecord[]; selfId: string }) {
  const [spoken, setSpoken] = useState('');
  const latest = useRef(messages);
  latest.current = messages;
  const lastSpoken = useRef<number>(undefined);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const newest = newestId(messages);

  useEffect(() => {
    // What was there from the start is read by moving through the list.
    lastSpoken.current ||= newest;
    if (newest <= lastSpoken.current || timer.current) return;
    const speak = () => {
      const arrived = latest.current
        .slice(positionOf(latest.current, (lastSpoken.current ?? 0) + 1))
        .filter(({ authorId }) => authorId !== selfId);
      lastSpoken.current = newestId(latest.current);
      const [only] = arrived;
      if (!only) return false;
      const words = plainWords(only.content) || only.attachmentName || only.poll?.question || '';
      setSpoken(
        arrived.length === 1
          ? `${only.authorDisplayName}: ${words.slice(0, MAX_LENGTH)}`
          : `${arrived.length} new messages`,
      );
      return true;
    };
    const speakThenRest = () => {
      timer.current = speak() ? setTimeout(speakThenRest, SPEAK_EVERY_MS) : undefined;
    };
    speakThenRest();
  }, [newest, selfId]);
  useEffect(() => () => clearTimeout(timer.current), []);

  return (
    <p className="sr" aria-live="polite">
      {spoken}
    </p>
  );
}
