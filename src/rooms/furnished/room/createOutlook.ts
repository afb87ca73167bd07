import { CanvasTexture, MeshBasicMaterial, SRGBColorSpace } from 'three';
import type { Disposable } from '@/core/three/assets';
import { canvasOf, contextOf } from '@/core/three/paint';
import { seededRandom } from '@/core/three/random';
import { paintWindowBackdrop } from '../painters/windowBackdrop';
import { type DenView, WINDOW_VIEW_SIZE } from '../painters/windowLands';
import {
  type DenWeather,
  drawDayGlow,
  drawWindowLife,
  drawWindowWeather,
  OVERLAY,
  type Particle,
} from '../painters/windowLife';
import { kept, keptPicture } from '../tools/kept';
import type { DenTools } from '../tools/types';
import { isNight } from './windowView';

export interface Weather {
  view: DenView;
  weather?: DenWeather | undefined;
  sky: string;
  /** The local hour, with minutes as a fraction. */
  hour: number;
}

export type Outlook = ReturnType<typeof createOutlook>;

const SEED = 4242;

/** Morning and evening colour the land. */
export const isLow = (hour: number) => hour < 7 || hour >= 17;

interface Air extends Disposable {
  texture: CanvasTexture;
  /** When it began to move, in seconds of the page's clock. */
  since: number;
}

const now = () => performance.now() / 1000;

/** The land and the air outside. All windows of a room look out on the same. */
export function createOutlook(den: DenTools, { view, weather, sky, hour }: Weather) {
  const night = isNight(sky);
  const low = isLow(hour);
  const { width, height } = WINDOW_VIEW_SIZE;
  const land = keptPicture(den, `land ${view} ${sky} ${low}`, width * 2, height * 2, (context) => {
    context.scale(2, 2);
    paintWindowBackdrop(context, view, sky, night, low, seededRandom(SEED));
  });
  // A storm goes on while somebody decorates: begun anew, it would flash at every edit.
  const air = kept(den, `air ${view} ${weather} ${night}`, (): Air => {
    const texture = new CanvasTexture(
      canvasOf(OVERLAY.width * 2, OVERLAY.height * 2, (context) => context.scale(2, 2)),
    );
    texture.colorSpace = SRGBColorSpace;
    return { texture, since: now(), dispose: () => texture.dispose() };
  });
  const far = den.track(new MeshBasicMaterial({ map: land }));
  const near = den.track(new MeshBasicMaterial({ map: air.texture, transparent: true, depthWrite: false }));

  const random = seededRandom(SEED);
  const particles: Particle[] = Array.from({ length: 70 }, () => ({
    x: OVERLAY.width * random(),
    y: OVERLAY.height * random(),
    s: 0.5 + random(),
    p: 2 * Math.PI * random(),
  }));
  const life = view === 'rain' && weather === 'clear' ? 'garden' : view;
  const context = contextOf(air.texture.image as HTMLCanvasElement);

  /** Draws the moving air anew. Without a time it goes on from where it was. */
  function move(at = hour, time = now() - air.since) {
    context.clearRect(0, 0, OVERLAY.width, OVERLAY.height);
    drawWindowLife(context, life, particles, time, night);
    drawDayGlow(context, at);
    if (weather) drawWindowWeather(context, weather, particles, time);
    air.texture.needsUpdate = true;
  }
  move();
  return { view, night, far, near, move };
}
