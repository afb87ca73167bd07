import { create } from 'zustand';
import type { NavigationTarget } from '@/core/wire/navigation';

/** News that no place on screen shows by itself, such as an event that begins while its server is not open. */
export interface PageNotice {
  id: number;
  title: string;
  body: string;
  target?: NavigationTarget;
}

const MOST_AT_ONCE = 3;
let lastId = 0;

interface PageNotices {
  /** The oldest first. */
  notices: readonly PageNotice[];
  dismiss: (notice: PageNotice) => void;
}

export const usePageNotices = create<PageNotices>()((set) => ({
  notices: [],
  dismiss: (notice) => set(({ notices }) => ({ notices: notices.filter((one) => one !== notice) })),
}));

export const showOnPage = ({ title, body, target }: Omit<PageNotice, 'id'>): void =>
  usePageNotices.setState(({ notices }) => ({
    notices: [...notices, { id: ++lastId, title, body, target }].slice(-MOST_AT_ONCE),
  }));
