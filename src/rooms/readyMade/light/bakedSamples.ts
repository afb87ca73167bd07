/*
 * Collects one small mesh for each distinct kind of lit material in a room. It walks the lit
 * meshes, derives the baked material of each and keeps the first of every kind, on one of two
 * shared sheets. `lightRoom` hands the result out as part of its rehearsal.
 */
import { BufferAttribute, Mesh, PlaneGeometry } from 'three';
import { plainPicture } from '@/rooms/three/pictures';
import { isBroad, type RoomKit } from '../kit/bakedRoomKit';
import { finishOf } from '../kit/finish';
import { bakedMaterial, type RoomUniforms } from './bakedMaterial';
import { litMeshes, materialOf } from './pieces';

/** A sheet of each stuff that a room will be made of once it is lit, for the graphics card to get to know them. */
export function bakedSamples({ root, track }: RoomKit, uniforms: RoomUniforms): Mesh[] {
  // A plane has four corners, hence 4 x `colourSize` numbers for colour and 16 for light.
  const sheet = (colourSize: number) => {
    const made = track(new PlaneGeometry());
    made.setAttribute('color', new BufferAttribute(new Float32Array(4 * colourSize), colourSize));
    made.setAttribute('light', new BufferAttribute(new Float32Array(16), 4));
    return made.setAttribute('lightUv', made.getAttribute('uv'));
  };
  const [solid, fading] = [sheet(3), sheet(4)];
  const samples = new Map<string, Mesh>();
  for (const mesh of litMeshes(root)) {
    const { polished, ground } = mesh.userData;
    const hasPicture = isBroad(mesh) || (ground && root.userData.ground);
    const look = bakedMaterial(
      materialOf(mesh),
      uniforms,
      hasPicture
        ? { picture: plainPicture, polished, relief: Boolean(ground) }
        : { finish: finishOf(materialOf(mesh)) },
    );
    // Colours of four parts carry opacity as well, so these need the other sheet.
    const fades = hasPicture && mesh.geometry.getAttribute('color')?.itemSize === 4;
    const { defines, side, alphaTest, transparent, vertexColors } = look;
    // Two looks with equal keys count as one kind; for `alphaTest` only being above zero matters.
    const kind = JSON.stringify([defines, side, alphaTest > 0, transparent, vertexColors, fades]);
    if (!samples.has(kind)) samples.set(kind, new Mesh(fades ? fading : solid, track(look)));
  }
  return [...samples.values()];
}
