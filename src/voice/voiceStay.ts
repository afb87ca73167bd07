import type { StoreApi } from 'zustand';
import { failureText } from '@/core/api/failureText';
import { getHubConnection, LINE_LOST, probeHub, startHub } from '@/core/hub/hub';
import { showOnPage } from '@/core/notifications/pageNotices';
import { onPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import { serverMembers } from '@/core/servers/serverLists';
import { ownPermissions } from '@/core/servers/serverRights';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import { createKeyedTimers } from '@/core/state/keyedTimers';
import { withEntry, withoutEntry } from '@/core/state/records';
import { tellOtherWindows } from '@/core/state/storedValues';
import { settleRoom } from '@/core/ui/settleMoved';
import { hasPermission, Permission } from '@/core/wire/permissions';
import type { PeerJoined, PeerLeft } from '@/core/wire/voice';
import { proximityFactor } from './audio/proximity';
import { playSoundboardSound, silenceSoundboard } from './audio/soundboardSound';
import { volumeCurve } from './audio/volumes';
import type { CallState } from './callState';
import { useCallStore } from './callStore';
import { captureMicrophone } from './capture/captureMicrophone';
import { micErrorText } from './capture/micErrorText';
import { stopTracks } from './capture/stopTracks';
import { fetchIceServers } from './mesh/iceServers';
import { JOINS_VOICE_KEY } from './otherWindows';
import { listenToHub, tellHub, tellHubOnce, tellHubSurely } from './session/hubTalk';
import { isBot } from './session/isBot';
import { startKeepAlive, stopKeepAlive } from './session/keepAlive';
import { createMembership } from './session/membership';
import { createTalk, type Talk } from './session/talk';
import { useVoiceInviteStore } from './voiceInviteStore';
import type { VoiceStore } from './voiceState';

const SOUND_FLASH_MS = 1200;

const BACKGROUND_FAILED =
  'Android could not keep the microphone active in the background. Keep Velmora open during voice chat.';

/** Whoever is in a call with me is heard there, and need not be heard twice. */
const heardInCall = ({ status, other, peers }: CallState) =>
  status === 'active' && Object.keys(peers).length > 0 ? other?.id : undefined;

const flashTimer = createKeyedTimers(SOUND_FLASH_MS);

export interface VoiceStay {
  readonly talk: Talk;
  /** Settles once inside, or at once when left on the way. Rejects with a text for the person. */
  enter(isFromAnother?: boolean): Promise<void>;
  watchScreen(sharerId: string, watching: boolean): void;
  playSound(soundId: string): void;
  /** Everything is off when it returns; the promise is about the server. */
  end(): Promise<void>;
}

/** One stay in a voice channel, from the click on it to the goodbye. */
export function createVoiceStay(
  { getState, setState, subscribe }: StoreApi<VoiceStore>,
  channelId: string,
  notice: (text: string) => void,
): VoiceStay {
  const hub = getHubConnection();
  const { serverId } = getState();
  const watchedSharers = new Set<string>();
  /** Ids of the people who may not speak here. */
  let listenerIds: readonly string[] = [];

  const talk = createTalk({
    tag: 'voice',
    store: { getState, setState },
    notice,
    signal: (peerId, payload) => void tellHub('Signal', peerId, payload),
    sendState: ({ muted, deafened, speaking }) =>
      void tellHub('VoiceState', channelId, muted, deafened, speaking),
    sendVideoKinds: (camera, screen) => void tellHub('VideoKinds', channelId, camera, screen),
    sharingChanged: (sharing) => void tellHub('ScreenShare', channelId, sharing),
    isPassive: isBot,
    gaveUp: (peerId) => talk.mesh.reconnect(peerId),
    voiceGain: (userId, volume) => volumeCurve(volume) * proximityFactor(channelId, userId),
    screenGain: volumeCurve,
    isVoiceSilenced: (userId) => heardInCall(useCallStore.getState()) === userId,
    maySpeak: (userId) => !listenerIds.includes(userId),
    ownScreenHasSound: false,
  });
  const { peers, media } = talk;

  // Who comes and goes

  function peerJoined(peer: PeerJoined): void {
    const isPerson = !isBot(peer.connectionId);
    const isNew = peers.joined(peer, isPerson) === 'new';
    // They may have left while sharing, and what they share next is another screen.
    if (isNew) watchedSharers.delete(peer.userId);
    if (isNew && isPerson) uiSounds.peerJoin();
    talk.announce();
  }

  function peerLeft({ connectionId, dropped }: PeerLeft): void {
    if (!peers.has(connectionId)) return;
    const isPerson = !isBot(connectionId);
    if (dropped && peers.hold(connectionId)) return;
    peers.remove(connectionId);
    if (isPerson) uiSounds.peerLeave();
  }

  function listenersChanged(userIds: readonly string[]): void {
    listenerIds = userIds;
    const { muted, connecting } = getState();
    if (!muted && !talk.maySpeak()) {
      // Whoever is cut off in the middle of a sentence is told so, also where they see nothing of the channel.
      if (!connecting) talk.muteUnasked('You are not allowed to speak here.');
      setState({ muted: true });
    }
    talk.flagsChanged();
  }

  /** Without the right to it, nobody sees a person's video, which would come back unasked with the right. */
  function endForbiddenVideo(isPressed = false): void {
    const { cameraOn, screenOn, toggleCamera, toggleScreen, channelName } = getState();
    const rights = ownPermissions(serverId);
    if (!(cameraOn || screenOn) || !rights || hasPermission(rights, Permission.Video)) return;
    if (cameraOn) void toggleCamera();
    if (screenOn) void toggleScreen();
    const body = 'You are not allowed to show video here.';
    notice(body);
    // Whoever has just turned it on has the channel before them.
    if (!isPressed) showOnPage({ title: channelName ?? 'Voice', body });
  }

  /** Whose video is disabled here, their screen is watched no more, until they are seen again. */
  function tellWatching(sharerId: string): void {
    const { hiddenVideoUsers } = useSettingsStore.getState();
    const isWatching = watchedSharers.has(sharerId) && !hiddenVideoUsers.includes(sharerId);
    void tellHub('WatchScreen', channelId, sharerId, isWatching);
  }

  const membership = createMembership(talk, {
    join: () => hub.invoke('JoinVoice', channelId).then(() => true),
    resume: (previousId) => hub.invoke('ResumeVoice', channelId, previousId).then(() => true),
    leave: () => tellHubSurely('LeaveVoice', channelId),
    // Also of one that ended while nobody could be told.
    isBack: () => void tellHub('ScreenShare', channelId, getState().screenOn),
    lost: (error) => leaveUnasked(failureText(error, 'You were disconnected from voice.')),
  });

  /** The server has ended the stay already. */
  function leaveUnasked(reason?: string): void {
    const { muted, deafened, channelName } = getState();
    settleRoom();
    membership.forget();
    void getState().leave();
    // Whoever goes on elsewhere, or comes back, is as muted as before.
    setState({ muted, deafened });
    // What else tells of voice may be out of sight by then, as a phone's dock is.
    if (reason) showOnPage({ title: channelName ?? 'Voice', body: reason });
  }

  const stops = [
    silenceSoundboard,
    subscribe(({ deafened, cameraOn, screenOn }, before) => {
      if (deafened && !before.deafened) silenceSoundboard();
      // The right may have gone while the browser asked which screen. By then, all of what was chosen is on.
      if ((cameraOn && !before.cameraOn) || (screenOn && !before.screenOn))
        queueMicrotask(() => endForbiddenVideo(true));
    }),
    useSettingsStore.subscribe(({ mutedUsers, hiddenVideoUsers }, before) => {
      silenceSoundboard(mutedUsers);
      if (hiddenVideoUsers !== before.hiddenVideoUsers) watchedSharers.forEach(tellWatching);
    }),
    serverId ? serverMembers.watch(serverId) : () => undefined,
    serverMembers.useStore.subscribe(() => endForbiddenVideo()),
    listenToHub({
      VoiceParticipants({ participants, own }) {
        talk.goOn(own);
        peers.listed(participants.filter(({ connectionId }) => connectionId !== hub.connectionId));
      },
      VoicePeerJoined: peerJoined,
      VoicePeerLeft: peerLeft,
      VoiceMoved: (place) => {
        if (place.channelId === channelId) leaveUnasked(place.reason);
      },
      VoiceSignal: ({ fromConnectionId, fromUserId, payload }) => {
        if (talk.mesh.isOpen()) peers.signal({ connectionId: fromConnectionId, userId: fromUserId }, payload);
      },
      VoiceStateChanged: ({ connectionId, ...state }) => peers.update(connectionId, state),
      VoiceListenersChanged: (listeners) => {
        if (listeners.channelId === channelId) listenersChanged(listeners.userIds);
      },
      VideoKindsChanged(kinds) {
        media.announced(kinds);
        if (!kinds.screenStreamId) watchedSharers.delete(kinds.userId);
        // A restarted server has forgotten who watches.
        else if (watchedSharers.has(kinds.userId)) tellWatching(kinds.userId);
      },
      WatchersChanged: ({ channelId: changed, watchers = {} }) => {
        if (changed === channelId) setState({ watchers });
      },
      SoundboardPlayed: ({ url, userId }) => {
        const isSilenced = getState().deafened || useSettingsStore.getState().mutedUsers.includes(userId);
        if (!isSilenced) void playSoundboardSound(url, userId);
        if (!userId) return;
        setState(({ soundUsers }) => ({ soundUsers: withEntry(soundUsers, userId, true) }));
        flashTimer(userId, () =>
          setState(({ soundUsers }) => ({ soundUsers: withoutEntry(soundUsers, userId) })),
        );
      },
    }),
    useCallStore.subscribe((call, before) => {
      if (heardInCall(call) !== heardInCall(before)) media.refresh();
    }),
    // Whoever takes a call on the way in, be it on another device, is not heard here as well by an answer that comes late.
    onPageEvent('velmora:talk-begins', (begun) => {
      if (begun !== 'call' || !getState().connecting) return;
      setState({ muted: true });
      talk.flagsChanged();
    }),
  ];

  return {
    talk,

    async enter(isFromAnother) {
      // On the way from another channel, one is as muted as there.
      if (!isFromAnother) tellOtherWindows(JOINS_VOICE_KEY, 'now');
      const iceServers = fetchIceServers();
      const microphone = await captureMicrophone().catch((error) => {
        throw new Error(micErrorText(error), { cause: error });
      });
      if (talk.isOver()) {
        stopTracks(microphone);
        return;
      }
      // Only now: while the browser asks for the microphone, the line may go and come back.
      const isLineUp = startHub().then(
        () => probeHub(),
        () => false,
      );
      talk.speakInto(microphone);
      startKeepAlive('voice', 'voice', () => {
        if (!talk.isOver()) notice(BACKGROUND_FAILED);
      });
      await iceServers;
      // What is sent on a dead line arrives once it is back, and would take the talk from the device used meanwhile.
      if (!(await isLineUp)) throw new Error(LINE_LOST);
      if (talk.isOver()) return;
      talk.mesh.open();
      if (!(await membership.enter())) return;
      uiSounds.connect();
      setState({ connecting: false });
      void tellHub('RequestMusicState', channelId);
    },

    watchScreen(sharerId, watching) {
      if (watching) watchedSharers.add(sharerId);
      else watchedSharers.delete(sharerId);
      tellWatching(sharerId);
    },

    playSound: (soundId) => void tellHubOnce('PlaySound', channelId, soundId),

    async end() {
      talk.end();
      for (const stop of stops) stop();
      stopKeepAlive('voice', 'voice');
      // Whoever did not get in is not taken into its 3D room by joining another day.
      if (useRoomStore.getState().autoEnterChannelId === channelId)
        useRoomStore.setState({ autoEnterChannelId: null });
      // Nor is whoever disconnects to be heard in the one that an invitation leads to, once it is known here.
      useVoiceInviteStore.getState().clearPending();
      await membership.end();
    },
  };
}
