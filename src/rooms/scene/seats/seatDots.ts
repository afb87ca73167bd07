/*
 * Draws a ring over the seats as one set of points and finds the ring under the pointer. `rebuild`
 * lays out one point per seat and must run again when the layout's seats change, because `update`
 * writes colours by seat number. `update` works out in each frame which seats are free and how
 * strongly each ring shows. `under` relies on that set of free seats and on the stored positions.
 */
import {
  BufferAttribute,
  BufferGeometry,
  CanvasTexture,
  Color,
  DynamicDrawUsage,
  Points,
  PointsMaterial,
  Vector3,
} from 'three';
import { canvasOf } from '@/core/three/paint';
import { groundAt, type SceneState, seatOf } from '../sceneState';
import { SEAT_REACH } from './seats';

/** On the screen, however far away the seat is. */
const DOT_PIXELS = 44;
const NEAR = new Color('#ffe1a6');
const FAR = new Color('#ffffff');

export type SeatDots = ReturnType<typeof createSeatDots>;

/** A ring over each free seat, to click on. All of them are one draw. */
export function createSeatDots(state: SceneState) {
  const map = new CanvasTexture(
    canvasOf(64, 64, (context) => {
      context.beginPath();
      // The picture is 64 wide and drawn 44 pixels wide, so the visible ring has a radius of about
      // 6 pixels. The area that answers to the pointer reaches 22.
      context.arc(32, 32, 8.5, 0, Math.PI * 2);
      context.fillStyle = 'rgba(255,255,255,.12)';
      context.fill();
      context.strokeStyle = '#ffffff';
      context.lineWidth = 1.5;
      context.stroke();
    }),
  );
  const material = new PointsMaterial({
    map,
    size: DOT_PIXELS,
    sizeAttenuation: false,
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    fog: false,
    toneMapped: false,
  });
  const dots = new Points(new BufferGeometry(), material);
  // The points are one object, so they are drawn without a test of whether they are in view.
  dots.frustumCulled = false;
  dots.renderOrder = 2;
  state.scene.add(dots);
  const at = new Vector3();
  const attribute = (name: string) => dots.geometry.getAttribute(name) as BufferAttribute;
  // Kept apart from what is visible: while the person sits the rings are hidden, yet their seats
  // stay in here and can be found by `under`.
  const free = new Set<number>();
  let shown = 0;

  function rebuild() {
    const { layout } = state;
    const places = layout.seats.flatMap(([x, z], seat) => [x, layout.height(seat) + 0.85, z]);
    // Frees the old buffers on the graphics card, which replacing the geometry would not do.
    dots.geometry.dispose();
    dots.geometry = new BufferGeometry()
      .setAttribute('position', new BufferAttribute(new Float32Array(places), 3))
      .setAttribute(
        'color',
        new BufferAttribute(new Float32Array(layout.seats.length * 4), 4).setUsage(DynamicDrawUsage),
      );
  }
  rebuild();

  return {
    rebuild,
    // A getter, since a plain property would keep the number from the time of creation.
    get shown() {
      return shown;
    },

    update() {
      const { self, session, layout } = state;
      // People without a seat put null into the set, which matches no seat number.
      const taken = new Set([...session.avatars.values()].map((avatar) => seatOf(state, avatar)));
      const colours = attribute('color');
      shown = 0;
      for (const [seat, [x, z]] of layout.seats.entries()) {
        const isFree = !state.screenFocus && !taken.has(seat);
        if (isFree) free.add(seat);
        else free.delete(seat);
        const near = self && Math.hypot(x - self.x, z - self.z) < SEAT_REACH;
        const { r, g, b } = near ? NEAR : FAR;
        // Whoever sits wants to see the room, but may still be told why they can't change seats.
        const isShown = isFree && !state.seated;
        // Opacity is the fourth value: 0.95 within reach, 0.5 further off, and 0 hides a ring
        // without changing the number of points.
        colours.setXYZW(seat, r, g, b, isShown ? (near ? 0.95 : 0.5) : 0);
        if (isShown) shown++;
      }
      // Without this flag the new colours would not reach the graphics card.
      colours.needsUpdate = true;
    },

    /** The seat whose ring lies under a point of the canvas, unless something nearer hides it. */
    under(x: number, y: number, hidden: number): number | null {
      const { clientWidth, clientHeight } = state.canvas;
      const places = attribute('position');
      let best: number | null = null;
      // Only rings closer to the camera than `hidden` count, and each hit lowers the limit, so the
      // nearest ring wins where several overlap.
      let nearest = hidden;
      for (let seat = 0; seat < places.count; seat++) {
        if (!free.has(seat)) continue;
        at.fromBufferAttribute(places, seat);
        // Measured before `project`, which overwrites the vector with screen coordinates.
        const far = at.distanceTo(state.camera.position);
        at.project(state.camera);
        // Projected coordinates run from -1 to 1 with y upwards: on a canvas 900 wide, 0 becomes
        // 450.
        const [dx, dy] = [((at.x + 1) / 2) * clientWidth - x, ((1 - at.y) / 2) * clientHeight - y];
        if (at.z > 1 || far >= nearest || Math.hypot(dx, dy) > DOT_PIXELS / 2) continue;
        best = seat;
        nearest = far;
      }
      return best;
    },

    dispose() {
      dots.removeFromParent();
      dots.geometry.dispose();
      material.dispose();
      map.dispose();
    },
  };
}

/** Height of a seat's own floor, for what hangs over it. */
export const seatGround = (state: SceneState, seat: number): number => {
  // A seat that the layout doesn't have is treated as if it were at the origin.
  const [x, z] = state.layout.seats[seat] ?? [0, 0];
  return groundAt(state, x, z);
};
