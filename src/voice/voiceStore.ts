import { create } from 'zustand';
import { failureText } from '@/core/api/failureText';
import type { ChatHubConnection } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { sendPageEvent } from '@/core/pageEvents';
import { confirmVoiceSwitch } from '@/core/rooms/roomStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import { keepSame, withEntry } from '@/core/state/records';
import { tabValues, tellOtherWindows } from '@/core/state/storedValues';
import type { ChannelUserList } from '@/core/wire/voice';
import { useCallStore } from './callStore';
import { loadTalkCode } from './loadTalkCode';
import { createNotice } from './session/notice';
import { talkActions } from './session/talkActions';
import { SILENT_TALK } from './session/talkState';
import type { OwnFlags, VoiceState, VoiceStore } from './voiceState';
import type { VoiceStay } from './voiceStay';

/** Voices may be made louder than they come. */
const MAX_VOLUME = 2;

/** A screen that is shared later is another one, which nobody has asked to see and hear. */
const WATCH_WITHIN_MS = 30_000;

const NOWHERE = {
  ...SILENT_TALK,
  channelId: null,
  channelName: null,
  serverId: null,
  roomTheme: 'None',
  watchers: {},
} satisfies Partial<VoiceState>;

const OWN_FLAGS_KEY = 'velmora.ownFlags';

/** Voice channels: the one the person is in, and who is in every other. */
export const useVoiceStore = create<VoiceStore>()((set, get, store) => {
  /** A new object for each way into a channel: whatever comes late for a former one finds another here. */
  let visit: { stay?: VoiceStay } = {};
  const notice = createNotice((text) => set({ notice: text }));

  /**
   * Everything is off when it returns; the promise is about the server. Whoever stays muted needs the flags here: set
   * afterwards, they would count as muted anew, and later than in a call.
   */
  async function end(flags?: OwnFlags): Promise<void> {
    const { stay } = visit;
    visit = {};
    const told = stay?.end();
    set({ ...NOWHERE, ...flags });
    await told;
  }

  return {
    ...NOWHERE,
    ...(JSON.parse(tabValues.read(OWN_FLAGS_KEY) ?? '{}') as Partial<OwnFlags>),
    ...talkActions(store, () => visit.stay?.talk, MAX_VOLUME),
    notice: null,
    soundUsers: {},
    presence: {},
    screenSharers: {},
    watchRequest: null,

    async join(channelId, channelName = null, serverId = null, roomTheme = 'None', isAgreed) {
      const name = channelName ?? 'another voice channel';
      if (!(await confirmVoiceSwitch(channelId, name, isAgreed))) return;
      const { channelId: formerId } = get();
      if (formerId === channelId) return;
      // Other windows know nothing yet of a channel that was left while the talk's code was loading.
      const isFromAnother = !!visit.stay;
      // Whoever is muted stays so on the way from one channel to the next, and from a call into a channel beside it.
      const { muted, deafened } = formerId ? get() : ownFlags();
      if (formerId) {
        uiSounds.disconnect();
        void end({ muted, deafened });
      }
      set({ channelId, channelName, serverId, roomTheme, muted, deafened, connecting: true });
      // Not once the talk's code has come: a voice message begun meanwhile is not for this channel, and goes on.
      sendPageEvent('velmora:talk-begins', 'voice');
      tellOtherWindows('velmora:talk-begins', 'voice');

      const mine: typeof visit = {};
      visit = mine;
      try {
        const { createVoiceStay } = await loadTalkCode();
        if (visit !== mine) return;
        mine.stay = createVoiceStay(store, channelId, notice);
        await mine.stay.enter(isFromAnother);
      } catch (error) {
        if (visit !== mine) return;
        const { muted, deafened } = get();
        // Whoever tries again is as muted as before.
        void end({ muted, deafened });
        notice(failureText(error, 'Could not join voice.'));
        throw error;
      }
    },

    async leave(flags) {
      if (get().channelId) uiSounds.disconnect();
      await end(flags);
    },

    setRoomTheme: (roomTheme) => set((state) => (state.roomTheme === roomTheme ? state : { roomTheme })),
    watchScreen: (sharerId, watching) => visit.stay?.watchScreen(sharerId, watching),
    requestWatch(channelId, userId) {
      const watchRequest = { channelId, userId };
      set({ watchRequest });
      setTimeout(() => get().watchRequest === watchRequest && get().clearWatchRequest(), WATCH_WITHIN_MS);
    },
    clearWatchRequest: () => set({ watchRequest: null }),
    playSound: (soundId) => visit.stay?.playSound(soundId),
  };
});

/** How the person is in whichever talk, or meant to be in the next one. */
function ownFlags(): OwnFlags {
  const [voice, call] = [useVoiceStore.getState(), useCallStore.getState()];
  return { muted: voice.muted || call.muted, deafened: voice.deafened || call.deafened };
}

// Whoever reloads the page while muted is so in the next talk as well. On a lost line, only the first event may come.
for (const event of ['beforeunload', 'pagehide'])
  window.addEventListener(event, () => tabValues.write(OWN_FLAGS_KEY, JSON.stringify(ownFlags())));

addLiveFeature({ attach: attachPresenceEvents });

function attachPresenceEvents(hub: ChatHubConnection): void {
  const { setState: set } = useVoiceStore;
  const byChannel = (lists: ChannelUserList[]) =>
    Object.fromEntries(lists.map(({ channelId, userIds }) => [channelId, userIds]));

  hub.on('VoicePresenceState', (channels) =>
    set(({ presence }) => ({ presence: keepSame(presence, byChannel(channels)) })),
  );
  hub.on('VoicePresenceChanged', ({ channelId, userIds }) =>
    set(({ presence }) => ({ presence: withEntry(presence, channelId, userIds) })),
  );
  hub.on('ScreenShareState', (channels) =>
    set(({ screenSharers }) => ({ screenSharers: keepSame(screenSharers, byChannel(channels)) })),
  );
  hub.on('ScreenShareChanged', ({ channelId, userIds }) =>
    set(({ screenSharers }) => ({ screenSharers: withEntry(screenSharers, channelId, userIds) })),
  );
}
