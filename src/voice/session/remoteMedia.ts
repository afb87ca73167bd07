import { useSettingsStore } from '@/core/settings/settingsStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import { withEntry, withoutEntry } from '@/core/state/records';
import type { VideoKinds } from '@/core/wire/voice';
import { applyElementVolume, applyOutputDevice } from '../audio/elementVolume';
import { playRemoteAudio, releaseRemoteAudio } from '../audio/remoteAudio';
import { streamVolumeKey } from '../audio/volumes';
import { setTrackInView } from '../trackInView';
import type { TalkRules } from './talkRules';

/** What came in over one connection, and the players of its sound. */
interface PeerMedia {
  /** By stream id, in order of arrival. */
  audio: Map<string, MediaStream>;
  video: Map<string, MediaStream>;
  voice?: HTMLAudioElement;
  screenSound?: HTMLAudioElement;
}

/** Which of a person's streams is which, as that person announced it. */
type Announced = Pick<VideoKinds, 'cameraStreamId' | 'screenStreamId'>;

/** The settings that `applySettings` goes by. */
const HEARD_BY = ['mutedUsers', 'hiddenVideoUsers', 'userVolumes', 'outputDeviceId'] as const;

export type RemoteMedia = ReturnType<typeof createRemoteMedia>;

/** Shows and plays what the others send. */
export function createRemoteMedia(rules: TalkRules) {
  const { store } = rules;
  const connections = new Map<string, PeerMedia>();
  const announcedBy = new Map<string, Announced>();
  const watched = new Set<string>();

  const userOf = (peerId: string) => store.getState().peers[peerId]?.userId;
  const announcedFor = (peerId: string) => announcedBy.get(userOf(peerId) ?? '');

  function mediaOf(peerId: string): PeerMedia {
    let media = connections.get(peerId);
    if (!media) {
      media = { audio: new Map(), video: new Map() };
      connections.set(peerId, media);
    }
    return media;
  }

  function showVideo(peerId: string): void {
    const { video } = mediaOf(peerId);
    const announced = announcedFor(peerId);
    const camera = video.get(announced?.cameraStreamId ?? '');
    const screenId = announced?.screenStreamId ?? '';
    store.setState(({ videoStreams, screenStreams }) => {
      const shown = screenStreams[peerId];
      // Until a rebuilt connection brings it anew, a screen has not ended: it would come back as one nobody has chosen.
      const screen = video.get(screenId) ?? (shown?.id === screenId ? shown : undefined);
      return {
        videoStreams: withStream(videoStreams, peerId, camera),
        screenStreams: withStream(screenStreams, peerId, screen),
      };
    });
  }

  function playAudio(peerId: string): void {
    const media = mediaOf(peerId);
    const screenId = announcedFor(peerId)?.screenStreamId;
    let hasVoice = false;
    for (const stream of media.audio.values()) {
      // Everyone sends their voice first, so a second stream is a screen's sound even before it is announced.
      const slot = hasVoice || stream.id === screenId ? 'screenSound' : 'voice';
      if (slot === 'voice') hasVoice = true;
      media[slot] ??= new Audio();
      const player = media[slot];
      if (player.srcObject !== stream) {
        player.pause();
        player.srcObject = stream;
      }
      applySettings(peerId, media);
      playRemoteAudio(player);
    }
  }

  function applySettings(peerId: string, { voice, screenSound }: PeerMedia): void {
    const userId = userOf(peerId) ?? '';
    const { mutedUsers, hiddenVideoUsers, userVolumes } = useSettingsStore.getState();
    const isMuted =
      store.getState().deafened || mutedUsers.includes(userId) || rules.maySpeak?.(userId) === false;
    if (voice) {
      voice.muted = isMuted || !!rules.isVoiceSilenced?.(userId);
      applyElementVolume(voice, rules.voiceGain(userId, userVolumes[userId]));
      applyOutputDevice(voice);
    }
    if (screenSound) {
      const stream = screenSound.srcObject as MediaStream | null;
      // A screen that is not shown cannot be watched, and has no button that ends its sound.
      const isSeen = watched.has(stream?.id ?? '') && !hiddenVideoUsers.includes(userId);
      screenSound.muted = isMuted || !isSeen;
      applyElementVolume(screenSound, rules.screenGain(userVolumes[streamVolumeKey(userId)]));
      applyOutputDevice(screenSound);
    }
  }

  /** Applies what the settings and the store now say, about one person or about all. */
  function refresh(userId?: string): void {
    for (const [peerId, media] of connections) {
      if (userId === undefined || userOf(peerId) === userId) applySettings(peerId, media);
    }
  }

  function setWatched(streamId: string, isWatched: boolean): void {
    if (watched.has(streamId) === isWatched) return;
    if (isWatched) watched.add(streamId);
    else watched.delete(streamId);
    store.setState({ watchedScreenIds: [...watched] });
    refresh();
  }

  function release({ voice, screenSound }: PeerMedia): void {
    if (voice) releaseRemoteAudio(voice);
    if (screenSound) releaseRemoteAudio(screenSound);
  }

  // Another window of this browser mutes people here as well, and sets how loud they are, and where.
  const stopFollowing = useSettingsStore.subscribe((now, before) => {
    if (HEARD_BY.some((setting) => now[setting] !== before[setting])) refresh();
  });

  return {
    refresh,
    setWatched,

    trackArrived(peerId: string, track: MediaStreamTrack, stream: MediaStream): void {
      const media = mediaOf(peerId);
      const known = media.audio.get(stream.id) ?? media.video.get(stream.id);
      const streams = track.kind === 'audio' ? media.audio : media.video;
      streams.set(stream.id, known ?? stream);
      if (known) addTo(known, track);
      // A paused video leaves its stream, and comes back with another of the same id. Here both stay the same, so
      // that whoever shows it again need not wait.
      else stream.addEventListener('removetrack', ({ track: paused }) => stream.addTrack(paused));
      if (track.kind === 'audio') playAudio(peerId);
      else {
        // It arrives running, and perhaps no tile shows it.
        setTrackInView(track, 0);
        showVideo(peerId);
      }
    },

    /** Its streams ended with the old connection; the new one brings others. */
    connectionRebuilt(peerId: string): void {
      const media = connections.get(peerId);
      media?.audio.clear();
      media?.video.clear();
    },

    announced({ userId, cameraStreamId, screenStreamId }: VideoKinds): void {
      const before = announcedBy.get(userId);
      announcedBy.set(userId, { cameraStreamId, screenStreamId });
      // A share that stopped must be watched anew, also when it returns under the same id.
      const formerScreen = before?.screenStreamId;
      if (formerScreen && formerScreen !== screenStreamId) setWatched(formerScreen, false);
      if (before) {
        if (screenStreamId && !before.screenStreamId) uiSounds.screenShareStart();
        if (!screenStreamId && before.screenStreamId) uiSounds.screenShareStop();
        if (cameraStreamId && !before.cameraStreamId) uiSounds.videoStart();
        if (!cameraStreamId && before.cameraStreamId) uiSounds.videoStop();
      }
      for (const peerId of connections.keys()) {
        if (userOf(peerId) !== userId) continue;
        showVideo(peerId);
        playAudio(peerId);
      }
    },

    rename(oldId: string, newId: string): void {
      const media = connections.get(oldId);
      connections.delete(oldId);
      if (media) connections.set(newId, media);
    },

    remove(peerId: string): void {
      const media = connections.get(peerId);
      connections.delete(peerId);
      if (media) release(media);
    },

    end(): void {
      stopFollowing();
      for (const media of connections.values()) release(media);
      connections.clear();
    },
  };
}

/** Sound that joins a screen later comes in a stream object of its own, though with the screen's id. */
function addTo(stream: MediaStream, track: MediaStreamTrack): void {
  if (stream.getTracks().includes(track)) return;
  stream.addTrack(track);
  // Browsers tell only of tracks that they add themselves.
  stream.dispatchEvent(new MediaStreamTrackEvent('addtrack', { track }));
}

const withStream = (streams: Record<string, MediaStream>, peerId: string, stream: MediaStream | undefined) =>
  stream ? withEntry(streams, peerId, stream) : withoutEntry(streams, peerId);
