import { type Material, MeshStandardMaterial } from 'three';
import { linearFade } from '@/core/three/paint';
import type { RoomKit } from '../kit/bakedRoomKit';

/** Velvet whose picture holds one fold: dark in the groove, bright on the crest. */
export function velvet(kit: RoomKit): Material {
  const map = kit.srgbTexture(128, 8, (context) => {
    const fold = linearFade(
      context,
      [0, 0, 128, 0],
      [
        [0, '#4a1a1e'],
        [0.3, '#8e3d3d'],
        [0.55, '#b4605a'],
        [0.8, '#7a3436'],
        [1, '#4a1a1e'],
      ],
    );
    context.fillStyle = fold;
    context.fillRect(0, 0, 128, 8);
  });
  map.wrapS = map.wrapT = 1000;
  map.anisotropy = 4;
  return kit.track(new MeshStandardMaterial({ map, roughness: 0.9 }));
}
