/*
 * Hangs a cork board in a wooden frame and fills it with the item's pinned photos. A missing or
 * empty list of pins gets five bare coloured pins instead.
 */
import { PlaneGeometry, RepeatWrapping } from 'three';
import { paintCork } from '../painters/cork';
import { keptPicture } from '../tools/kept';
import { pinPhotos } from '../tools/pinPhotos';
import type { Piece } from '../tools/types';

export const photoBoard: Piece =
  (den) =>
  (group, { pins }, colour) => {
    const { cylinder, mesh, ownMaterial, random, woodBox } = den;
    // Lifts the whole group, so the positions below are measured from the board's centre.
    group.position.y = 2.05;
    const cork = ownMaterial('plain');
    cork.map = cork.bumpMap = keptPicture(den, 'cork', 256, 256, (context) => paintCork(context, random));
    // Without this wrapping the cork would not tile: its edge pixels would be stretched over the
    // rest of the board.
    cork.map.wrapS = cork.map.wrapT = RepeatWrapping;
    // Six tiles over 3.32 and 2.6 over 1.44 are both about 0.55 long, so the grain isn't
    // distorted.
    cork.map.repeat.set(6, 2.6);
    cork.roughness = 1;
    cork.envMap = null;
    mesh(new PlaneGeometry(3.32, 1.44), cork, [0, 0, 0.012], group).castShadow = false;
    woodBox([3.36, 1.48, 0.02], [0, 0, -0.006], colour, group);
    for (const y of [-0.74, 0.74]) woodBox([3.42, 0.06, 0.05], [0, y, 0.005], colour, group, 0.008);
    for (const x of [-1.68, 1.68]) woodBox([0.06, 1.42, 0.05], [x, 0, 0.005], colour, group, 0.008);
    if (pins?.length) return pinPhotos(den, group, pins);
    // Pins that wait for pictures.
    for (const [n, pin] of ['#c0392b', '#e1b12c', '#2e86de', '#c0392b', '#e1b12c'].entries())
      cylinder(0.018, 0.012, 0.02, [-1.5 + 0.07 * n, 0.6 - 0.03 * (n % 2), 0.025], pin, group).rotation.x =
        Math.PI / 2;
  };
