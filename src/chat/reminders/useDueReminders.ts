import { create } from 'zustand';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { changeLeft, keepTexts, keptText, storeIfHidden } from '@/core/state/keptTexts';
import { onOtherWindow, tellOtherWindows } from '@/core/state/storedValues';
import type { ChatMessage } from '@/core/wire/messages';

const PLACE = 'due reminders';
const DISMISSED_KEY = 'velmora:reminderDismissed';

interface DueRemindersState {
  /** Messages that the person wanted to be reminded of, until they are opened or dismissed. */
  due: readonly ChatMessage[];
  dismiss: (messageId: number) => void;
}

const without = (due: readonly ChatMessage[], messageId: number) => due.filter(({ id }) => id !== messageId);
const takeOut = (messageId: number) =>
  useDueReminders.setState(({ due }) => ({ due: without(due, messageId) }));

export const useDueReminders = create<DueRemindersState>()(() => ({
  due: JSON.parse(keptText(PLACE) || '[]'),
  dismiss(messageId) {
    takeOut(messageId);
    tellOtherWindows(DISMISSED_KEY, String(messageId));
    changeLeft(PLACE, (left) => JSON.stringify(without(JSON.parse(left), messageId)));
  },
}));
// Left in another window, it would even come back in the next one after that is closed.
onOtherWindow(DISMISSED_KEY, (messageId) => takeOut(Number(messageId)));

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
