/** Nudges: the other person's window shakes, and the conversation keeps a line of it. */
import { BUZZ_TYPE } from '@/core/wire/messages';
import type { Area } from '../area';
import { badRequest } from '../refusal';
import { person } from '../views';

const BUZZ = { url: 'buzz', name: 'Buzz', type: BUZZ_TYPE, size: 0 };
const COOLDOWN_MS = 3000;

export function buzzRoutes({ method, chat, hub }: Area): void {
  /** By sender and conversation. */
  const lastBuzzes = new Map<string, number>();

  method('BuzzDirect', ({ user }, id) => {
    const place = chat.place(user, true, id);
    const now = Date.now();
    for (const [key, at] of lastBuzzes) if (now - at >= COOLDOWN_MS) lastBuzzes.delete(key);
    const key = `${user.id}:${place.id}`;
    if (lastBuzzes.has(key)) throw badRequest('Give them a moment before you buzz again.');
    lastBuzzes.set(key, now);
    chat.post(place, user, { content: '', attachment: BUZZ });
    const others = chat.audience(place).filter(({ userId }) => userId !== user.id);
    hub.send(others, 'DirectBuzzReceived', { from: person(user), conversationId: place.id });
  });
}
