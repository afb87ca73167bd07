import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { getHubConnection } from '@/core/hub/hub';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useCallStore } from '@/voice/callStore';
import { useVoiceStore } from '@/voice/voiceStore';

/** Runs inside a browser page: a person with the program's voice and call stores, and without its views. */

const links: RTCPeerConnection[] = [];
window.RTCPeerConnection = class extends RTCPeerConnection {
  constructor(configuration?: RTCConfiguration) {
    super(configuration);
    links.push(this);
  }
};

const captured: MediaStreamTrack[] = [];
const remember = (stream: MediaStream) => {
  captured.push(...stream.getTracks());
  return stream;
};
const { mediaDevices } = navigator;
const openDevice = mediaDevices.getUserMedia.bind(mediaDevices);
mediaDevices.getUserMedia = async (wanted) => {
  await lab.device;
  return remember(await openDevice(wanted));
};
/** A tab, with sound if that is asked for, without the browser's picker. */
mediaDevices.getDisplayMedia = async (wanted) => {
  await lab.device;
  const canvas = document.createElement('canvas');
  canvas.getContext('2d');
  const tab = canvas.captureStream(5);
  const { stream: sound } = new AudioContext().createMediaStreamDestination();
  if (wanted?.audio) for (const track of sound.getTracks()) tab.addTrack(track);
  return remember(tab);
};
const clone = MediaStreamTrack.prototype.clone;
MediaStreamTrack.prototype.clone = function () {
  const copy = clone.call(this);
  captured.push(copy);
  return copy;
};

/** Audio packets received so far, by link. */
function packets(): Promise<number[]> {
  return Promise.all(
    links.map(async (link) => {
      let sum = 0;
      for (const [, entry] of await link.getStats()) {
        if (entry.type === 'inbound-rtp' && entry.kind === 'audio') sum += entry.packetsReceived;
      }
      return sum;
    }),
  );
}

const lab = {
  voice: useVoiceStore,
  call: useCallStore,
  settings: useSettingsStore,
  hub: getHubConnection,
  /** What every capture waits for: a slow device, or a person who thinks about a picker. */
  device: undefined as Promise<unknown> | undefined,
  holdDevices(): void {
    lab.device = new Promise((resolve) => {
      lab.freeDevices = () => resolve(undefined);
    });
  },
  freeDevices: (): void => undefined,

  async signIn(userName: string, password: string): Promise<string> {
    await useAuthStore.getState().login(userName, password);
    await useChatStore.getState().init();
    return useAuthStore.getState().user?.id ?? '';
  },

  /** How many others are heard at this moment: links over which audio is arriving. */
  async heard(): Promise<number> {
    const before = await packets();
    await new Promise((resolve) => setTimeout(resolve, 400));
    const after = await packets();
    return after.filter((count, index) => count > (before[index] ?? 0)).length;
  },

  /** What is still being captured. */
  live: () => captured.filter(({ readyState }) => readyState === 'live').map(({ kind }) => kind),
  /** How many open links carry the person's voice at this moment. */
  speaksTo: () =>
    links.filter(
      (link) =>
        link.connectionState !== 'closed' &&
        link.getSenders().some(({ track }) => track?.kind === 'audio' && track.enabled),
    ).length,
  /** How many pictures are being received; those that nobody sees are paused after a while. */
  pictures: () =>
    links
      .flatMap((link) => link.getTransceivers())
      .filter(
        ({ receiver, currentDirection }) =>
          receiver.track.kind === 'video' && currentDirection?.includes('recv'),
      ).length,
  linksMade: () => links.length,
};

export type TalkLab = typeof lab;
Object.assign(window, { lab });
