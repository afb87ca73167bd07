import { Group, type Material, type Object3D } from 'three';
import { closedDoorWalls, denHalfSize, denTvPlacement } from '@/core/den/denParts';
import { denRoomLayout } from '@/core/den/denRoomLayout';
import { DEN_ITEM_ACTIONS } from '@/core/den/itemOptions';
import { defaultDen } from '@/core/den/presets';
import { isWallBetween, sightWalls } from '@/core/den/walls';
import { wait } from '@/core/state/wait';
import type { DenWall } from '@/core/wire/den';
import { wallBoxes } from '../camera/beforeWalls';
import type { MouseLook } from '../input/mouseLook';
import type { DenRoomObject, DenTags } from '../roomObject';
import type { SceneState } from '../sceneState';
import type { Television } from '../television/television';
import type { ShownDen } from '../visitScene';
import type { DenMaker } from './denMaker';
import { type DenUse, denUses, doorMiddle } from './denUses';

const USE_METRES = 2.8;
const DOOR_METRES = 3.5;
const MEAL_MS = 9000;

interface Parts {
  mouse: MouseLook;
  tv: Television;
  /** Seats and walls stand elsewhere now. */
  onFurnished(colliders: Object3D, room: DenRoomObject): void;
}

export type Den = ReturnType<typeof createDen>;

/** What a Den adds to a room: its document, doors, and things to use. Other rooms have none of it. */
export function createDen(state: SceneState, { mouse, tv, onFurnished }: Parts) {
  const { options, session, camera, scene } = state;
  const remembered = { dashboard: { text: '', canOpen: false }, music: false, sounds: true };
  const colliders = new Group();
  let shown: ShownDen = options.den ?? { layout: defaultDen(), photos: [] };
  let maker: DenMaker | null = null;
  let room: DenRoomObject | null = null;
  let uses: DenUse[] = [];
  let doorsVersion = -1;
  let barriers: DenWall[] = [];
  let builds = 0;
  let isDraft = false;
  /** Until when the fish of a tank eat. */
  const meals = new Map<number, number>();

  // While the owner decorates, doors and pieces have other numbers than those that the server knows.
  const closedDoors = () => (!isDraft && session.doors) || closedDoorWalls(shown.layout);
  const toggleDoor = (door: number) => session.setDoor(door, !closedDoors().has(door));
  function closeView() {
    const closed = closedDoors();
    barriers = sightWalls(shown.layout.walls, closed);
    state.walls = wallBoxes(shown.layout.walls, closed);
  }
  const labelOf = ({ door, label }: DenUse) =>
    door === undefined ? label : closedDoors().has(door) ? '🚪 Open door' : '🚪 Close door';

  /** Something opens over the room. */
  function run(use: () => void) {
    state.keys.clear();
    mouse.release();
    use();
  }

  function furnish(): DenRoomObject | null {
    if (!maker || state.disposed) return null;
    if (room) room.setDen(shown);
    else room = maker.build(scene, colliders, shown, options.onStatus);
    const { layout } = shown;
    state.halfSize = denHalfSize(layout);
    state.layout = denRoomLayout(layout);
    doorsVersion = session.doorsVersion;
    closeView();
    room.setDoors(closedDoors(), false, state.self ?? undefined);
    room.setMusicPlaying(remembered.music);
    room.setSoundsEnabled(remembered.sounds);
    room.setDashboard(remembered.dashboard.text, remembered.dashboard.canOpen);
    room.setOverview(state.view === 'overview');
    uses = denUses(layout, options, toggleDoor);
    const { x, z, rot } = denTvPlacement(layout);
    tv.place(x, z, rot, layout.tvColor ?? undefined);
    onFurnished(colliders, room);
    state.canvas.dataset.denBuilds = String(builds++);
    return room;
  }

  const tagsOf = (object: Object3D) => object.userData as DenTags;

  return {
    async open(next: DenMaker) {
      // Another Den may be shown while the pieces of this one are fetched.
      for (let missing = next.load(shown.layout); missing; missing = next.load(shown.layout)) await missing;
      maker = next;
      return furnish();
    },
    /** Fails when the new room can't be built; the old one stays. */
    async setDen(den: ShownDen, draft = false) {
      if (state.theme !== 'Den') return;
      if (den === shown && room) {
        // Only who counts the doors has changed.
        if (draft !== isDraft) doorsVersion = -1;
        isDraft = draft;
        return;
      }
      shown = den;
      isDraft = draft;
      const missing = maker?.load(den.layout);
      if (missing) await missing;
      // The hand that moves a piece comes first: the plan has just drawn the same edit, which is enough for one task.
      else if (draft) await wait(0);
      if (shown === den) furnish();
    },
    drawn: () => room?.drawn(),
    dress: <T extends Material>(material: T) => room?.dress(material) ?? material,
    setDashboard(text: string, canOpen: boolean) {
      remembered.dashboard = { text, canOpen };
      room?.setDashboard(text, canOpen);
    },
    setMusic(on: boolean) {
      remembered.music = on;
      room?.setMusicPlaying(on);
    },
    setSounds(on: boolean) {
      remembered.sounds = on;
      room?.setSoundsEnabled(on);
    },
    effect(...what: Parameters<DenRoomObject['effect']>) {
      if (isDraft) return;
      const [kind, index] = what;
      if (kind === 'feed') meals.set(index, performance.now() + MEAL_MS);
      room?.effect(...what);
    },
    /** The owner decorates. */
    get isDraft() {
      return isDraft;
    },
    /** None while the owner decorates: what they open would wait behind the editor. */
    get targets() {
      return (!isDraft && room?.targets) || [];
    },
    get mirrors() {
      return room?.mirrors ?? [];
    },

    /** Doors open and close as the server tells. */
    update() {
      if (!room || session.doorsVersion === doorsVersion) return;
      doorsVersion = session.doorsVersion;
      closeView();
      if (room.setDoors(closedDoors(), true, state.self ?? undefined)) onFurnished(colliders, room);
    },

    /** What the person can use from where they stand. */
    usable(): DenUse | null {
      const { self } = state;
      let best: DenUse | null = null;
      let reach = USE_METRES;
      for (const thing of self && !isDraft ? uses : []) {
        const far = Math.hypot(thing.x - (self?.x ?? 0), thing.z - (self?.z ?? 0));
        // The offer would hide the fish that come up to eat.
        if (thing.feeds !== undefined && performance.now() < (meals.get(thing.feeds) ?? 0)) continue;
        if (far >= reach || (thing.dashboard && !remembered.dashboard.canOpen)) continue;
        best = thing;
        reach = far;
      }
      return best && { ...best, label: labelOf(best) };
    },
    use({ instant, use }: DenUse) {
      if (!instant) return run(use);
      state.keys.clear();
      use();
    },

    /** Uses the thing that was clicked, if it is one. */
    click(object: Object3D): boolean {
      const { denMemories, denBoard, denAction, denMusic, denDashboard, denDoor } = tagsOf(object);
      const { onDenBoard, onDenAction, onDenMusic, onDashboardOpen, onHint } = options;
      if (denMemories && onDenBoard) run(() => onDenBoard(denBoard ?? null));
      else if (denAction && onDenAction) onDenAction(denAction.action, denAction.index);
      else if (denMusic && onDenMusic) run(onDenMusic);
      else if (denDashboard && onDashboardOpen) run(onDashboardOpen);
      else if (denDoor !== undefined) {
        const { x, z } = doorMiddle(shown.layout, denDoor);
        const near = state.self && Math.hypot(x - state.self.x, z - state.self.z) <= DOOR_METRES;
        if (near) toggleDoor(denDoor);
        else onHint?.('Walk up to the door to open or close it.');
      } else return false;
      return true;
    },

    /** What hovering says about a thing; empty for most. */
    tip(object: Object3D): string {
      const { denMemories, denAction, denMusic, denJukebox, denDashboard, denDoor } = tagsOf(object);
      const { onDenBoard, onDenAction, onDenMusic, onDashboardOpen } = options;
      if (denAction && onDenAction)
        return Object.values(DEN_ITEM_ACTIONS).find((one) => one?.action === denAction.action)?.tip ?? '';
      if (denMusic && onDenMusic) return `🎵 ${denJukebox ? 'Jukebox' : 'Record player'} · click for music`;
      if (denMemories && onDenBoard) return '🖼️ Photo board · click to open';
      if (denDashboard && onDashboardOpen) return '📡 Click to open the dashboard';
      if (denDoor !== undefined)
        return `🚪 Click or press E to ${closedDoors().has(denDoor) ? 'open' : 'close'}`;
      return '';
    },

    /** Whether a wall or a closed door stands between the camera and a point of the floor. */
    isHidden: (x: number, z: number) =>
      state.theme === 'Den' && isWallBetween({ walls: barriers }, camera.position, { x, z }),
  };
}
