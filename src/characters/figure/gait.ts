import type { Vector3 } from 'three';
import { clamp, ease, mix, smoothstep } from '@/core/numbers';
import type { Legs } from './legs';
import type { WALK_GAITS } from './poses';

const { PI, abs, acos, atan2, cos, hypot, max, min, sin, sqrt } = Math;

/** Of a leg: straight ones would snap back. */
const LONGEST = 0.985;
/** Longest step, in legs. */
const FARTHEST = 1.25;
/** A step reaches less far ahead of the hips than it stays behind them. */
const AHEAD = 0.4;
/** Radians by which the toes are up when a foot lands, and the heel when it leaves, in steps as long as a leg. */
const LANDING = 0.3;
const LEAVING = 0.95;
/** The gaits are written for legs of this length, in metres. */
const USUAL_LEG = 0.8;
/** How fast the length of the steps follows the speed, per second. */
const ADAPTING = 4;

/**
 * Walks by the way over the floor, not by the clock: a foot that has landed stays where it is. Every foot is on the floor
 * for half of the time, and the body as low as it needs for that.
 */
export function createGait(legs: Legs, style: (typeof WALK_GAITS)[number]) {
  const leg = legs.thigh + legs.shin;
  const size = leg / USUAL_LEG;
  const usualStep = 2 * legs.hipHeight * sin(style.swing);
  const usualSpeed = (usualStep * style.frequency) / PI;
  const bounce = style.bounce * size;
  let phase = 0;
  let step = usualStep;
  let walking = false;

  /** Where an ankle is, `share` counting from landing over leaving, at 1, to the next landing, at 2. */
  const foot = { ahead: 0, height: 0, pitch: 0 };
  function place(share: number) {
    const long = min(1, step / leg);
    const [landing, leaving] = [-LANDING * long, LEAVING * long];
    const air = share - 1;
    let [ahead, lift] = [AHEAD - share, 0];
    if (air < 0)
      foot.pitch = landing * (1 - smoothstep(0, 0.2, share)) + leaving * smoothstep(0.35, 1.1, share) ** 1.5;
    else {
      // It leaves and lands as fast as the floor passes by.
      ahead = AHEAD - 1 + air * (air * (6 - 4 * air) - 1);
      lift = leg * style.lift * sin(PI * air ** 0.8);
      const left = leaving * smoothstep(0.35, 1.1, 1) ** 1.5;
      foot.pitch = mix(left, landing, ease(air)) + 0.25 * long * sin(PI * air) * (1 - air);
    }
    foot.ahead = legs.ankleAhead + step * ahead + legs.sole.advance(foot.pitch);
    foot.height = legs.sole.height(foot.pitch) + lift;
    return foot;
  }

  const stand = () => Object.assign(foot, { ahead: legs.ankleAhead, height: legs.sole.height(0), pitch: 0 });

  /** How much deeper the body is between two steps than in the middle of one. */
  const dip = (share: number) => bounce * (1 - sin(PI * share));

  /** Height of the thigh joints at which the foot on the floor can be reached all through the step. */
  function highest() {
    let top = legs.hipHeight * (1 - style.stoop);
    for (let share = 0; share <= 1; share += 0.1) {
      const { ahead, height } = place(share);
      const reach = sqrt(max(0, (leg * LONGEST) ** 2 - ahead ** 2));
      top = min(top, height + reach + dip(share));
    }
    return top;
  }

  return {
    /** The left foot lands at π/2, the right one at 3π/2. */
    get phase() {
      return phase;
    },
    /** From -1 to 1, the left leg ahead at 1. */
    get stride() {
      return sin(phase);
    },
    /** `walked` metres since the last picture; without them it keeps to its own pace. */
    advance(walks: boolean, dt: number, walked?: number) {
      if (!walks) {
        // The next walk starts with the feet side by side.
        phase = 0;
        walking = false;
        return;
      }
      const way = walked ?? usualSpeed * dt;
      if (!walking) step = usualStep;
      if (dt > 0) {
        const speed = way / dt;
        const wanted = clamp(usualStep * sqrt(speed / usualSpeed), 0.4 * usualStep, FARTHEST * leg);
        const before = step;
        step = walking ? mix(step, wanted, min(1, ADAPTING * dt)) : wanted;
        // While steps change their length, the foot on the floor must not notice.
        const share = (phase / PI + 0.5) % 1;
        const drift = walking ? (step - before) * (AHEAD - share) : 0;
        phase += (PI * max(0, way + drift)) / step;
        phase %= 2 * PI;
      }
      walking = true;
    },
    /** How far the body is below where it stands. */
    get sink() {
      if (!walking) return 0;
      const share = (phase / PI + 0.5) % 1;
      return legs.hipHeight - highest() + dip(share);
    },
    /**
     * Where thigh and shin have to point for a foot to be in its place, from a joint `hipHeight` above the floor and so far
     * ahead. Returns how much the heel is raised, in radians.
     */
    reach(side: 'left' | 'right', hipHeight: number, hipAhead: number, upper: Vector3, lower: Vector3) {
      const share = (phase / PI + (side === 'left' ? 1.5 : 0.5)) % 2;
      const { ahead, height, pitch } = walking ? place(share) : stand();
      const [down, along] = [hipHeight - height, ahead - hipAhead];
      const far = clamp(hypot(down, along), abs(legs.thigh - legs.shin) * 1.01 + 0.001, leg * 0.9995);
      const straight = atan2(along, down);
      const bend = (next: number, other: number) =>
        acos(clamp((next ** 2 + far ** 2 - other ** 2) / (2 * next * far), -1, 1));
      const thigh = straight + bend(legs.thigh, legs.shin);
      const shin = straight - bend(legs.shin, legs.thigh);
      upper.set(0, -cos(thigh), sin(thigh));
      lower.set(0, -cos(shin), sin(shin));
      return pitch;
    },
  };
}
