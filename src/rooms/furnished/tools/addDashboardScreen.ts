/*
 * Puts the dashboard picture on a plane and registers the plane, so that later words reach it.
 * `showDashboard` marks every registered screen as clickable or not, but repaints only through the
 * first one's texture, which relies on all of them using one canvas.
 */
import { type CanvasTexture, type Group, MeshBasicMaterial, PlaneGeometry } from 'three';
import { contextOf } from '@/core/three/paint';
import type { Vec3 } from '@/core/three/vec3';
import { paintDashboard } from '../painters/dashboard';
import { keptPicture } from './kept';
import type { DenTools } from './types';

const WELCOME = 'Your room, your people\nA private dashboard for the room owner';

/** All screens show the same. */
const pictureOf = (den: DenTools): CanvasTexture =>
  keptPicture(den, 'dashboard', 768, 384, (context) => paintDashboard(context, WELCOME, false));

export function addDashboardScreen(
  den: DenTools,
  parent: Group,
  width: number,
  height: number,
  position: Vec3,
) {
  const screen = den.mesh(
    new PlaneGeometry(width, height),
    den.track(new MeshBasicMaterial({ map: pictureOf(den) })),
    position,
    parent,
  );
  screen.name = 'den-dashboard-screen';
  screen.castShadow = false;
  den.enlist(den.registered.dashboards, screen);
  return screen;
}

/** Shows other words on every screen. Clicks open the dashboard only for its owner. */
export function showDashboard({ registered }: DenTools, text: string, canOpen: boolean) {
  for (const [n, screen] of registered.dashboards.entries()) {
    screen.userData.denDashboard = canOpen;
    const { map } = screen.material as MeshBasicMaterial;
    // The right to open is part of the key, because the painting depends on it too. A fresh
    // texture has no key, so the first call paints.
    const shown = `${canOpen} ${text}`;
    // Every edit of the room says it again.
    if (n || !map || map.userData.shown === shown) continue;
    map.userData.shown = shown;
    // Empty text brings the welcome words back.
    paintDashboard(contextOf(map.image as HTMLCanvasElement), text || WELCOME, canOpen);
    // Without this the graphics card keeps the old picture.
    map.needsUpdate = true;
  }
}
