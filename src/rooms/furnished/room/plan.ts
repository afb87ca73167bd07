import { denHalfSize, denPendant, denTvPlacement, denWindows } from '@/core/den/denParts';
import {
  CEILING_STYLES,
  DEFAULT_CEILING_COLOR,
  DEFAULT_WINDOW_POT_COLOR,
  DEN_MOODS,
  DEN_VIEWS,
  DEN_WEATHER,
  FLOOR_STYLES,
  WALL_STYLES,
  WOOD_CEILING_COLOR,
} from '@/core/den/styles';
import type { DenLayout } from '@/core/wire/den';

export type DenPlan = ReturnType<typeof planOf>;

/** A choice of that table; its usual one where a document names none, or one of another version. */
function choice<Key extends string>(table: Readonly<Record<Key, unknown>>, key?: string | null): Key {
  return (key && Object.hasOwn(table, key) ? key : Object.keys(table)[0]) as Key;
}

/** A Den as its builders need it: every part has its value. */
export function planOf(den: Readonly<DenLayout>) {
  const ceilingStyle = choice(CEILING_STYLES, den.ceilingStyle);
  return {
    half: denHalfSize(den),
    mood: DEN_MOODS[choice(DEN_MOODS, den.mood)],
    floor: den.floor,
    floorStyle: choice(FLOOR_STYLES, den.floorStyle),
    wall: den.wall,
    wallStyle: choice(WALL_STYLES, den.wallStyle),
    ceilingStyle,
    ceilingColor: den.ceilingColor ?? (ceilingStyle === 'wood' ? WOOD_CEILING_COLOR : DEFAULT_CEILING_COLOR),
    windows: denWindows(den),
    potColor: den.windowPlantPotColor ?? DEFAULT_WINDOW_POT_COLOR,
    pendant: denPendant(den),
    walls: den.walls ?? [],
    view: choice(DEN_VIEWS, den.view),
    weather: den.weather ? choice(DEN_WEATHER, den.weather) : undefined,
    tv: denTvPlacement(den),
    items: den.items,
  };
}
