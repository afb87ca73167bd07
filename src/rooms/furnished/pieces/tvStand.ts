/*
 * Builds a low cabinet with a television on it. The open middle is only a dark panel on a solid
 * body, and the console and games stand slightly out in front of it. The picture is drawn once
 * into a texture and shown on an unlit plane.
 */
import { MeshBasicMaterial, PlaneGeometry } from 'three';
import { drawTvHomeScreen } from '@/rooms/scene/television/drawTvHomeScreen';
import type { Piece } from '../tools/types';

export const tvStand: Piece =
  ({ box, handle, mesh, panelDoor, shade, srgbTexture, tableLegs, track, woodBox }) =>
  (group, _item, colour) => {
    tableLegs(group, 0.7, 0.16, 0.09, shade(colour, 0.7));
    woodBox([1.58, 0.4, 0.43], [0, 0.29, -0.005], colour, group);
    woodBox([1.62, 0.035, 0.47], [0, 0.5125, 0], shade(colour, 1.15), group, 0.01);
    for (const x of [-0.54, 0.54]) {
      panelDoor(group, 0.46, 0.34, [x, 0.29, 0.211], shade(colour, 1.15), 0.05);
      // Moves the handle 0.17 towards the middle on both sides, to x -0.37 and 0.37.
      handle(group, [x - Math.sign(x) * 0.17, 0.3, 0.232], 0.1, true);
    }
    // An open middle with the boxes that live under every television.
    box([0.58, 0.34, 0.006], [0, 0.29, 0.211], '#120d0a', 0, group);
    woodBox([0.58, 0.018, 0.02], [0, 0.29, 0.216], colour, group);
    box([0.34, 0.06, 0.02], [-0.06, 0.15, 0.22], '#22262e', 0.008, group);
    box([0.008, 0.008, 0.004], [0.08, 0.15, 0.232], '#65dfd1', 0, group, false, true);
    for (const [n, game] of ['#2e6fd8', '#c0452e', '#2f8f6a', '#d9a441', '#6e3d5c'].entries())
      box([0.022, 0.1, 0.015], [-0.2 + 0.025 * n, 0.352, 0.22], game, 0, group);
    box([0.5, 0.016, 0.2], [0, 0.538, -0.05], '#15171b', 0.008, group);
    box([0.16, 0.1, 0.03], [0, 0.59, -0.07], '#15171b', 0, group);
    box([1.1, 0.64, 0.035], [0, 0.95, -0.0525], '#101216', 0.008, group);
    const screen = mesh(
      new PlaneGeometry(1.04, 0.585),
      track(
        new MeshBasicMaterial({
          map: srgbTexture(512, 288, (context) => drawTvHomeScreen(context, 512, 288, 2, '')),
        }),
      ),
      [0, 0.952, -0.034],
      group,
    );
    screen.castShadow = false;
  };
