/** Nudges: the other person's window shakes, and the conversation keeps a line of it. */
import { BUZZ_TYPE } from '@/core/wire/messages';
import type { Area } from '../area';
import { text } from '../checks';
import { person } from '../views';

const BUZZ = { url: 'buzz', name: 'Buzz', type: BUZZ_TYPE, size: 0 };

export function buzzRoutes({ method, chat, hub }: Area): void {
  method('BuzzDirect', ({ user }, id) => {
    const place = chat.place(user, true, text(id, 'Conversation', { max: 100 }));
    chat.post(place, user, { content: '', attachment: BUZZ });
    const others = chat.audience(place).filter(({ userId }) => userId !== user.id);
    hub.send(others, 'DirectBuzzReceived', { from: person(user), conversationId: place.id });
  });
}
