import { Frustum, Matrix4, type Object3D, type Ray, Raycaster, Sphere, Vector2, Vector3 } from 'three';
import type { CharacterArtKit } from '@/characters/figure/characterArt';
import type { RoomAvatar } from '@/core/wire/lounge';
import { footShadows } from '@/rooms/readyMade/light/glow';
import { blendAngle, motionSpeed, sampleMotion } from '@/rooms/session/motion';
import { groundAt, type SceneState, seatOf, throughOwnEyes } from '../sceneState';
import type { FilmArea } from '../television/filmArea';
import { type AvatarView, createAvatarView, endPassing } from './avatarView';
import { createBadges } from './badges';
import { chatBubble } from './bubbles';
import { CAMERA_WIDTH, type CameraFeeds } from './cameraFeeds';
import { showEffects } from './effects';
import type { createJoinPulses } from './joinPulses';
import { onCushion } from './onCushion';
import type { createPetPlaces } from './petPlaces';
import { placeOverlay } from './placeOverlay';

/** Others are shown this long ago, so that their way is known on both sides of the moment. */
const DELAY_MS = 120;
const WALKING_SPEED = 0.35;
const WALKING_MS = 180;
/** Who is there this early has not just come in. */
const ARRIVALS_AFTER_MS = 2500;
const CHAT_MS = 5000;
/** Holds a person with all that floats over them and a pet at heel. */
const AROUND = { middle: 1.5, radius: 3.5 };
/** New figures are drawn wherever they stand for a moment, or turning round would wait for their textures. */
const FRESH_MS = 1000;
const MOST_PEOPLE = 64;
/** A camera nearer than this to the middle of a head sees little else. */
const HEAD_METRES = 0.7;

interface Parts {
  pulses: ReturnType<typeof createJoinPulses>;
  feeds: CameraFeeds;
  pets: ReturnType<typeof createPetPlaces>;
  /** Whether something hides a point of the room from the camera. */
  isHidden(x: number, z: number): boolean;
  /** Somebody's figure can't be had. */
  onMissing(error: unknown): void;
}

/** Draws everybody who is in the room, as the session tells of them. */
export function createAvatars(state: SceneState, { pulses, feeds, pets, isHidden, onMissing }: Parts) {
  const { scene, session, camera, options } = state;
  const views = new Map<string, AvatarView>();
  const badges = createBadges();
  const shadows = footShadows(MOST_PEOPLE);
  const builtAt = performance.now();
  const target = new Vector3();
  const spot = new Vector3();
  const size = new Vector3();
  let kit: CharacterArtKit | null = null;
  scene.add(shadows.object);
  const sight = new Frustum();
  const seen = new Matrix4();
  const around = new Sphere(undefined, AROUND.radius);

  function viewOf(avatar: RoomAvatar): AvatarView {
    const known = views.get(avatar.connectionId);
    if (known) return known;
    const view = createAvatarView(avatar, badges);
    const { x, z } = avatar;
    const y = groundAt(state, x, z);
    view.group.position.set(x, y, z);
    view.group.rotation.y = avatar.heading;
    scene.add(view.group);
    views.set(avatar.connectionId, view);
    const arrived = performance.now() - builtAt > ARRIVALS_AFTER_MS;
    if (arrived && avatar.connectionId !== session.self?.connectionId) pulses.add(x, y, z);
    return view;
  }

  /** Whether a figure's models are here; asks for them once. */
  function isPrepared(kit: CharacterArtKit, view: AvatarView, { appearance }: RoomAvatar): boolean {
    if (view.preparing === appearance) return false;
    const models = kit.prepare(appearance);
    if (!models) return true;
    view.preparing = appearance;
    models.then(() => {
      view.preparing = false;
    }, onMissing);
    return false;
  }

  /** Moves the figure to where its person is, and answers how many metres they walked; null for who stands. */
  function move(view: AvatarView, avatar: RoomAvatar, own: boolean, dt: number, time: number): number | null {
    const { layout } = state;
    const { position, rotation } = view.group;
    const seat = seatOf(state, avatar);
    const samples = own || seat !== null ? undefined : session.motion.get(avatar.connectionId);
    const past = samples && sampleMotion(samples, time - DELAY_MS);
    const { x, z, heading } = past ?? avatar;
    const blend = Math.min(1, dt * (past ? 30 : 14));
    target.set(x, seat === null ? groundAt(state, x, z) : layout.height(seat), z);
    if (seat !== null && !layout.lying?.(seat)) {
      const { ahead, up } = onCushion(layout, seat, view.body?.seatedDrop);
      const facing = layout.heading(seat);
      target.x += ahead * Math.sin(facing);
      target.y += up;
      target.z += ahead * Math.cos(facing);
    }
    spot.copy(position);
    position.lerp(target, blend);
    rotation.y = blendAngle(rotation.y, seat === null ? heading : layout.heading(seat), blend);
    const walks = past
      ? motionSpeed(samples ?? [], time - DELAY_MS) > WALKING_SPEED
      : spot.distanceTo(position) > 0.004;
    if (walks) view.walkingUntil = time + WALKING_MS;
    return time < view.walkingUntil ? Math.hypot(position.x - spot.x, position.z - spot.z) : null;
  }

  function animate(view: AvatarView, avatar: RoomAvatar, walked: number | null, dt: number) {
    const { body } = view;
    if (!body) return;
    const seat = seatOf(state, avatar);
    const lies = seat !== null && Boolean(state.layout.lying?.(seat));
    body.object.rotation.x = lies ? -Math.PI / 2 : 0;
    pets.settle(view, avatar, seat);
    const still = lies || seat === null ? 'idle' : 'sit';
    if (seat === null && walked !== null) body.animate('walk', dt, walked);
    else body.animate(still, dt);
  }

  function showOverlay(view: AvatarView, avatar: RoomAvatar, own: boolean, time: number) {
    const { group, overlay, ring, rim, marks, decorating, body, lift } = view;
    // At a game table the camera is close behind them, and their head would lie over the board. A wall behind them may
    // push it into their head.
    const inside = own
      ? throughOwnEyes(state) || !!state.tableFocus || state.controls.getDistance() < HEAD_METRES
      : seatOf(state, avatar) === null && isBeforeBoard(state, group.position);
    const covered = !own && isHidden(group.position.x, group.position.z);
    overlay.visible = !inside && !covered;
    view.isBodyHidden = inside;
    hideBody(view, inside);
    if (body?.petTag) body.petTag.visible = !covered && !state.tableFocus;

    const member = options.memberInfo(view.userId);
    view.setName(member.displayName);
    // Furniture hides the floor under those who sit.
    const seated = seatOf(state, avatar) !== null;
    ring.visible = member.speaking && !inside && !seated;
    rim.visible = member.speaking && seated;
    marks.mute.visible = member.muted;
    marks.deafen.visible = member.deafened;
    marks.share.visible = member.sharingScreen;
    decorating.visible = avatar.decorating;

    let top = (member.muted || member.deafened || member.sharingScreen ? 2.53 : 2.27) + lift;
    const feed = feeds.of(view.userId);
    if (feed) {
      if (feed.parent !== overlay) overlay.add(feed);
      // Pictures are large enough as they are, and would soon cover the room.
      const width = CAMERA_WIDTH / overlay.scale.x;
      feed.scale.multiplyScalar(width / feed.scale.x);
      feed.position.y = top + feed.scale.y / 2;
      top += feed.scale.y + 0.05;
    }
    if (avatar.decorating) {
      decorating.position.y = top + 0.12 + 0.035 * Math.sin(time / 380);
      top += 0.26;
    }
    view.stackTop = top;
  }

  const isOver = (film: FilmArea, sprite: Object3D) =>
    sprite.visible && film.isCoveredBy(sprite.getWorldPosition(spot), sprite.getWorldScale(size).x, size.y);
  const floatsOver = (film: FilmArea, { overlay }: AvatarView) =>
    overlay.children.some((sprite) => isOver(film, sprite));

  function update(dt: number, time: number) {
    // A new figure takes a moment; a full room would stop the page if all were made at once.
    let mayBuild = true;
    const pixels = state.canvas.clientHeight;
    const feet: { x: number; y: number; z: number }[] = [];
    pets.begin();
    for (const held of session.avatars.values()) {
      const own = held.connectionId === session.self?.connectionId;
      const avatar = own && state.self ? { ...held, ...placeOf(state.self) } : held;
      const view = viewOf(avatar);
      if (kit && mayBuild && view.isOutdated(avatar) && isPrepared(kit, view, avatar)) {
        view.dress(avatar, kit);
        mayBuild = false;
      }
      const walked = move(view, avatar, own, dt, time);
      animate(view, avatar, walked, dt);
      const seat = seatOf(state, avatar);
      const rests = seat !== null && (state.layout.lying?.(seat) ? 'lies' : 'sits');
      placeOverlay(view, rests || 'stands', camera, pixels, dt);
      showOverlay(view, avatar, own, time);
      showEffects(state, view, held, time);
      if (view.body && seat === null) feet.push(view.group.position);
      if (own) state.canvas.dataset.usingTablet = String(held.usingTablet);
    }
    for (const [connectionId, view] of views)
      if (!session.avatars.has(connectionId)) {
        view.dispose();
        views.delete(connectionId);
      }
    for (const [connectionId, view] of views) {
      const leader = session.petFollows.get(connectionId);
      const followed = leader && [...views.values()].find(({ userId }) => userId === leader);
      view.body?.setPetFollow?.(followed && followed !== view ? followed.group.position : null);
    }
    shadows.place(feet);
  }

  /**
   * Before each picture: leaves out whoever stands behind the camera. three.js can't tell by itself, because poses carry
   * limbs out of a model's bounds. A Den's mirrors show them all the same.
   */
  function leaveOutUnseen(time: number) {
    if (state.theme === 'Den') return;
    camera.updateMatrixWorld();
    sight.setFromProjectionMatrix(
      seen.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse),
      camera.coordinateSystem,
      camera.reversedDepth,
    );
    for (const [connectionId, { group, dressedAt }] of views) {
      around.center.copy(group.position).y += AROUND.middle;
      // A pet that follows somebody else may be anywhere.
      group.visible =
        time - dressedAt < FRESH_MS ||
        Boolean(session.petFollows.get(connectionId)) ||
        sight.intersectsSphere(around);
    }
  }

  /** Takes names and marks out of a picture; the answer brings them back. */
  function hideOverlays(): () => void {
    const floating = [...views.values()].flatMap(({ overlay, ring, body }) => [overlay, ring, body?.petTag]);
    return hideForNow(floating);
  }

  return {
    update,
    leaveOutUnseen,
    views,
    setKit(next: CharacterArtKit) {
      kit = next;
    },
    get bodies() {
      return [...views.values()].filter(({ body }) => body).length;
    },

    /** Puts words over somebody's head, and answers whether that is in the picture. */
    showChat(userId: string, text: string, film: FilmArea): boolean {
      const view = [...views.values()].find((one) => one.userId === userId);
      if (!view || !text.trim()) return false;
      endPassing(view.chat);
      const sprite = chatBubble(text);
      view.overlay.add(sprite);
      const since = performance.now();
      view.chat = { id: 0, since, until: since + CHAT_MS, sprite };
      if (!view.overlay.visible || state.screenFocus || floatsOver(film, view)) return false;
      const { x, y, z } = view.overlay.localToWorld(spot.set(0, view.stackTop, 0)).project(camera);
      return Math.abs(x) < 1 && Math.abs(y) < 1 && z < 1;
    },

    /** The other person under a point of the page. */
    pick(pageX: number, pageY: number): string | null {
      const { left, top, width, height } = state.canvas.getBoundingClientRect();
      if (!width || !height) return null;
      const point = new Vector2(((pageX - left) / width) * 2 - 1, 1 - ((pageY - top) / height) * 2);
      const caster = new Raycaster();
      caster.setFromCamera(point, camera);
      return nearestTo(caster.ray, views, state.session.self?.connectionId);
    },

    hideOverlays,

    /** For a mirror: names would stand the wrong way round, and whoever looks into it sees themselves. */
    showReflected(): () => void {
      const showOverlays = hideOverlays();
      const away = [...views.values()].filter(({ isBodyHidden }) => isBodyHidden);
      for (const view of away) hideBody(view, false);
      return () => {
        for (const view of away) hideBody(view, true);
        showOverlays();
      };
    },

    /** The same for those that lie over a playing film. A person's name goes with what else floats over them. */
    clearFilm(film: FilmArea): () => void {
      const over: Object3D[] = [];
      for (const view of views.values()) {
        const petTag = view.body?.petTag;
        if (floatsOver(film, view)) over.push(view.overlay);
        if (petTag && isOver(film, petTag)) over.push(petTag);
      }
      return hideForNow(over);
    },

    dispose() {
      for (const view of views.values()) view.dispose();
      views.clear();
      badges.dispose();
      shadows.object.removeFromParent();
      shadows.dispose();
      kit?.dispose();
    },
  };
}

function hideBody({ body }: AvatarView, hidden: boolean) {
  if (body?.setBodyHidden) body.setBodyHidden(hidden);
  else if (body) body.object.visible = !hidden;
}

function hideForNow(objects: readonly (Object3D | null | undefined)[]): () => void {
  const shown = objects.filter((object) => object?.visible) as Object3D[];
  for (const object of shown) object.visible = false;
  return () => {
    for (const object of shown) object.visible = true;
  };
}

const placeOf = ({ x, z, heading, seat }: RoomAvatar) => ({ x, z, heading, seat });

/** Half the way across a table that is kept free between it and the camera, in metres. */
const BOARD_AISLE = 1.2;

/** Whether somebody stands between the camera and the table it looks at, as onlookers behind a player do. */
function isBeforeBoard({ tableFocus }: SceneState, { x, z }: Vector3): boolean {
  if (!tableFocus) return false;
  const [tx, , tz] = tableFocus.target;
  const [dx, dz] = [tableFocus.position[0] - tx, tableFocus.position[2] - tz];
  const far = Math.hypot(dx, dz);
  const towards = ((x - tx) * dx + (z - tz) * dz) / far;
  const aside = Math.abs((x - tx) * dz - (z - tz) * dx) / far;
  return towards > 0 && towards < far + BODY_RADIUS && aside < BOARD_AISLE;
}

const BODY_RADIUS = 0.4;

function nearestTo(ray: Ray, views: ReadonlyMap<string, AvatarView>, own?: string): string | null {
  const [feet, head, met] = [new Vector3(), new Vector3(), new Vector3()];
  let best: string | null = null;
  let nearest = Number.POSITIVE_INFINITY;
  for (const [connectionId, { group, lift, userId }] of views) {
    if (connectionId === own || !group.visible) continue;
    feet.copy(group.position);
    head.copy(feet).setY(feet.y + 2.3 + lift);
    if (ray.distanceSqToSegment(feet, head, undefined, met) >= BODY_RADIUS ** 2) continue;
    const far = ray.origin.distanceTo(met);
    if (far >= nearest) continue;
    nearest = far;
    best = userId;
  }
  return best;
}
