import { Bot, Gamepad2 } from 'lucide-react';
import type { ComponentType } from 'react';
import { viewToCome } from '@/core/ui/toCome';
import { WatchPanel } from '@/media/feature';
import type { HomeSection } from '../Home';

type DiscoverKey = Exclude<HomeSection, 'hub' | 'friends'>;

const PANELS: Record<DiscoverKey, ComponentType> = {
  bots: viewToCome({
    icon: <Bot />,
    title: 'No apps yet',
    text: 'Apps and bots for your servers will have their place here.',
  }),
  games: viewToCome({
    icon: <Gamepad2 />,
    title: 'No games yet',
    text: 'Games to play with friends will have their place here.',
  }),
  watch: WatchPanel,
};

export function DiscoverSection({ section }: { section: DiscoverKey }) {
  const Panel = PANELS[section];
  return <Panel />;
}
