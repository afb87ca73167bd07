import { type Object3D, Vector3 } from 'three';
import { clamp, ease, mix, smoothstep } from '@/core/numbers';
import type { Legs } from './legs';
import type { Side, WALK_GAITS } from './poses';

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
/** And how fast at most, per step that is walked: a foot in the air would glide over the floor while its figure slows down. */
const ADAPTING_PER_STEP = 1.5;
/** Steps a second. Who would need more of them, because their legs are short, runs. */
const QUICKEST = 4;
/** Least share of a step for which a runner's foot stays on the floor. */
const BRIEFEST = 0.55;
/** Metres over the floor at which a runner's foot comes in. */
const SKIMMING = 0.006;
/** How far from where it belongs a foot may stay while the body turns away, in legs. */
const LEFT_BEHIND = 0.7;

/** Who stops brings one foot after the other below the hips, in this time, each this high over the floor in legs. */
const STOPPING_S = 0.4;
const STOPPING_LIFT = 0.05;

/** A foot keeps its place in the room while it is on the floor, whatever the figure does over it. */
interface Footing {
  /** In the room; null in the air. */
  print: Vector3 | null;
  /** From where the step alone would have it, in the root's frame. */
  off: Vector3;
  /** The same as it was when the foot left the floor, and how much of its way through the air was over then. */
  left: Vector3;
  since: number;
  /** How it was when the walk ended: away from where it stands, over the floor, and its pitch. */
  last: { away: Vector3; lift: number; pitch: number };
  /** How much of its way from there is over. */
  home: number;
}
const footing = (): Footing => ({
  print: null,
  off: new Vector3(),
  left: new Vector3(),
  since: 0,
  last: { away: new Vector3(), lift: 0, pitch: 0 },
  home: 1,
});

/**
 * Walks by the way over the floor, not by the clock: a foot that has landed stays where it is. Walkers have every foot on
 * the floor for half of the time, and their body as low as they need for that.
 */
export function createGait(root: Object3D, legs: Legs, style: (typeof WALK_GAITS)[number]) {
  const leg = legs.thigh + legs.shin;
  const size = leg / USUAL_LEG;
  const usualStep = 2 * legs.hipHeight * sin(style.swing);
  const usualSpeed = (usualStep * style.frequency) / PI;
  const bounce = style.bounce * size;
  let phase = 0;
  let step = usualStep;
  /** Share of a step for which its foot is on the floor: 1 for walkers. */
  let planted = 1;
  let walking = false;
  /** Without a way through the room there are no places to keep. */
  let travelling = false;
  const feet = { left: footing(), right: footing() };
  let sinceWalk = STOPPING_S;
  const here = new Vector3();

  const shareOf = (side: Side) => (phase / PI + (side === 'left' ? 1.5 : 0.5)) % 2;
  const airOf = (share: number) => (share - planted) / (2 - planted);

  /**
   * Where an ankle is, `share` counting from landing over leaving, at `planted`, to the next landing, at 2. While its sole
   * rolls over the floor, the foot keeps its `print`.
   */
  const foot = { ahead: 0, print: 0, height: 0, pitch: 0 };
  function place(share: number) {
    const long = min(1, step / leg);
    const [landing, leaving] = [-LANDING * long, LEAVING * long];
    const air = airOf(share);
    const done = share / planted;
    let [ahead, lift] = [AHEAD - done, 0];
    if (air < 0)
      foot.pitch = landing * (1 - smoothstep(0, 0.2, done)) + leaving * smoothstep(0.35, 1.1, done) ** 1.5;
    else {
      // It leaves and lands as fast as the floor passes by. Runners have no leg that long to land with.
      const pace = (2 - planted) / planted;
      ahead = AHEAD - 1 + air * (air * (4 + 2 * pace - (3 + pace) * air) - pace);
      const running = (1 - planted) / (1 - BRIEFEST);
      lift = leg * style.lift * (1 + running) * sin(PI * min(1, air * (1 + 0.4 * running)) ** 0.8);
      lift = max(lift, SKIMMING * min(1, 2 * running, 60 * (1 - air)));
      const left = leaving * smoothstep(0.35, 1.1, 1) ** 1.5;
      foot.pitch = mix(left, landing, ease(air)) + 0.25 * long * sin(PI * air) * (1 - air);
    }
    foot.print = legs.ankleAhead + step * ahead;
    foot.ahead = foot.print + legs.sole.advance(foot.pitch);
    foot.height = legs.sole.height(foot.pitch) + lift;
    return foot;
  }

  const stand = () =>
    Object.assign(foot, {
      ahead: legs.ankleAhead,
      print: legs.ankleAhead,
      height: legs.sole.height(0),
      pitch: 0,
    });

  /** How much deeper the body is between two steps than in the middle of one. */
  const dip = (share: number) => bounce * (1 - sin(PI * share));

  /** Height of the thigh joints at which the foot on the floor can be reached all through the step. */
  function highest() {
    let top = legs.hipHeight * (1 - style.stoop);
    for (let done = 0; done <= 1; done += 0.1) {
      const share = done * planted;
      const { ahead, height } = place(share);
      const reach = sqrt(max(0, (leg * LONGEST) ** 2 - ahead ** 2));
      top = min(top, height + reach + dip(share));
    }
    return top;
  }

  /** The foot that is in the air, or about to be, comes first. */
  function stop(dt: number) {
    if (walking) {
      sinceWalk = 0;
      const isLeftFirst = shareOf('left') > shareOf('right');
      feet.left.home = isLeftFirst ? 0 : -1;
      feet.right.home = isLeftFirst ? -1 : 0;
    }
    const way = (2 * min(dt, STOPPING_S - sinceWalk)) / STOPPING_S;
    sinceWalk += (way * STOPPING_S) / 2;
    for (const own of [feet.left, feet.right]) own.home = min(1, own.home + way);
  }

  /** As low as both feet can be reached from while they are on their way. */
  const stoppingSink = () =>
    max(
      0,
      ...[feet.left, feet.right].map(({ last, home }) => {
        const way = ease(clamp(home));
        const away = legs.ankleAhead + last.away.z * (1 - way);
        // Who stands has straight legs, and is there without a jolt.
        const reach = leg * mix(LONGEST, 1, way);
        return (1 - way) * (legs.hipHeight - legs.sole.height(0) - sqrt(max(0, reach ** 2 - away ** 2)));
      }),
    );

  /** Keeps a foot on its print, or brings it from there to its next place. */
  function settle(own: Footing, share: number, hip: Vector3) {
    const { off, left } = own;
    if (!travelling) {
      own.print = null;
      off.set(0, 0, 0);
      left.set(0, 0, 0);
      return;
    }
    const air = walking ? airOf(share) : -1;
    if (!walking) {
      const way = clamp(own.home);
      const left = 1 - ease(way);
      off.copy(own.last.away).multiplyScalar(left);
      foot.pitch = own.last.pitch * left;
      foot.height = legs.sole.height(foot.pitch) + own.last.lift * left + leg * STOPPING_LIFT * sin(PI * way);
    } else if (own.print) {
      root
        .worldToLocal(off.copy(own.print))
        .sub(here.set(hip.x, 0, foot.print))
        .setY(0);
      off.clampLength(0, LEFT_BEHIND * leg);
    }
    if (air < 0) {
      own.print = root.localToWorld((own.print ?? new Vector3()).set(hip.x, 0, foot.print).add(off));
      return;
    }
    if (own.print) {
      own.print = null;
      own.since = air;
      left.copy(off).divideScalar(1 - ease(air));
    }
    off.copy(left).multiplyScalar(1 - ease(air));
    // The first step of all begins in the middle.
    if (own.since < 0.2) return;
    const raised = Math.sqrt(clamp(4 * (air - own.since)));
    const lift = foot.height - legs.sole.height(foot.pitch);
    foot.pitch *= raised;
    foot.ahead = foot.print + legs.sole.advance(foot.pitch);
    foot.height = legs.sole.height(foot.pitch) + lift * raised;
  }

  return {
    /** From 0 for walkers to 1 for those who run as fast as their legs can. */
    get hurry() {
      return walking ? (1 - planted) / (1 - BRIEFEST) : 0;
    },
    /** Whether feet are where the walk, or its end, has them. */
    get isStepping() {
      return walking || sinceWalk < STOPPING_S;
    },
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
      travelling = !walks || walked !== undefined;
      if (travelling) root.updateWorldMatrix(true, false);
      if (!walks) {
        stop(dt);
        // The next walk starts on the right foot, and the left one leaves from beside it.
        phase = PI * (1.5 + AHEAD);
        walking = false;
        return;
      }
      const way = walked ?? usualSpeed * dt;
      if (!walking) {
        step = usualStep;
        planted = 1;
      }
      if (dt > 0) {
        const speed = way / dt;
        const longest = FARTHEST * leg;
        const wanted = clamp(usualStep * sqrt(speed / usualSpeed), 0.4 * usualStep, longest);
        const adapted = walking ? min(1, ADAPTING * dt, (ADAPTING_PER_STEP * way) / step) : 1;
        const share = (phase / PI + 0.5) % 1;
        const ahead = step * (AHEAD - share / planted);
        const isOnFloor = share < planted;
        step = mix(step, wanted, adapted);
        planted = mix(planted, clamp((QUICKEST * step) / speed, BRIEFEST, 1), adapted);
        // While steps change their length, the foot on the floor must not notice.
        const next = isOnFloor ? planted * (AHEAD - (ahead - way) / step) : share + (planted * way) / step;
        phase = (phase + PI * max(0, next - share)) % (2 * PI);
      }
      walking = true;
    },
    /** How far the body is below where it stands. */
    get sink() {
      if (!walking) return sinceWalk < STOPPING_S ? stoppingSink() : 0;
      const share = (phase / PI + 0.5) % 1;
      return legs.hipHeight - highest() + dip(share);
    },
    /**
     * Where thigh and shin have to point for a foot to be in its place, from a joint in the root's frame. Returns how much
     * the heel is raised, in radians.
     */
    reach(side: Side, hip: Vector3, upper: Vector3, lower: Vector3) {
      const share = shareOf(side);
      if (walking) place(share);
      else stand();
      const own = feet[side];
      settle(own, share, hip);
      if (walking) {
        own.last.away.set(own.off.x, 0, foot.ahead + own.off.z - legs.ankleAhead);
        own.last.lift = foot.height - legs.sole.height(foot.pitch);
        own.last.pitch = foot.pitch;
      }
      const below = hip.y - foot.height;
      const down = hypot(below, own.off.x);
      const along = foot.ahead + own.off.z - hip.z;
      const far = clamp(hypot(down, along), abs(legs.thigh - legs.shin) * 1.01 + 0.001, leg * 0.9995);
      const straight = atan2(along, down);
      const bend = (next: number, other: number) =>
        acos(clamp((next ** 2 + far ** 2 - other ** 2) / (2 * next * far), -1, 1));
      const thigh = straight + bend(legs.thigh, legs.shin);
      const shin = straight - bend(legs.shin, legs.thigh);
      const [aside, upright] = [own.off.x / down, below / down];
      upper.set(cos(thigh) * aside, -cos(thigh) * upright, sin(thigh));
      lower.set(cos(shin) * aside, -cos(shin) * upright, sin(shin));
      return foot.pitch;
    },
  };
}
