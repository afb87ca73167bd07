import { Armchair } from 'lucide-react';
import type { CSSProperties } from 'react';
import { roomThemeLabel } from '@/core/rooms/roomThemeLabels';
import { cx } from '@/core/ui/cx';
import type { RoomTheme } from '@/core/wire/servers';
import { OpeningCard } from '../OpeningCard';
import { useVisitStore } from '../visitStore';
import styles from './OpeningVeil.module.css';

/** Wall, floor and light of each theme, as they will be. */
const COLOURS: Partial<Record<RoomTheme, [wall: string, floor: string, light: string]>> = {
  Lounge: ['#a99f90', '#a67f5c', '#ffe9c4'],
  NightLounge: ['#4a2340', '#3a2028', '#c9609a'],
  GameRoom: ['#39424e', '#5b4636', '#ffd9a0'],
  Campfire: ['#16222c', '#26301f', '#ff9a4a'],
  Cinema: ['#2a1418', '#1c1014', '#b8525a'],
};
const OTHERS = ['#2f4a44', '#6b4c39', '#ffd48a'] as const;

/** The room's own colours, until its picture fades in. A Den has a card of its own over them. */
export function OpeningVeil({ roomTheme }: { roomTheme: RoomTheme }) {
  const isDrawn = useVisitStore((state) => state.isDrawn);
  const [wall, floor, light] = COLOURS[roomTheme] ?? OTHERS;
  return (
    <div
      className={cx(styles.veil, isDrawn && styles.gone)}
      style={{ '--wall': wall, '--floor': floor, '--light': light } as CSSProperties}
    >
      {!isDrawn && roomTheme !== 'Den' && (
        <OpeningCard
          icon={<Armchair aria-hidden />}
          title="Opening your room..."
          note={roomThemeLabel(roomTheme)}
        />
      )}
    </div>
  );
}
