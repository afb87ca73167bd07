import { Bot, Clapperboard, Gamepad2 } from 'lucide-react';
import type { ComponentType, ReactNode } from 'react';
import { EmptyState } from '@/core/ui/EmptyState';
import type { HomeSection } from '../Home';

export type DiscoverKey = Exclude<HomeSection, 'hub' | 'friends'>;

/** The panels of these sections, each loaded when it is first shown. A section without one says so. */
const PANELS: Partial<Record<DiscoverKey, ComponentType>> = {};

const EMPTY: Record<DiscoverKey, { icon: ReactNode; title: string; text: string }> = {
  bots: {
    icon: <Bot aria-hidden />,
    title: 'No apps yet',
    text: 'Apps and bots for your servers will have their place here.',
  },
  games: {
    icon: <Gamepad2 aria-hidden />,
    title: 'No games yet',
    text: 'Games to play with friends will have their place here.',
  },
  watch: {
    icon: <Clapperboard aria-hidden />,
    title: 'Nothing to watch yet',
    text: 'Films and series to watch together will have their place here.',
  },
};

export function DiscoverSection({ section }: { section: DiscoverKey }) {
  const Panel = PANELS[section];
  if (Panel) return <Panel />;
  const { icon, title, text } = EMPTY[section];
  return (
    <div className="home-empty">
      <EmptyState art={<span className="home-empty-art">{icon}</span>} title={title} text={text} />
    </div>
  );
}
