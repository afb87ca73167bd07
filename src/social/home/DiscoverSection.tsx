import { Bot, Clapperboard, Gamepad2 } from 'lucide-react';
import type { ComponentType } from 'react';
import { viewToCome } from '@/core/ui/toCome';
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
  watch: viewToCome({
    icon: <Clapperboard />,
    title: 'Nothing to watch yet',
    text: 'Films and series to watch together will have their place here.',
  }),
};

export function DiscoverSection({ section }: { section: DiscoverKey }) {
  const Panel = PANELS[section];
  return <Panel />;
}
