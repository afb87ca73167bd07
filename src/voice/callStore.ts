import { create } from 'zustand';
import { type ChatHubConnection, getHubConnection } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { isDmViewVisible } from '@/core/notifications/coverFlags';
import { useSocialStore } from '@/core/social/socialStore';
import { isPageHidden } from '@/core/ui/hooks/useCoversPage';
import type { CallInfo } from '@/core/wire/voice';
import type { CallFlow } from './callFlow';
import { CALL_FLOW_EVENTS, type CallFlowEvent, type CallState, type CallStore } from './callState';
import { loadTalkCode } from './loadTalkCode';
import { createNotice } from './session/notice';
import { talkActions } from './session/talkActions';
import { SILENT_TALK } from './session/talkState';

/** Calls play nobody louder than they come. */
const MAX_VOLUME = 1;

const NO_CALL: CallState = {
  ...SILENT_TALK,
  status: 'idle',
  conversationId: null,
  other: null,
  video: false,
  waiting: null,
  elsewhere: null,
  peerSeen: false,
  otherLeft: false,
  showChat: false,
  minimized: false,
  docked: true,
  dockSlot: null,
  endNotice: null,
};

const shownConversation = () => isDmViewVisible() && useSocialStore.getState().activeConvoId;

/** The one direct call of this device. */
export const useCallStore = create<CallStore>()((set, get, store) => {
  const notice = createNotice((text) => set({ endNotice: text }));
  /** Grows with everything that is newer than an answer still on its way. */
  let elsewhereVersion = 0;
  let flow: CallFlow | undefined;

  const reset = () => {
    const { status, elsewhere } = get();
    const wasActive = status === 'active';
    if (wasActive) elsewhereVersion++;
    // Whoever only rang can still go into the call that runs on another device, or that they left.
    set({ ...NO_CALL, elsewhere: wasActive ? null : elsewhere });
  };

  /** Also while it rings here, or a call that has ended since would be offered afterwards. */
  const noteElsewhere = (elsewhere: CallInfo | null) => {
    const { status, conversationId } = get();
    // Just answered, the ringing call itself runs without this device for a moment.
    if (status !== 'active' && elsewhere?.conversationId !== conversationId) set({ elsewhere });
  };

  async function loadFlow(): Promise<CallFlow> {
    const { createCallFlow } = await loadTalkCode();
    flow ??= createCallFlow(store, { notice, reset });
    return flow;
  }

  /** Runs once the code for calls is there. */
  async function withFlow(run: (calls: CallFlow) => unknown): Promise<void> {
    let calls: CallFlow;
    try {
      calls = await loadFlow();
    } catch (error) {
      notice((error as Error).message);
      return;
    }
    await run(calls);
  }

  function attach(hub: ChatHubConnection): void {
    const follow = <E extends CallFlowEvent>(event: E) =>
      hub.on(event, ((payload: never) => void withFlow(({ received }) => received[event](payload))) as never);
    for (const event of CALL_FLOW_EVENTS) follow(event);

    hub.on('CallEnded', ({ conversationId }) => {
      elsewhereVersion++;
      if (get().elsewhere?.conversationId === conversationId) set({ elsewhere: null });
    });
    hub.on('ActiveCallChanged', (elsewhere) => {
      elsewhereVersion++;
      noteElsewhere(elsewhere);
    });
  }

  addLiveFeature({ attach, catchUp: () => get().refreshElsewhere() });

  return {
    ...NO_CALL,
    ...talkActions(store, () => flow?.talk(), MAX_VOLUME),

    async refreshElsewhere() {
      elsewhereVersion++;
      const version = elsewhereVersion;
      const elsewhere = await getHubConnection()
        .invoke('GetActiveCall')
        .catch(() => undefined);
      if (elsewhere !== undefined && version === elsewhereVersion) noteElsewhere(elsewhere);
    },

    startCall(...call) {
      const places = [shownConversation(), call[0]];
      // A phone's profile closes as it calls, and shows the page below again.
      if (isPageHidden()) places.push(useSocialStore.getState().activeConvoId);
      return withFlow((calls) => {
        // Whoever has gone on elsewhere while the code was loading no longer expects to ring, or to be heard. The settings
        // are nowhere else: some choose their microphone meanwhile.
        if (!isPageHidden() && !places.includes(shownConversation()))
          notice('Could not start the call. Please try again.');
        else return calls.startCall(...call);
      });
    },
    acceptIncoming: (withCamera) => withFlow((calls) => calls.acceptIncoming(withCamera)),
    declineIncoming: () => withFlow((calls) => calls.declineIncoming()),
    cancelOutgoing: () => withFlow((calls) => calls.cancelOutgoing()),
    endCall: () => withFlow((calls) => calls.endCall()),
    transferHere: () => withFlow((calls) => calls.transferHere()),

    toggleChat: () => set(({ showChat }) => ({ showChat: !showChat })),
    toggleMinimize: () => set(({ minimized }) => ({ minimized: !minimized })),
    setDocked: (docked) => set({ docked, minimized: false }),
    setDockSlot: (dockSlot) => set({ dockSlot }),
  };
});
