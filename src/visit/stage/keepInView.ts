import { setTrackInView } from '@/voice/trackInView';

/** Has other people's pictures sent for as long as the room shows them, until the returned function is called. */
export function keepInView(streams: readonly MediaStream[]): () => void {
  const tracks = streams.flatMap((stream) => stream.getVideoTracks());
  const change = (by: -1 | 0 | 1) => {
    for (const track of tracks) setTrackInView(track, by);
  };
  const followPage = () => change(0);
  change(1);
  document.addEventListener('visibilitychange', followPage);
  return () => {
    document.removeEventListener('visibilitychange', followPage);
    change(-1);
  };
}
