import { isDoorWall } from '@/core/den/denParts';
import { DEN_ITEM_ACTIONS } from '@/core/den/itemOptions';
import type { DenLayout } from '@/core/wire/den';
import type { Usable } from '../seats/seatPrompt';
import type { VisitSceneOptions } from '../visitScene';

export interface DenUse extends Usable {
  /** Leaves the mouse with the room: nothing opens that would need it. */
  instant?: boolean;
  /** Only for whom the dashboard opens. */
  dashboard?: boolean;
  /** The tank's place among the Den's items, where it feeds fish. */
  feeds?: number;
  /** A door's label follows the door. */
  door?: number;
  use(): void;
}

type Offers = Pick<VisitSceneOptions, 'onDenMusic' | 'onDenAction' | 'onDenBoard' | 'onDashboardOpen'>;

const DASHBOARD_HEIGHTS: Partial<Record<string, number>> = { desk: 1.3, socialRadar: 2.7 };

export const doorMiddle = ({ walls }: Pick<DenLayout, 'walls'>, door: number) => {
  const { x1 = 0, x2 = 0, z1 = 0, z2 = 0 } = walls?.[door] ?? {};
  return { x: (x1 + x2) / 2, z: (z1 + z2) / 2 };
};

/** Everything in a Den that somebody near it can use. */
export function denUses(
  den: Readonly<DenLayout>,
  { onDenMusic, onDenAction, onDenBoard, onDashboardOpen }: Offers,
  toggleDoor: (door: number) => void,
): DenUse[] {
  const things = den.items.flatMap(({ type, x, z }, index): DenUse[] => {
    const action = DEN_ITEM_ACTIONS[type];
    if (onDenMusic && (type === 'recordPlayer' || type === 'jukebox'))
      return [{ x, y: 1.1, z, label: '🎵 Play music', use: onDenMusic }];
    if (onDenAction && action) {
      const instant = action.action === 'confetti' || action.action === 'feed';
      const use = () => onDenAction(action.action, index);
      const feeds = action.action === 'feed' ? { feeds: index } : {};
      return [{ x, y: 1.1, z, label: action.use, instant, ...feeds, use }];
    }
    if (onDenBoard && type === 'photoBoard')
      return [{ x, y: 2.1, z, label: '🖼️ View photos', use: () => onDenBoard(index) }];
    const high = DASHBOARD_HEIGHTS[type];
    if (onDashboardOpen && high)
      return [{ x, y: high, z, label: '📡 Open dashboard', dashboard: true, use: onDashboardOpen }];
    return [];
  });
  const doors = (den.walls ?? []).flatMap((wall, door): DenUse[] =>
    isDoorWall(wall)
      ? [{ ...doorMiddle(den, door), y: 1.6, label: '', door, instant: true, use: () => toggleDoor(door) }]
      : [],
  );
  return [...things, ...doors];
}
