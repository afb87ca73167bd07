import { isNativeAndroid } from '@/core/api/platform';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection, HubLinkState } from '@/core/hub/hub';
import { showOnPage } from '@/core/notifications/pageNotices';
import { onPageEvent, sendPageEvent } from '@/core/pageEvents';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { tellOtherWindows } from '@/core/state/storedValues';
import type { TalkEntry } from '@/core/wire/voice';
import { createMicGate, type MicGate } from '../capture/micGate';
import { tuneSender } from '../capture/tuneSender';
import { createPeerMesh, type PeerMesh } from '../mesh/peerMesh';
import { isCutOff } from '../peerLink';
import { type CameraControl, createCamera } from './camera';
import type { LocalTalk } from './localTalk';
import { createPeers, type Peers } from './peers';
import { createRemoteMedia, type RemoteMedia } from './remoteMedia';
import { createScreenShare, type ScreenShare } from './screenShare';
import type { TalkRules } from './talkRules';

/**
 * One stay in a voice channel or one direct call, with all that it opened. Each stay has an object of its own, so
 * whatever comes late for a former one finds it over and cannot touch the next.
 */
export interface Talk {
  readonly mesh: PeerMesh;
  readonly peers: Peers;
  readonly media: RemoteMedia;
  readonly camera: CameraControl;
  readonly screen: ScreenShare;
  isOver(): boolean;
  /** From now on this microphone is the talk's, which stops it at its end. */
  speakInto(microphone: MediaStream): void;
  /** Whether this person may speak here; if not, they are told. */
  maySpeak(): boolean;
  /** Muting or deafening has changed in the store. */
  flagsChanged(): void;
  /** Nobody who is there hears this person. */
  isCutOff(): boolean;
  /** For whoever may not know that they are heard, or even that they are seen. They read why. */
  muteUnasked(why: string, alsoVideo?: boolean): void;
  /** On the way in, takes over how the person was in here before: whoever was muted stays so. */
  goOn(own: TalkEntry['own']): void;
  /** Tells the others what they cannot know of someone who has just come (back). */
  announce(): void;
  reacquireMicrophone(): Promise<void>;
  /** The device or the network is back. */
  wake(): void;
  /** Everything of this talk is off when it returns. */
  end(): void;
}

export function createTalk(rules: TalkRules): Talk {
  const { store } = rules;
  let isOver = false;
  let gate: MicGate | undefined;

  const media = createRemoteMedia(rules);
  const mesh = createPeerMesh({
    tag: rules.tag,
    myId: () => getHubConnection().connectionId ?? '',
    send: rules.signal,
    tune: tuneSender,
    passive: rules.isPassive,
    onTrack: media.trackArrived,
    onRebuilt: media.connectionRebuilt,
    onLink: (peerId, link, bars) => peers.update(peerId, { link, bars }),
    onGiveUp: rules.gaveUp,
  });
  const peers = createPeers(store, mesh, media, {
    sizeChanged() {
      // They share one budget.
      const { cameraOn, screenOn } = store.getState();
      if (cameraOn || screenOn) mesh.retune();
    },
    isOnline: () => getHubConnection().state === HubLinkState.Connected,
    stayedAway: rules.stayedAway,
  });

  let hasAnnouncedVideo = false;
  const announceVideo = () => {
    hasAnnouncedVideo = true;
    const { cameraOn, screenOn } = store.getState();
    rules.sendVideoKinds(cameraOn ? camera.streamId : null, screenOn ? screen.streamId : null);
  };
  const local: LocalTalk = { store, notice: rules.notice, mesh, isOver: () => isOver, announceVideo };
  const camera = createCamera(local);
  const screen = createScreenShare(local, {
    ownScreenHasSound: rules.ownScreenHasSound,
    changed: rules.sharingChanged,
  });

  const flagsChanged = () => {
    gate?.setMuted(store.getState().muted);
    media.refresh();
    rules.sendState(store.getState());
  };

  const muteUnasked = (why: string, alsoVideo = false) => {
    const { muted, cameraOn, screenOn } = store.getState();
    const endsVideo = alsoVideo && (cameraOn || screenOn);
    if (muted && !endsVideo) return;
    if (endsVideo && cameraOn) void camera.toggle();
    if (endsVideo && screenOn) void screen.toggle();
    store.setState({ muted: true });
    flagsChanged();
    // A phone hides what the talk itself says in its drawer.
    const title = `You are muted in ${rules.tag === 'call' ? 'your call' : 'voice'}`;
    showOnPage({ title, body: endsVideo ? `${why} Your video is off as well.` : why });
  };
  const stopListening = onPageEvent('velmora:recording-cut', () =>
    muteUnasked('Your recording was stopped.'),
  );

  return {
    mesh,
    peers,
    media,
    camera,
    screen,
    isOver: () => isOver,

    speakInto(microphone) {
      // A voice channel has said so at the click on it.
      if (rules.tag === 'call') {
        sendPageEvent('velmora:talk-begins', 'call');
        tellOtherWindows('velmora:talk-begins', 'call');
      }
      gate = createMicGate(microphone, {
        muted: store.getState().muted,
        threshold: () => useSettingsStore.getState().micGateThreshold,
        onTrack: (track, stream) => mesh.setTrack('mic', track, stream),
        onSpeaking: (speaking) => {
          if (isOver) return;
          store.setState({ speaking });
          rules.sendState(store.getState());
        },
        onLost: rules.notice,
      });
      mesh.setTrack('mic', gate.track ?? null, gate.stream);
    },

    maySpeak() {
      const userId = useAuthStore.getState().user?.id ?? '';
      if (rules.maySpeak?.(userId) !== false) return true;
      rules.notice('You are not allowed to speak here.');
      return false;
    },

    flagsChanged,
    isCutOff: () => isCutOff(store.getState()),
    muteUnasked,

    goOn(own) {
      const { connecting, muted, deafened } = store.getState();
      if (!own || !connecting) return;
      store.setState({ muted: muted || own.muted, deafened: deafened || own.deafened });
      flagsChanged();
    },

    announce() {
      mesh.repeatOffers();
      rules.sendState(store.getState());
      if (hasAnnouncedVideo) announceVideo();
    },

    async reacquireMicrophone() {
      await gate?.reacquire();
    },

    wake() {
      mesh.wake();
      // Android may have silenced the microphone without a word.
      if (isNativeAndroid) void gate?.reacquire();
    },

    end() {
      isOver = true;
      stopListening();
      mesh.close();
      gate?.close();
      camera.end();
      screen.end();
      peers.end();
      media.end();
    },
  };
}
