import { MathUtils, Ray, Vector2, Vector3 } from 'three';
import { ease } from '@/core/numbers';
import { isReducedMotion } from '@/core/presence/quietMotion';
import { groundAt, type SceneState, seatOf, throughOwnEyes } from '../sceneState';
import type { Television } from '../television/television';
import type { RoomView } from '../visitScene';
import { distanceToWall } from './beforeWalls';
import { type CameraPreset, cameraPresetFor, FOLLOW_CAMERA, overviewOf } from './cameraPresets';
import { eyeLens, gazeInDen } from './eyes';
import { clearDistance } from './holdBack';
import { createTvSight } from './tvSight';

const EYE = { standing: 1.55, seated: 1.12, aboveSeat: 0.57 };
/** The camera stands this far behind the point it turns about, when looking through one's own eyes. */
const EYE_DISTANCE = 0.05;

/**
 * People stand and sit at round places, as corners of the ground do. Some drivers lose the whole surface of a triangle
 * when a corner lies exactly beside a level eye, so the eye keeps a hair away from such places.
 */
const ASIDE = 0.0007;

const SEATED_LENS = 43;
/** Ways round whoever sits, in radians, the straight one first. */
const LOOKS_PAST = [0, 0.3, -0.3, 0.6, -0.6, 0.9, -0.9, 1.2, -1.2];
/** Seen from above, it shows the people round; level or from below, only as far as a television needs it. */
const SEATED_TILTS = [0.12, 1.45] as const;
/** Nearer below a roof, its beams would hide the person. */
const BELOW_ROOF = 0.75;
const TRANSITION_MS = 450;
/** A wall that begins or ends behind the person changes the free distance by more than this at once. */
const WALL_END_METRES = 0.4;
/** How fast the camera then follows, as for `damp`. An opening that one only passes hardly moves it. */
const GLIDE = { forward: 12, back: 0.4 };
/** Steps and hills lift the eye within about 120 ms, not at once. */
const STEP_SECONDS = 0.04;

interface Transition {
  start: number | null;
  from: { position: Vector3; target: Vector3; shift: Vector2 };
  to: { position: Vector3; target: Vector3 };
}

export type SceneCamera = ReturnType<typeof createSceneCamera>;

/** Where the person looks from: behind their avatar, through its eyes, over a table, or from above. */
export function createSceneCamera(state: SceneState, tv: Television) {
  const { camera, controls } = state;
  const eye = new Vector3();
  const look = new Vector3();
  const sight = new Ray();
  const seatEye = new Vector3();
  const tvSight = createTvSight(state, tv);
  /** Of the picture, towards the television that somebody watches. */
  const shift = new Vector2();
  const wanted = new Vector2();
  let preset: CameraPreset = cameraPresetFor(state.theme, state.halfSize);
  let transition: Transition | null = null;
  let floor: number | null = null;
  /** How many times as far off the camera would stand without the leaves that hold it back. */
  let heldBack = 1;
  /** How far off inner walls let it stand, and what it still has to glide to get there. */
  let wallDistance = Number.NaN;
  let glide = 0;

  const heading = () => {
    const seat = state.self && seatOf(state, state.self);
    return seat === null ? (state.self?.heading ?? 0) : state.layout.heading(seat);
  };
  const ground = () => (state.self ? groundAt(state, state.self.x, state.self.z) : 0);
  /** The seat from which the person watches television; null when they stand or sit elsewhere. */
  const tvSeat = () => {
    const seat = state.self && !state.tableFocus ? seatOf(state, state.self) : null;
    return seat !== null && tvSight.isBefore(seat) ? seat : null;
  };
  const mostSeated = () => (state.tableFocus ? 4 : preset.seatedMost);
  const aspectZoom = () =>
    state.theme === 'Den' && state.view === 'overview'
      ? Math.min(1.35, camera.aspect / 0.75)
      : Math.min(1, camera.aspect / 1.35);

  /** Updates the controls without what is left of an earlier swing. */
  function settle() {
    heldBack = 1;
    const { enableDamping } = controls;
    controls.enableDamping = false;
    controls.update();
    controls.enableDamping = enableDamping;
  }

  function limit([nearest, farthest]: readonly number[], [highest, lowest]: readonly number[]) {
    controls.minDistance = nearest as number;
    controls.maxDistance = farthest as number;
    controls.minPolarAngle = highest as number;
    controls.maxPolarAngle = lowest as number;
  }

  function setLens(lens: number, zoom: number) {
    if (camera.fov === lens && camera.zoom === zoom) return;
    camera.fov = lens;
    camera.zoom = zoom;
    camera.updateProjectionMatrix();
  }

  /** Moves the picture to the film, the given part of the way from where it was. */
  function shiftLens(from = shift, share = 1) {
    const watches = state.view === 'follow' && !state.screenFocus && tvSeat() !== null;
    if (watches) tvSight.shift(wanted);
    else wanted.set(0, 0);
    shift.lerpVectors(from, wanted, share);
    const { aspect } = camera;
    if (shift.lengthSq() > 0) camera.setViewOffset(aspect, 1, shift.x * aspect, shift.y, aspect, 1);
    else if (camera.view?.enabled) camera.clearViewOffset();
  }

  function ownEye(): Vector3 {
    const { self, layout } = state;
    const seat = self && seatOf(state, self);
    if (!self) return eye.set(0, EYE.standing, 0);
    if (seat === null) return eye.set(self.x + ASIDE, (floor ?? ground()) + EYE.standing, self.z + ASIDE);
    const [x, z] = layout.seats[seat] as readonly [number, number];
    if (layout.lying?.(seat)) {
      const h = layout.heading(seat);
      return eye.set(x - Math.sin(h) * 1.5, ground() + layout.height(seat) + 0.3, z - Math.cos(h) * 1.5);
    }
    const height = layout.ground ? ground() + EYE.seated : layout.height(seat) + EYE.aboveSeat;
    eye.set(x + ASIDE, height, z + ASIDE);
    if (tvSeat() === null) return eye;
    eye.y += tvSight.stretch(seat, eye);
    behindSeat(seat, seatEye);
    return eye.lerp(seatEye, tvSight.leanBack(eye, seatEye));
  }

  function placeBehind() {
    const h = heading();
    floor = ground();
    wallDistance = Number.NaN;
    glide = 0;
    if (throughOwnEyes(state)) {
      camera.position.copy(ownEye());
      const gaze = state.theme === 'Den' && !state.seated ? gazeInDen(camera.aspect) : 0;
      if (tvSeat() === null) look.set(Math.sin(h), gaze, Math.cos(h));
      else tvSight.gaze(look);
      controls.target.copy(eye).add(look.setLength(EYE_DISTANCE));
      return;
    }
    controls.target.set(state.self?.x ?? 0, FOLLOW_CAMERA.target + floor, state.self?.z ?? 0);
    const { distance, rise } = FOLLOW_CAMERA;
    camera.position
      .copy(controls.target)
      .add(look.set(-Math.sin(h) * distance, rise, -Math.cos(h) * distance));
  }

  function applyLimits() {
    const { seated } = state;
    const watching = tvSeat();
    if (throughOwnEyes(state)) {
      limit([EYE_DISTANCE, EYE_DISTANCE], [0.3, Math.PI - 0.3]);
      const lens = eyeLens(camera.aspect);
      setLens(watching === null ? lens : tvSight.lensFrom(ownEye(), lens), 1);
    } else if (watching !== null) {
      limit([2, mostSeated()], [SEATED_TILTS[0], Math.PI / 2]);
      setLens(tvSight.lensFrom(behindSeat(watching, seatEye), SEATED_LENS), 1);
    } else if (seated) {
      limit([2, mostSeated()], SEATED_TILTS);
      setLens(SEATED_LENS, aspectZoom());
    } else {
      limit(FOLLOW_CAMERA.distances, FOLLOW_CAMERA.tilts);
      setLens(FOLLOW_CAMERA.lens, 1);
    }
  }

  function behindSeat(seat: number, to: Vector3): Vector3 {
    const { layout } = state;
    const [x, z] = layout.seats[seat] as readonly [number, number];
    const h = layout.heading(seat);
    const [back, rise] = layout.lying?.(seat) ? [-2.2, 2.6] : [3, 3];
    const highest = (layout.roof?.(seat) ?? Number.POSITIVE_INFINITY) - BELOW_ROOF;
    to.set(x - Math.sin(h) * back, Math.min(ground() + rise, highest), z - Math.cos(h) * back);
    preset.bounds?.clampPoint(to, to);
    sight.origin.set(x, to.y, z);
    sight.lookAt(to);
    const far = sight.origin.distanceTo(to);
    return sight.at(Math.min(far, distanceToWall(state.walls, sight)), to);
  }

  function placeAtSeat(seat: number) {
    const { layout } = state;
    const [x, z] = layout.seats[seat] as readonly [number, number];
    const h = layout.heading(seat);
    const [ahead, height] = layout.lying?.(seat) ? [-0.8, layout.height(seat) + 0.3] : [0.8, 1];
    behindSeat(seat, camera.position);
    controls.target.set(x + Math.sin(h) * ahead, ground() + height, z + Math.cos(h) * ahead);
    if (tvSeat() === null) return;
    const far = camera.position.distanceTo(controls.target);
    controls.target.copy(camera.position).add(tvSight.gaze(look).setLength(far));
  }

  /** Moves softly to where somebody looks from who just sat down or got up. */
  function frameSeat() {
    // As it is seen now: the new limits may already move it, through a wall.
    const from = { position: camera.position.clone(), target: controls.target.clone(), shift: shift.clone() };
    settle();
    const seat = state.self && seatOf(state, state.self);
    if (state.tableFocus && seat !== null) {
      controls.target.set(...state.tableFocus.target);
      camera.position.set(...state.tableFocus.position);
    } else if (seat === null || throughOwnEyes(state)) placeBehind();
    else placeAtSeat(seat);
    if (seat !== null && state.self) lookPastLeaves(state.self);
    if (seat === null && preset.bounds && !throughOwnEyes(state)) stayInside(preset.bounds, 0);
    stayBeforeLeaves();
    if (isReducedMotion()) return;
    transition = {
      start: null,
      from,
      to: { position: camera.position.clone(), target: controls.target.clone() },
    };
    camera.position.copy(from.position);
    controls.target.copy(from.target);
    controls.enabled = false;
  }

  function moveOn({ from, to }: Transition, time: number, start: number) {
    const part = Math.min(1, (time - start) / TRANSITION_MS);
    const share = ease(part);
    camera.position.lerpVectors(from.position, to.position, share);
    controls.target.lerpVectors(from.target, to.target, share);
    camera.lookAt(controls.target);
    shiftLens(from.shift, share);
    if (part < 1) return;
    transition = null;
    controls.enabled = state.inputEnabled && !state.screenFocus;
    settle();
  }

  /** How far off the camera may stand along `sight`, without a jump where an inner wall begins or ends. */
  function beforeInnerWalls(dt: number) {
    const free = Math.min(FOLLOW_CAMERA.distances[1], distanceToWall(state.walls, sight));
    const nearer = wallDistance - free;
    if (Math.abs(nearer) > WALL_END_METRES || (nearer > 0 && glide < 0)) glide += nearer;
    wallDistance = free;
    glide = MathUtils.damp(glide, 0, glide > 0 ? GLIDE.forward : GLIDE.back, dt);
    return free + glide;
  }

  /** Walls push the camera towards the person, so that it never looks in from outside or from the next room. */
  function stayInside(bounds: NonNullable<CameraPreset['bounds']>, dt: number) {
    sight.origin.copy(controls.target);
    sight.direction.copy(camera.position).sub(controls.target);
    const far = sight.direction.length();
    sight.direction.normalize();
    if (!sight.intersectBox(bounds, look)) return;
    const room = Math.min(look.distanceTo(controls.target), beforeInnerWalls(dt)) - 0.18;
    if (room < far)
      camera.position.copy(controls.target).addScaledVector(sight.direction, Math.max(0.2, room));
  }

  const standOff = (share: number) =>
    camera.position.sub(controls.target).multiplyScalar(share).add(controls.target);

  const clear = () => clearDistance(state.crowns, controls.target, camera.position);

  /** Trees may stand right behind a seat: its person is then seen from beside them. */
  function lookPastLeaves({ x, z }: { x: number; z: number }) {
    if (!state.crowns.length || throughOwnEyes(state) || state.tableFocus) return;
    const middle = new Vector3(x, 0, z);
    const places = [camera.position, controls.target].map(
      (place) => [place, place.clone().sub(middle)] as const,
    );
    const turnTo = (turn: number) => {
      for (const [place, straight] of places)
        place.copy(straight).applyAxisAngle(camera.up, turn).add(middle);
    };
    let best = { turn: 0, far: 0 };
    for (const turn of LOOKS_PAST) {
      turnTo(turn);
      const far = clear();
      if (far > best.far + 0.1) best = { turn, far };
    }
    turnTo(best.turn);
  }

  function stayBeforeLeaves() {
    if (state.view !== 'follow' || state.screenFocus || state.tableFocus || throughOwnEyes(state)) return;
    heldBack = camera.position.distanceTo(controls.target) / clear();
    if (heldBack > 1) standOff(1 / heldBack);
  }

  return {
    placeBehind,
    applyLimits,
    frameSeat,
    settle,
    aspectZoom,
    setLens,
    get moving() {
      return transition !== null;
    },
    /** Whoever watches a film comes back to where the move led, not to a place on its way. */
    stopMoving() {
      if (transition) {
        camera.position.copy(transition.to.position);
        controls.target.copy(transition.to.target);
      }
      transition = null;
    },

    setView(view: RoomView) {
      settle();
      state.view = view;
      transition = null;
      controls.enabled = state.inputEnabled;
      if (view === 'overview') {
        const { target, position, distances, tilts } = overviewOf(state.theme, state.halfSize);
        setLens(SEATED_LENS, aspectZoom());
        controls.target.set(...target);
        camera.position.set(...position);
        limit(distances, tilts);
      } else {
        placeBehind();
        applyLimits();
        if (state.seated) frameSeat();
      }
      settle();
    },

    /** The picture or the room has another size. */
    resize() {
      preset = cameraPresetFor(state.theme, state.halfSize);
      if (state.screenFocus) return;
      if (state.view === 'overview') setLens(SEATED_LENS, aspectZoom());
      else applyLimits();
      shiftLens();
    },

    update(dt: number, time: number) {
      const { self, view, screenFocus } = state;
      const standing = view === 'follow' && self !== null && !state.seated && !screenFocus;
      const level = ground();
      floor = floor === null ? level : MathUtils.damp(floor, level, 1 / STEP_SECONDS, dt);
      if (transition) {
        transition.start ??= time;
        moveOn(transition, time, transition.start);
        // Its end is a frame like any other: the controls have just moved the camera off from the person.
        if (transition) return;
      }
      if (throughOwnEyes(state) && self) {
        look.copy(camera.position).sub(controls.target);
        if (look.lengthSq() < 1e-10) look.set(0, 0, -1);
        look.setLength(EYE_DISTANCE);
        camera.position.copy(ownEye());
        controls.target.copy(eye).sub(look);
      } else if (standing) {
        look.set(self.x, FOLLOW_CAMERA.target + floor, self.z).sub(controls.target);
        look.multiplyScalar(Math.min(1, dt * 6));
        controls.target.add(look);
        camera.position.add(look);
      }
      if (!screenFocus) {
        if (heldBack > 1) standOff(heldBack);
        heldBack = 1;
        controls.update();
        stayBeforeLeaves();
      }
      if (standing && preset.bounds && !throughOwnEyes(state)) stayInside(preset.bounds, dt);
      shiftLens();
    },
  };
}
