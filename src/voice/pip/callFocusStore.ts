import { create } from 'zustand';

/** The two kinds of talk that picture-in-picture can show. */
export type TalkSession = 'direct' | 'voice';

interface CallFocusState {
  /** What the view of each shows large. */
  focus: Record<TalkSession, MediaStream | null>;
  /** The one looked at last. */
  preferred: TalkSession;
  /** Opens picture-in-picture; null while there is none to open. */
  open: ((session: TalkSession) => void) | null;
}

export const useCallFocusStore = create<CallFocusState>()(() => ({
  focus: { direct: null, voice: null },
  preferred: 'direct',
  open: null,
}));
