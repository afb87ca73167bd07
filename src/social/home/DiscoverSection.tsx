/*
 * Picks the panel for a Home section other than the hub and friends.
 */
import type { ComponentType } from 'react';
import { BotsPanel, GamesPanel, WatchPanel } from '@/media/feature';
import type { HomeSection } from '../Home';

type DiscoverKey = Exclude<HomeSection, 'hub' | 'friends'>;

/**
 * The type demands a panel for each remaining section, so a new one can't be forgotten here.
 */
const PANELS: Record<DiscoverKey, ComponentType> = {
  bots: BotsPanel,
  games: GamesPanel,
  watch: WatchPanel,
};

export function DiscoverSection({ section }: { section: DiscoverKey }) {
  const Panel = PANELS[section];
  return <Panel />;
}
