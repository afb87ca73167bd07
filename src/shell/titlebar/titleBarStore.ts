import { create } from 'zustand';

/** What the title bar says about the place on screen. */
export interface TitleBarView {
  /** Chooses the icon: `home`, `server`, `text` or `voice`. */
  kind: string;
  title: string;
  subtitle?: string;
}

interface TitleBarFields {
  view: TitleBarView | null;
  onWhatsNew: (() => void) | null;
}

interface TitleBarState extends TitleBarFields {
  set(fields: Partial<TitleBarFields>): void;
  reset(): void;
}

const EMPTY: TitleBarFields = { view: null, onWhatsNew: null };

/** Written by the workspace, read by the desktop title bar, which lives outside it. */
export const useTitleBarStore = create<TitleBarState>()((set) => ({
  ...EMPTY,
  set: (fields) => set(fields),
  reset: () => set(EMPTY),
}));
