import { create } from 'zustand';

export interface TableMeta {
  kind: 'Watchlist' | 'Custom';
  /** Number of entries. */
  count: number;
}

/** By channel id, and only while that channel's table is on screen: the header above it reads this. */
export const useTableMetaStore = create<Readonly<Record<string, TableMeta>>>()(() => ({}));
