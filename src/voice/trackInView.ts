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
