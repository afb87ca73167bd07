const HLS_TYPE = 'application/vnd.apple.mpegurl';

/**
 * Plays a stream in the element, with a player of our own where the browser has none. Gives the way to end it,
 * after which nothing is told any more.
 */
export function playHls(
  video: HTMLVideoElement,
  url: string,
  tell: (state: 'ready' | 'failed') => void,
): () => void {
  // A refusal leaves the controls, which start it as well.
  const start = () => void Promise.resolve(video.play()).catch(() => undefined);
  if (video.canPlayType(HLS_TYPE)) {
    video.src = url;
    start();
    return () => {
      video.removeAttribute('src');
      video.load();
    };
  }

  let ended = false;
  let stop = () => {};
  import('hls.js').then(
    ({ default: Hls }) => {
      if (ended) return;
      if (!Hls.isSupported()) return tell('failed');
      const player = new Hls();
      stop = () => player.destroy();
      player.on(Hls.Events.MANIFEST_PARSED, () => {
        tell('ready');
        start();
      });
      player.on(Hls.Events.ERROR, (_, { fatal }) => {
        if (fatal) tell('failed');
      });
      player.loadSource(url);
      player.attachMedia(video);
    },
    () => ended || tell('failed'),
  );
  return () => {
    ended = true;
    stop();
  };
}
