import type { Drawing } from './ink';

/** Numbers by which the store knows its tags, with their names. */
export const TAGS = {
  19: 'Action',
  21: 'Adventure',
  122: 'RPG',
  492: 'Indie',
  9: 'Strategy',
  599: 'Simulation',
  597: 'Casual',
  699: 'Racing',
  493: 'Early access',
  3834: 'Exploration',
  1667: 'Horror',
  1695: 'Open world',
} as const;

export type Tag = keyof typeof TAGS;

export interface StoreGame {
  name: string;
  studio: string;
  publisher?: string;
  tags: readonly Tag[];
  features: readonly string[];
  /** In the first region's currency; nothing while it is not announced. */
  price?: number;
  /** Taken off the price, in percent. */
  off?: number;
  /** Of critics, out of 100. */
  score?: number;
  /** Since its release; below 0 it is still to come. */
  daysOld: number;
  reviews: number;
  /** How many of the reviews recommend it, in percent. */
  liked: number;
  /** Where it runs: windows, mac, linux. */
  on: 'w' | 'wm' | 'wl' | 'wml';
  text: string;
  website?: string;
  draw: Drawing;
}
