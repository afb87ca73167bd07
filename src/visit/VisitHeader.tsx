/*
 * Draws the bar with the room's name, the head count and the close button; the count comes from
 * the visit store, everything else from the props.
 */
import { Sofa, Users, X } from 'lucide-react';
import { IconButton } from '@/core/ui/IconButton';
import type { LoungeProps } from './Lounge';
import styles from './VisitHeader.module.css';
import { useVisitStore } from './visitStore';

const CAPACITY = 12;

export function VisitHeader({ channelName, roomTheme, headerExtras, onClose }: LoungeProps) {
  // An empty list is read as not connected yet: at 0 the line says Connecting, from 1 on
  // Connected.
  const count = useVisitStore((state) => state.people.length);
  return (
    <header className={styles.header}>
      <div className={styles.pod}>
        <Sofa aria-hidden />
        <div>
          <h2>
            {roomTheme === 'Den' ? 'Den' : 'Lounge'} <span className="tag">ROOM</span>
          </h2>
          <p>
            {channelName} · {count ? 'Connected' : 'Connecting'}
          </p>
        </div>
      </div>
      {headerExtras}
      <div className={styles.pod}>
        <Users aria-hidden /> {count} / {CAPACITY}
        <IconButton icon={<X />} label="Close lounge" onClick={onClose} />
      </div>
    </header>
  );
}
