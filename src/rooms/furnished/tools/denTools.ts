import { shade } from '@/core/three/colour';
import type { RoomKit } from '../kit/liveRoomKit';
import type { RoomLight } from '../kit/roomLight';
import { glazing } from './glass';
import { joinery } from './joinery';
import { lighting } from './lighting';
import { planting } from './planting';
import type { Registrations } from './types';
import { upholstering } from './upholstering';

/** The tools that furniture builders share. One set for each room. */
export function createDenTools(kit: RoomKit, light: RoomLight, say: (text: string) => void) {
  const registered: Registrations = {
    fires: [],
    recordPlayers: [],
    dashboards: [],
    rugs: { below: 0, all: 0 },
  };
  return {
    ...kit,
    light,
    /** Tells the person of a trouble that leaves the room usable. */
    say,
    registered,
    shade,
    glass: glazing(kit),
    ...lighting(kit),
    ...upholstering(kit),
    ...planting(kit),
    ...joinery(kit),
  };
}
