/**
 * Ends every track; stopping them this way raises no `ended` event.
 */
export function stopTracks(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}
