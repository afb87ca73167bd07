/*
 * Places two alternative sets of meshes in a wall's frame, using the outlook's two materials for
 * both, and returns a switch that shows one set and hides the other. The backdrop and props are
 * visible at first, the flat panes hidden.
 */
import { type Group, type Mesh, MeshBasicMaterial, PlaneGeometry } from 'three';
import { seededRandom } from '@/core/three/random';
import type { Vec3 } from '@/core/three/vec3';
import type { DenTools } from '../tools/types';
import type { Outlook } from './createOutlook';
import { windowProps } from './windowProps';

interface Pane {
  x: number;
  y: number;
  z: number;
  width: number;
  height: number;
}

/**
 * What one wall's windows look out on: painted land far away, things that stand nearer, and a thin layer of
 * moving air before it. From above, flat panes in the windows show the same picture.
 */
export function buildWindowView(
  den: DenTools,
  frame: Group,
  { view, night, far, near }: Outlook,
  centre: Vec3,
  windows: Pane[],
  width = 22,
) {
  const away: Mesh[] = [];
  const panes: Mesh[] = [];
  const lay = (geometry: PlaneGeometry, look: MeshBasicMaterial, at: Vec3, list: Mesh[]) => {
    const made = den.mesh(geometry, look, at, frame);
    // The wall stands at positive z, so the planes turn round to face the room. This also mirrors
    // their x, which the texture sums below allow for.
    made.rotation.y = Math.PI;
    made.castShadow = made.receiveShadow = false;
    made.name = 'window-view';
    list.push(made);
    return made;
  };
  const [x, y, z] = centre;
  lay(new PlaneGeometry(width, 9), far, centre, away);
  lay(new PlaneGeometry(width, 9), near, [x, y, z - 0.05], away);
  for (const pane of windows)
    for (const [look, lift] of [
      [far, 0],
      [near, 0.002],
    ] as const) {
      const seen = new PlaneGeometry(pane.width, pane.height);
      const uv = seen.getAttribute('uv');
      // Each pane takes its own slice of the picture, so neighbouring windows continue one
      // another. At the default width the divisor is 12: a pane at x = 1, 2 wide, gets u from 0.33
      // to 0.5. The v values stay, so it shows the picture's full height.
      for (let i = 0; i < 4; i++)
        uv.setX(i, 0.5 - (pane.x - (uv.getX(i) - 0.5) * pane.width) / ((width * 12) / 22));
      lay(seen, look, [pane.x, pane.y, pane.z - lift], panes).visible = false;
    }
  const props = den.mesh(
    windowProps(view, night, z - 3.5, seededRandom(4242)),
    den.track(new MeshBasicMaterial({ vertexColors: true })),
    [0, 0, 0],
    frame,
  );
  props.castShadow = props.receiveShadow = false;
  props.name = 'window-view';
  away.push(props);
  return {
    setOverview(on: boolean) {
      for (const mesh of away) mesh.visible = !on;
      for (const mesh of panes) mesh.visible = on;
    },
  };
}
