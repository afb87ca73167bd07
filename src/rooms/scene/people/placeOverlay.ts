import type { PerspectiveCamera } from 'three';
import { type AvatarView, PILL_METRES } from './avatarView';

/** From further off, names stay as large as they can still be read. */
const LEAST_PILL_PIXELS = 20;
/** Until the figure is there. */
const USUAL_DROP = 0.9;
/** The head of a figure that lies is behind its feet. */
const LYING = { lower: 1.45, behind: 1.3 };
const UNDER_NAME = 2;
const SETTLE_PER_SECOND = 8;

/** Keeps a person's name and all above it over their head, and readable. `pixels` is the picture's height. */
export function placeOverlay(
  { group, overlay, lift, body }: AvatarView,
  pose: 'stands' | 'sits' | 'lies',
  camera: PerspectiveCamera,
  pixels: number,
  dt: number,
): void {
  const far = camera.position.distanceTo(group.position);
  const metre = (pixels * camera.zoom) / (2 * far * Math.tan((camera.fov * Math.PI) / 360));
  const scale = Math.max(1, LEAST_PILL_PIXELS / (PILL_METRES * metre));
  const { lower, behind } =
    pose === 'lies' ? LYING : { lower: pose === 'sits' ? (body?.seatedDrop ?? USUAL_DROP) : 0, behind: 0 };
  const share = Math.min(1, dt * SETTLE_PER_SECOND);
  // What grows with the distance grows upwards, away from the face.
  const foot = UNDER_NAME + lift;
  const before = overlay.position.y - foot * (1 - overlay.scale.y);
  overlay.scale.setScalar(scale);
  overlay.position.y = before + (-lower - before) * share + foot * (1 - scale);
  overlay.position.z += (-behind - overlay.position.z) * share;
}
