import { create } from 'zustand';
import { DRAFTS_KEY, deviceValues, tabValues } from '@/core/state/storedValues';
import type { NavigationTarget } from '@/core/wire/navigation';

/** News that no place on screen shows by itself, such as an event that begins while its server is not open. */
export interface PageNotice {
  id: number;
  title: string;
  body: string;
  target?: NavigationTarget;
  /** The words are nowhere else: they show in full, until they are dismissed. */
  stays?: boolean;
  /** The same of what somebody has recorded or pasted: it can be saved from there. */
  files?: readonly File[];
}

/** Where texts are kept that outlive the page. */
export const KEPT_NOTICES = 'notices';
/** An earlier page has left some: what shows them loads the rest. */
export const hasKeptNotices = (): boolean =>
  [tabValues, deviceValues].some((values) => values.read(DRAFTS_KEY)?.includes(`"${KEPT_NOTICES}"`));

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

export const showOnPage = (notice: Omit<PageNotice, 'id'>): void =>
  usePageNotices.setState(({ notices }) => {
    // Words that are nowhere else never make way: a lost server may take those of many channels at once.
    const first = notices.find(({ stays }) => !stays);
    const left = notices.length < MOST_AT_ONCE ? notices : notices.filter((one) => one !== first);
    return { notices: [...left, { ...notice, id: ++lastId }] };
  });
