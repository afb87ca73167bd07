import { create } from 'zustand';
import { useAuthStore } from '@/core/auth/authStore';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { tabValues } from '@/core/state/storedValues';
import type { ChatMessage } from '@/core/wire/messages';

const KEY = 'velmora:dueReminders';

interface DueRemindersState {
  /** Messages that the person wanted to be reminded of, until they are opened or dismissed. */
  due: readonly ChatMessage[];
  dismiss: (messageId: number) => void;
}

const userId = () => useAuthStore.getState().user?.id;

/** The server forgets a reminder once it has told of it, while the page may load anew at any time. */
function readKept(): readonly ChatMessage[] {
  try {
    const kept = JSON.parse(tabValues.read(KEY) ?? '{}') as { userId?: string; due?: ChatMessage[] };
    return (kept.userId === userId() && kept.due) || [];
  } catch {
    return [];
  }
}

export const useDueReminders = create<DueRemindersState>()((set) => ({
  due: readKept(),
  dismiss: (messageId) => set(({ due }) => ({ due: due.filter(({ id }) => id !== messageId) })),
}));

useDueReminders.subscribe(({ due }) => {
  tabValues.write(KEY, due.length > 0 ? JSON.stringify({ userId: userId(), due }) : null);
});

addLiveFeature({
  attach(hub) {
    hub.on('ReminderDue', ({ message }) =>
      useDueReminders.setState(({ due }) => ({
        due: [...due.filter(({ id }) => id !== message.id), message],
      })),
    );
  },
});
