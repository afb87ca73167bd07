import { useEffect } from 'react';
import { type TalkSession, useCallFocusStore } from './callFocusStore';

interface CallFocusSourceProps {
  session: TalkSession;
  /** What the person looks at, if it is somebody else's. */
  stream: MediaStream | null;
}

/** Draws nothing: offers what a view shows to picture-in-picture. */
export function CallFocusSource({ session, stream }: CallFocusSourceProps) {
  useEffect(() => {
    const offer = (offered: MediaStream | null) =>
      useCallFocusStore.setState(({ focus }) => ({ focus: { ...focus, [session]: offered } }));
    offer(stream);
    useCallFocusStore.setState({ preferred: session });
    return () => offer(null);
  }, [session, stream]);
  return null;
}
