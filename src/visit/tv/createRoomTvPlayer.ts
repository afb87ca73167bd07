/*
 * Shows the room's video in a frame and keeps the page inside it up to date by messages. Nothing
 * loads until `update` brings a first video id. The latest video, sound and captions are kept
 * here, since messages posted before the page listens are lost; they are sent again when it
 * reports that it is ready. `dispose` ends the player for good.
 */
import { refuseDrops } from '@/core/ui/refuseDrops';
import { type RoomVideo, videoPosition } from '@/rooms/session/roomTv';

const CHANNEL = 'velmora-tv';
const ANSWER_WITHIN_MS = 20_000;
const NO_ANSWER =
  'The room TV player did not respond. Update/restart the server, check your connection and click Retry TV.';
/** The television's surface, in CSS pixels. */
const SIZE = { width: '960', height: '540' };

interface TvPlayerOptions {
  /** The server's page that plays videos. */
  pageUrl: string;
  /** Takes the element that belongs on the television, and null when it goes. */
  onSurface(element: HTMLElement | null): void;
  onError(text: string): void;
  /** The browser did not let the video play with sound. */
  onBlocked(): void;
  onEnded(): void;
}

export type RoomTvPlayer = ReturnType<typeof createRoomTvPlayer>;

/** Plays the room's video in a page of the server's, which it steers by window messages. */
export function createRoomTvPlayer(options: TvPlayerOptions) {
  // New for each player and handed over in the address's hash; the page has to repeat it in its
  // messages, so those meant for another player are ignored.
  const token = crypto.randomUUID();
  const page = new URL(options.pageUrl);
  // Pages loaded from a file have no origin of their own.
  const parent = location.protocol === 'file:' ? 'null' : location.origin;
  page.hash = new URLSearchParams({ parent, token }).toString();

  const surface = document.createElement('div');
  surface.className = 'lounge-youtube-surface';
  const frame = document.createElement('iframe');
  Object.assign(frame, {
    ...SIZE,
    title: 'Shared room YouTube video',
    allow: 'autoplay; encrypted-media; picture-in-picture',
    referrerPolicy: 'strict-origin-when-cross-origin',
    tabIndex: -1,
  });
  frame.style.border = '0';
  surface.append(frame);
  const takeDropsAgain = refuseDrops(frame);

  let disposed = false;
  let loaded = false;
  let video: RoomVideo | null = null;
  // Silent until `audio` is first called.
  let sound = { volume: 50, muted: true };
  let captions = false;
  let patience: ReturnType<typeof setTimeout> | undefined;

  // Naming the page's origin makes the browser withhold the message if the frame holds a page from
  // elsewhere.
  function send(type: string, fields: object = {}) {
    if (!disposed)
      frame.contentWindow?.postMessage({ channel: CHANNEL, token, type, ...fields }, page.origin);
  }
  const sendAudio = () => send('audio', sound);
  const sendCaptions = () => send('cc', { enabled: captions });
  function sendVideo() {
    if (!video?.videoId) return;
    const { videoId, playing, revision } = video;
    // The position is worked out at each sending, as a repeated message may go out well after the
    // video was set.
    send('sync', { videoId, position: videoPosition(video), playing, revision });
  }

  function receive({ origin, source, data }: MessageEvent) {
    // Any window can post here, so the sender must match in origin and in window before its data
    // is looked at.
    if (disposed || origin !== page.origin || source !== frame.contentWindow) return;
    if (data?.channel !== CHANNEL || data.token !== token) return;
    if (data.type === 'ready') {
      clearTimeout(patience);
      sendAudio();
      sendCaptions();
      sendVideo();
    } else if (data.type === 'error' && typeof data.message === 'string') {
      // An error is an answer too, so the wait ends and its text is not replaced by NO_ANSWER
      // later.
      clearTimeout(patience);
      options.onError(data.message);
    } else if (data.type === 'blocked') options.onBlocked();
    else if (data.type === 'ended') options.onEnded();
  }
  window.addEventListener('message', receive);

  function load() {
    loaded = true;
    frame.onload = () => {
      sendAudio();
      sendVideo();
    };
    frame.src = page.href;
    options.onSurface(surface);
    patience = setTimeout(() => options.onError(NO_ANSWER), ANSWER_WITHIN_MS);
  }

  return {
    update(next: RoomVideo) {
      video = next;
      // Happens once: later videos reach the same page by message.
      if (!loaded && next.videoId) load();
      sendVideo();
    },
    audio(volume: number, muted: boolean) {
      sound = { volume, muted };
      sendAudio();
    },
    cc(on: boolean) {
      captions = on;
      sendCaptions();
    },
    retry() {
      sendVideo();
      send('retry');
    },
    dispose() {
      // Set first, so that calls still made on this player post nothing.
      disposed = true;
      takeDropsAgain?.();
      clearTimeout(patience);
      window.removeEventListener('message', receive);
      frame.onload = null;
      options.onSurface(null);
      surface.remove();
    },
  };
}
