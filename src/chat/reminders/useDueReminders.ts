import { create } from 'zustand';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { keepTexts, keptText, storeIfHidden } from '@/core/state/keptTexts';
import type { ChatMessage } from '@/core/wire/messages';

const PLACE = 'due reminders';

interface DueRemindersState {
  /** Messages that the person wanted to be reminded of, until they are opened or dismissed. */
  due: readonly ChatMessage[];
  dismiss: (messageId: number) => void;
}

export const useDueReminders = create<DueRemindersState>()((set) => ({
  due: JSON.parse(keptText(PLACE) || '[]'),
  dismiss: (messageId) => set(({ due }) => ({ due: due.filter(({ id }) => id !== messageId) })),
}));

// The server forgets a reminder once it has told of it, while the page may load anew or be closed at any time.
const isDue = () => useDueReminders.getState().due.length > 0;
keepTexts(() => [[PLACE, isDue() ? JSON.stringify(useDueReminders.getState().due) : '']], isDue);
useDueReminders.subscribe(storeIfHidden);

addLiveFeature({
  attach(hub) {
    hub.on('ReminderDue', ({ message }) =>
      useDueReminders.setState(({ due }) => ({
        due: [...due.filter(({ id }) => id !== message.id), message],
      })),
    );
  },
});
