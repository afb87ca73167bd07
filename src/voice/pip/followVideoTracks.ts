/** Tells a stream's video tracks at once and whenever they change. Returns the way to stop. */
export function followVideoTracks(
  stream: MediaStream,
  onTracks: (tracks: MediaStreamTrack[]) => void,
): () => void {
  const tell = () => onTracks(stream.getVideoTracks());
  tell();
  stream.addEventListener('addtrack', tell);
  stream.addEventListener('removetrack', tell);
  return () => {
    stream.removeEventListener('addtrack', tell);
    stream.removeEventListener('removetrack', tell);
  };
}
