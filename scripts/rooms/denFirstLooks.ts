import { closedDoorWalls } from '@/core/den/denParts';
import { denStartingPlace } from '@/core/den/denStartingPlace';
import { DEN_PRESETS } from '@/core/den/presets';
// biome-ignore lint/style/noRestrictedImports: no alias leads to the server
import { DEMO_DENS } from '../../server/seed/dens';
import type { RoomShot } from './denStage';

const EYE = 1.55;
const DOWN = 0.12;
const DENS = [
  ...Object.values(DEN_PRESETS),
  { label: 'Dan', data: DEMO_DENS.dan ?? DEN_PRESETS.rooftop.data },
];

/** What people see who come into a Den, by day and by night. */
export const FIRST_LOOKS: RoomShot[] = DENS.flatMap(({ label, data }) => {
  const { x, z, heading } = denStartingPlace(data, []);
  return [11, 22].map((hour) => ({
    label: `${label}, ${hour}:00`,
    den: data,
    hour,
    tv: true,
    closed: [...closedDoorWalls(data)],
    lens: 75,
    from: [x, EYE, z],
    to: [x + Math.sin(heading), EYE - DOWN, z + Math.cos(heading)],
  }));
});
