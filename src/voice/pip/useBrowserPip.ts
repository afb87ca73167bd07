import { type RefObject, useEffect, useState } from 'react';
import { isNativeAndroid } from '@/core/api/platform';
import { pinPipTracks } from '../trackInView';
import { type TalkSession, useCallFocusStore } from './callFocusStore';
import { followVideoTracks } from './followVideoTracks';
import { pipSourceFor } from './pipSource';
import { exitPip, isPipSupported, onPipChange, requestVideoPip } from './videoPip';

const NO_PICTURE = 'Turn on or select a remote video to use picture-in-picture.';
const REFUSED = 'This browser could not open picture-in-picture for the live call.';

interface BrowserPipOptions {
  isInTalk: boolean;
  stream: MediaStream | null;
  onNotice: (text: string) => void;
  onClosed: () => void;
}

/** Shows a stream in the video element, which the browser can float over other programs. True while it does. */
export function useBrowserPip(
  video: RefObject<HTMLVideoElement | null>,
  options: BrowserPipOptions,
): boolean {
  const { isInTalk, stream, onNotice, onClosed } = options;
  const [isOpen, setOpen] = useState(false);
  const [canOpen, setCanOpen] = useState(false);

  useEffect(() => (video.current && stream ? showVideo(video.current, stream) : undefined), [video, stream]);

  useEffect(() => {
    const element = video.current;
    if (!element || isNativeAndroid) return;
    // Safari knows only once there is something to show.
    const judge = () => setCanOpen(isPipSupported(element));
    judge();
    element.addEventListener('loadedmetadata', judge);
    const stopFollowing = onPipChange(element, (opened) => {
      setOpen(opened);
      // Another video that takes the place is known only afterwards. Whoever floats it stays with it: leaving would
      // remove it just as the browser opens its window, which ends the page.
      if (!opened) setTimeout(() => document.pictureInPictureElement || onClosed());
    });
    return () => {
      element.removeEventListener('loadedmetadata', judge);
      stopFollowing();
      exitPip(element).catch((error) => console.warn('[call-pip] Could not close PiP on cleanup', error));
    };
  }, [video, onClosed]);

  useEffect(() => {
    if (!isInTalk || !canOpen) return;
    const open = (session: TalkSession) => {
      const source = pipSourceFor(session);
      if (!video.current || !source?.stream) {
        onNotice(NO_PICTURE);
        return;
      }
      useCallFocusStore.setState({ preferred: session });
      openPip(video.current, source.stream).catch((error) => {
        pinPipTracks([]);
        console.warn('[call-pip] Could not enter PiP', error);
        onNotice(`${REFUSED} Keep Velmora open to watch it.`);
      });
    };
    useCallFocusStore.setState({ open });
    return () => useCallFocusStore.setState({ open: null });
  }, [video, isInTalk, canOpen, onNotice]);

  useEffect(() => {
    if (!isOpen || stream || !video.current) return;
    exitPip(video.current).catch((error) => console.warn('[call-pip] Could not close PiP', error));
  }, [video, isOpen, stream]);
  return isOpen;
}

/** Before anything is awaited, because browsers allow it only while a press is being handled. */
async function openPip(video: HTMLVideoElement, stream: MediaStream): Promise<void> {
  // A picture that no tile shows has stood still until now.
  pinPipTracks(stream.getVideoTracks());
  showVideo(video, stream);
  if (video.readyState < HTMLMediaElement.HAVE_METADATA) await video.play();
  await requestVideoPip(video);
}

/** What each element shows, so that showing it again changes nothing. */
const shown = new WeakMap<HTMLVideoElement, { stream: MediaStream; stop: () => void }>();

/** The stream's pictures alone: its sound is heard already. */
function showVideo(video: HTMLVideoElement, stream: MediaStream): void {
  const former = shown.get(video);
  if (former?.stream === stream) return;
  former?.stop();
  const copy = new MediaStream();
  const stop = followVideoTracks(stream, (tracks) => {
    for (const track of copy.getTracks()) if (!tracks.includes(track)) copy.removeTrack(track);
    for (const track of tracks) copy.addTrack(track);
  });
  shown.set(video, { stream, stop });
  video.srcObject = copy;
  video.play().catch(() => console.info('[call-pip] Video playback is waiting for user interaction'));
}
