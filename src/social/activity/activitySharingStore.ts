import { create } from 'zustand';
import { getHubConnection, HubLinkState } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { ActivitySharing } from '@/core/wire/activity';

interface ActivitySharingState {
  /** Who may see the person's activity, as the server last said. */
  sharing: ActivitySharing;
  /** The server has said it at least once. */
  ready: boolean;
  busy: boolean;
  error: string | null;

  load(): Promise<void>;
  save(change: (sharing: ActivitySharing) => ActivitySharing): Promise<void>;
  /** Says what went wrong with detecting or telling, until the server next answers. */
  report(error: string): void;
  /** That trouble is over. */
  settle(error: string): void;
}

export const useActivitySharingStore = create<ActivitySharingState>()((set, get) => {
  /** Grows with every record, so that an answer that was overtaken by a newer one is dropped. */
  let recordsSeen = 0;

  const accept = (sharing: ActivitySharing) => {
    recordsSeen += 1;
    set({ sharing, ready: true, error: null });
    const settings = useSettingsStore.getState();
    if (settings.shareActivity !== sharing.enabled) settings.update({ shareActivity: sharing.enabled });
  };

  const ask = async (question: () => Promise<ActivitySharing>, failure: string) => {
    const seenBefore = recordsSeen;
    try {
      const sharing = await question();
      if (recordsSeen === seenBefore) accept(sharing);
    } catch (error) {
      console.warn('[activity] The sharing choice could not be loaded or saved', error);
      if (recordsSeen === seenBefore) set({ error: failure });
    }
  };

  addLiveFeature({ attach: (hub) => hub.on('ActivitySharingChanged', accept) });

  return {
    sharing: { enabled: true, friends: true, serverIds: [] },
    ready: false,
    busy: false,
    error: null,

    report: (error) => set({ error }),
    settle: (error) => set((state) => (state.error === error ? { error: null } : state)),

    async load() {
      // The next connection asks again.
      if (getHubConnection().state !== HubLinkState.Connected) return;
      await ask(
        () => getHubConnection().invoke('GetActivitySharing'),
        'Could not load activity sharing. Retry to check your saved audience.',
      );
    },

    async save(change) {
      if (get().busy) return;
      set({ busy: true, error: null });
      await ask(async () => {
        const hub = getHubConnection();
        // All of it is sent, also what another device has just chosen.
        return hub.invoke('SetActivitySharing', change(await hub.invoke('GetActivitySharing')));
      }, 'Could not confirm activity sharing was saved. Retry to check your saved audience.');
      set({ busy: false });
    },
  };
});
