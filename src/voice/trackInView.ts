/** How many tiles show a remote video track. */
const views = new WeakMap<MediaStreamTrack, number>();
const followers = new WeakMap<MediaStreamTrack, (isSeen: boolean) => void>();
let pinned: ReadonlySet<MediaStreamTrack> = new Set();

/**
 * Counts the tiles that show a remote video track, and lets it run only while it is seen. A change of 0 decides anew,
 * after the page was hidden or shown.
 */
export function setTrackInView(track: MediaStreamTrack, change: -1 | 0 | 1): void {
  const count = Math.max(0, (views.get(track) ?? 0) + change);
  views.set(track, count);
  track.enabled = pinned.has(track) || (count > 0 && !document.hidden);
  followers.get(track)?.(track.enabled);
}

/** Counts as a tile that shows the stream, with every video track that it has or gets. The returned function ends it. */
export function keepInView(stream: MediaStream): () => void {
  const ending = new AbortController();
  const { signal } = ending;
  let shown: MediaStreamTrack[] = [];
  function show(tracks: MediaStreamTrack[]): void {
    const former = shown;
    shown = tracks;
    for (const track of tracks) if (!former.includes(track)) setTrackInView(track, 1);
    for (const track of former) if (!tracks.includes(track)) setTrackInView(track, -1);
  }
  const follow = () => show(stream.getVideoTracks());
  follow();
  stream.addEventListener('addtrack', follow, { signal });
  stream.addEventListener('removetrack', follow, { signal });
  const followPage = () => {
    for (const track of shown) setTrackInView(track, 0);
  };
  document.addEventListener('visibilitychange', followPage, { signal });
  return () => {
    ending.abort();
    show([]);
  };
}

/** Tells whether a track is seen, whenever that was decided. */
export function followTrackInView(track: MediaStreamTrack, follower: (isSeen: boolean) => void): void {
  followers.set(track, follower);
}

/** The tracks shown in picture-in-picture, which is seen while the page is not. Replaces the former ones. */
export function pinPipTracks(tracks: Iterable<MediaStreamTrack>): void {
  const former = pinned;
  pinned = new Set(tracks);
  for (const track of new Set([...former, ...pinned])) setTrackInView(track, 0);
}
