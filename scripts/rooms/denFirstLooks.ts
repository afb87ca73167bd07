import { closedDoorWalls } from '@/core/den/denParts';
import { denStartingPlace } from '@/core/den/denStartingPlace';
import { DEN_PRESETS } from '@/core/den/presets';
import { eyeLens, gazeInDen } from '@/rooms/scene/camera/eyes';
// biome-ignore lint/style/noRestrictedImports: no alias leads to the server
import { DEMO_DENS } from '../../server/seed/dens';
import { settings } from '../pictures/openPage';
import type { RoomShot } from './denStage';

const EYE = 1.55;
const aspect = settings.width / settings.height;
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
    lens: eyeLens(aspect),
    from: [x, EYE, z],
    to: [x + Math.sin(heading), EYE + gazeInDen(aspect), z + Math.cos(heading)],
  }));
});
