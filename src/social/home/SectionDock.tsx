/*
 * Draws the row of section buttons from one fixed table and reports a press through `onOpen`;
 * which section is current is decided by the parent. The position of that section in the table is
 * passed to the stylesheet along with the number of sections.
 */
import { Bot, Clapperboard, Compass, Gamepad2, type LucideIcon, Users } from 'lucide-react';
import type { CSSProperties } from 'react';
import { Badge } from '@/core/ui/Badge';
import { cx } from '@/core/ui/cx';
import type { HomeSection } from '../Home';
import { useIncomingRequests } from '../incomingRequests';
import styles from './SectionDock.module.css';

/**
 * The order here is the order on screen, and also the index handed to the styles.
 */
const SECTIONS: readonly { key: HomeSection; label: string; title: string; icon: LucideIcon }[] = [
  { key: 'hub', label: 'For you', title: 'For you', icon: Compass },
  { key: 'friends', label: 'Friends', title: 'Friends', icon: Users },
  { key: 'bots', label: 'Apps', title: 'Apps & bots', icon: Bot },
  { key: 'games', label: 'Games', title: 'Games', icon: Gamepad2 },
  { key: 'watch', label: 'Watch', title: 'Watch', icon: Clapperboard },
];

interface SectionDockProps {
  /** None while a conversation is open. */
  current: HomeSection | null;
  onOpen: (section: HomeSection) => void;
}

/** The parts of Home. */
export function SectionDock({ current, onOpen }: SectionDockProps) {
  const incoming = useIncomingRequests();
  // Spoken in place of the plain title when requests are waiting, so that the count in the badge
  // is heard with its meaning.
  const friendsName = `Friends, ${incoming} incoming ${incoming === 1 ? 'request' : 'requests'}`;
  // For 'games' this is 3, with 5 as the total. With no current section it is -1: the indicator is
  // then not drawn, and the style value is held at 0.
  const index = SECTIONS.findIndex(({ key }) => key === current);
  return (
    <nav
      className={styles.dock}
      aria-label="Sections"
      style={{ '--n': SECTIONS.length, '--i': Math.max(0, index) } as CSSProperties}
    >
      {index >= 0 && <i className={styles.indicator} />}
      {SECTIONS.map(({ key, label, title, icon: Icon }) => (
        <button
          key={key}
          type="button"
          className={cx(key === current && 'active')}
          title={title}
          aria-label={key === 'friends' && incoming ? friendsName : title}
          aria-current={key === current ? 'page' : undefined}
          onClick={() => onOpen(key)}
        >
          <Icon aria-hidden />
          {label}
          {key === 'friends' && <Badge count={incoming} />}
        </button>
      ))}
    </nav>
  );
}
