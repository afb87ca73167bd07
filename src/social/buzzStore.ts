import { create } from 'zustand';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { notifyDesktop } from '@/core/notifications/notify';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import type { Buzz } from '@/core/wire/social';
import styles from './buzz.module.css';

export const BUZZ_SHOWN_MS = 5000;
/** A second one sooner than that is refused, whatever the first was sent by. */
const COOLING_MS = 3000;
const SHAKE_MS = 650;
const SHAKEN = styles.shaken as string;

interface BuzzState {
  /** The buzz on show. */
  incoming: Buzz | null;
  /** The conversations in which one has just buzzed. */
  cooling: readonly string[];
  send(conversationId: string): void;
  buzzBack(): void;
  dismiss(): void;
}

let dismissTimer: ReturnType<typeof setTimeout> | undefined;
let shakeTimer: ReturnType<typeof setTimeout> | undefined;

/** Nudges between two people: the other one's window shakes. */
export const useBuzzStore = create<BuzzState>()((set, get) => {
  function receive(buzz: Buzz): void {
    // One's own buzz comes back to one's other devices.
    if (buzz.from.id === useAuthStore.getState().user?.id) return;
    if (!useSettingsStore.getState().buzzNotifications) return;
    uiSounds.buzz();
    shake();
    notifyDesktop({
      title: `${buzz.from.displayName} buzzed you!`,
      body: "🔔 They're waiting for you",
      target: { type: 'dm', conversationId: buzz.conversationId },
    });
    clearTimeout(dismissTimer);
    dismissTimer = setTimeout(get().dismiss, BUZZ_SHOWN_MS);
    set({ incoming: buzz });
  }

  addLiveFeature({ attach: (hub) => hub.on('DirectBuzzReceived', receive) });

  return {
    incoming: null,
    cooling: [],
    send(conversationId) {
      set(({ cooling }) => ({ cooling: [...cooling, conversationId] }));
      setTimeout(() => set(({ cooling }) => ({ cooling: cooling.slice(1) })), COOLING_MS);
      getHubConnection()
        .invoke('BuzzDirect', conversationId)
        .catch((error) => console.debug('[buzz] Not sent', error));
    },
    buzzBack() {
      const { incoming, send, dismiss } = get();
      if (incoming) send(incoming.conversationId);
      dismiss();
    },
    dismiss() {
      clearTimeout(dismissTimer);
      set({ incoming: null });
    },
  };
});

const appRoot = () => document.querySelector<HTMLElement>('.app-root');

function shake(): void {
  const root = appRoot();
  if (!root) return;
  clearTimeout(shakeTimer);
  root.classList.remove(SHAKEN);
  // Measuring makes the browser notice the removal, so that a running shake starts again.
  void root.offsetWidth;
  root.classList.add(SHAKEN);
  shakeTimer = setTimeout(() => root.classList.remove(SHAKEN), SHAKE_MS);
}

useSettingsStore.subscribe((settings, before) => {
  if (settings.buzzNotifications || !before.buzzNotifications) return;
  useBuzzStore.getState().dismiss();
  appRoot()?.classList.remove(SHAKEN);
});
