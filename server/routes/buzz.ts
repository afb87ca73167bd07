/** Nudges: the other person's window shakes, and the conversation keeps a line of it. */
import { BUZZ_TYPE } from '@/core/wire/messages';
import type { Area } from '../area';
import { Pauses } from '../pauses';
import { badRequest } from '../refusal';
import { person } from '../views';

const BUZZ = { url: 'buzz', name: 'Buzz', type: BUZZ_TYPE, size: 0 };
const BUZZING = { atOnce: 1, everyMs: 3000 };

export function buzzRoutes({ method, chat, hub }: Area): void {
  const pauses = new Pauses();

  method('BuzzDirect', ({ user }, id) => {
    const place = chat.place(user, true, id);
    // Counted per person and conversation, so a buzz in one doesn't hold up another. Anything
    // above zero means that the pause isn't over.
    if (pauses.take(`${user.id} ${place.id}`, BUZZING) > 0) {
      throw badRequest('Give them a moment before you buzz again.');
    }
    chat.post(place, user, { content: '', attachment: BUZZ });
    // The sender is left out by user id, so none of their own devices shake. The others are told
    // only after the line is posted.
    const others = chat.audience(place).filter(({ userId }) => userId !== user.id);
    hub.send(others, 'DirectBuzzReceived', { from: person(user), conversationId: place.id });
  });
}
