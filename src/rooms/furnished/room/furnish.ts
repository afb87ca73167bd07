import type { Group, Mesh, Object3D } from 'three';
import { type DenItemKind, kindOf } from '@/core/den/itemCatalog';
import { DEN_ITEM_ACTIONS } from '@/core/den/itemOptions';
import { itemSlots, SHELF_SLOTS } from '@/core/den/shelves';
import { mountedWallIndex } from '@/core/den/walls';
import type { DenItem } from '@/core/wire/den';
import { denPiece } from '../pieces/pieces';
import { buildKeepsake } from '../tools/buildKeepsake';
import { motionOf } from '../tools/motion';
import type { DenTools } from '../tools/types';
import type { Badges } from './badges';
import type { Part } from './parts';
import { createPickBoxes, tagsOf } from './pickBoxes';
import { measure, pushToWall } from './placing';
import type { DenPlan } from './plan';
import type { StillLayer } from './stillLayer';

/** Kinds at a wall whose seats or lamps are fixed by the saved room, so that they must not be moved. */
const FIXED = new Set(['bed', 'nightstand']);
const FLAT = new Set(['rugRect', 'rugRound', 'bathMat', 'discoFloor']);
/** Stands on the floor and stops nobody. */
const WALKED_THROUGH = new Set(['beanbag', 'catBed', 'plushie', 'candles', 'photoBooth']);
const RUGS = new Set(['rugRect', 'rugRound']);
const SEED = 7331;
/** Without its chairs, which have blocks of their own. */
const GAME_TABLE = 1.5;

/** What of the room a piece depends on. */
interface Surroundings {
  half: number;
  /** Hangs at an inner wall. */
  isMounted: boolean;
  /** Height of the table it stands on. */
  top: number;
}

type Footprint = Pick<DenItem, 'x' | 'z' | 'rot'> & { w: number; d: number };

const covers = (piece: Footprint, { x, z }: DenItem) => {
  const [w, d] = piece.rot % 2 ? [piece.d, piece.w] : [piece.w, piece.d];
  return Math.abs(x - piece.x) <= w / 2 && Math.abs(z - piece.z) <= d / 2;
};

/** The top of the table that something stands on, or the floor. */
function tableUnder(item: DenItem, items: readonly DenItem[]): number {
  const table = items.find((one) => {
    const kind = kindOf(one.type);
    return kind?.group !== 'Living' && SHELF_SLOTS[one.type] && kind && covers({ ...one, ...kind }, item);
  });
  return (table && SHELF_SLOTS[table.type]?.height) ?? 0;
}

/** Tube and barrel would hide their badges from the front; the booth's would hide the word on its own sign. */
const BADGE_LIFT: Partial<Record<string, number>> = {
  telescope: 0.25,
  confettiCannon: 0.25,
  photoBooth: -0.42,
};

function addBadges(badges: Badges, group: Group, { type }: DenItem, tags: object) {
  const action = DEN_ITEM_ACTIONS[type];
  const lift = BADGE_LIFT[type] ?? 0;
  if (action) badges.add(group, action.emoji, action.hintY + lift, type === 'photoBooth' ? 0.7 : 0, tags);
  if (type === 'recordPlayer') badges.addMusic(group, 1.05, tags);
  if (type === 'jukebox') badges.addMusic(group, 2.35, tags);
  if (type === 'photoBoard') badges.add(group, '🖼️', 0.88, 0.12, tags);
  if (type === 'desk') badges.addDashboard(group, 1.5, 0);
  if (type === 'socialRadar') badges.addDashboard(group, 3.35, 0.15);
}

export type Furniture = ReturnType<ReturnType<typeof createFurniture>>;

const isWithin = (part: Object3D, groups: readonly Object3D[]): boolean =>
  groups.length > 0 && (groups.includes(part) || (part.parent !== null && isWithin(part.parent, groups)));

const moves = (part: Object3D): boolean =>
  Boolean(part.userData.denAnimated) || (part.parent !== null && moves(part.parent));

/** Puts the pieces of a Den where its document says. Called again after an edit, it builds only what is new. */
export function createFurniture(den: DenTools, badges: Badges, still: StillLayer) {
  const pick = createPickBoxes(den);
  const { dashboards, rugs } = den.registered;
  const { overhead } = motionOf(den);

  function build(item: DenItem, kind: DenItemKind, { half, isMounted, top: onTable }: Surroundings) {
    const turn = (item.rot * Math.PI) / 2;
    const group = den.group(item.x, item.z, turn);
    // Books and leaves stay as they are when something else comes or goes.
    den.reseed(SEED + Math.round(31 * item.x + 17 * item.z));
    const [lampsBefore, hungBefore] = [den.lamps.length, overhead.length];
    denPiece(den, item.type)?.(group, item, item.color ?? kind.color);
    const lamps = den.lamps.slice(lampsBefore);
    for (const lamp of lamps) lamp.intensity *= item.brightness ?? 1;
    group.position.y += (item.heightOffset ?? 0) + onTable;
    const top = SHELF_SLOTS[item.type];
    for (const [n, slot] of top ? itemSlots(item).entries() : [])
      if (slot) buildKeepsake(den, group, slot, top?.positions[n] ?? 0, top?.height ?? 0);

    // What hangs on an inner wall may be near an outer one too, and would vanish behind its own.
    if (kind.wall && !isMounted && !FIXED.has(item.type)) pushToWall(group, item, half);
    const hangs = kind.wall && kind.d <= 0.25;
    if (!hangs && !FLAT.has(item.type)) {
      const [width, depth] = item.rot % 2 ? [kind.d, kind.w] : [kind.w, kind.d];
      den.light.stands(group.position.x, group.position.z, width * 0.94, depth * 0.94);
      if (item.type !== 'nightstand') den.contactShadow(item.x, item.z, kind.w * 1.1, kind.d * 1.2, turn);
      const [w, d] = item.type === 'gameTable' ? [GAME_TABLE, GAME_TABLE] : [kind.w, kind.d];
      if (!WALKED_THROUGH.has(item.type)) den.collider([w, 1.2, d], [item.x, 0.6, item.z], turn);
    }
    const size = measure(group);
    const isTagged = Object.keys(tagsOf(item, 0)).length > 0;
    const hasScreen = item.type === 'desk' || item.type === 'socialRadar';
    // Seats have rings to click, which lie inside their boxes.
    const hasBox = isTagged || !(kind.seats || hasScreen || FLAT.has(item.type));
    const box = hasBox ? pick.add(group, size.bounds) : undefined;
    // The sign answers as the box does, whose tags follow the document.
    addBadges(badges, group, item, box?.userData ?? {});

    // What is clicked or put away is drawn by itself.
    const hung = overhead.slice(hungBefore);
    const isApart = (part: Mesh) => part.name !== '' || part === box || moves(part);
    for (const alone of hung) den.batch(isApart, alone);
    const rest = (part: Mesh) => isApart(part) || isWithin(part, hung);
    if (isTagged || isMounted) den.batch(rest, group);
    else still.take(group, rest);
    return { group, size, box, lamps, isMounted };
  }

  return (part: Part, { items, walls, half }: DenPlan, ownPhotos?: DenItem) => {
    const pieces: ReturnType<typeof build>[] = [];
    /** By the place of each item in the document. */
    const groups: (Group | undefined)[] = [];
    let tables = 0;
    rugs.all = items.filter(({ type }) => RUGS.has(type)).length;
    rugs.below = 0;

    function place(item: DenItem, index: number) {
      const kind = kindOf(item.type);
      if (!kind || !denPiece(den, item.type)) return;
      const isRug = RUGS.has(item.type);
      const around: Surroundings = {
        half: kind.wall || item.type === 'discoFloor' ? half : 0,
        isMounted: mountedWallIndex(item, walls) >= 0,
        top: item.type === 'candles' ? tableUnder(item, items) : 0,
      };
      const made = part(['piece', item, around, isRug && rugs.below], () => build(item, kind, around));
      if (isRug) rugs.below++;
      // Places in the document change when a piece before this one goes.
      if (made.box) Object.assign(made.box.userData, tagsOf(item, index));
      const { tableDecor } = made.group.userData as { tableDecor?: Group };
      if (tableDecor) tableDecor.name = `table-decor-${tables++}`;
      pieces.push(made);
      return made.group;
    }

    for (const [index, item] of items.entries()) groups[index] = place(item, index);
    if (ownPhotos) place(ownPhotos, -1);
    return {
      pieces: pieces.map(({ size }) => size),
      groups,
      lamps: pieces.flatMap(({ lamps }) => lamps),
      /** Hangs at an inner wall, which sinks in the view from above. */
      lowered: pieces.filter(({ isMounted }) => isMounted).map(({ group }) => group),
      get targets() {
        return [...pick.boxes, ...dashboards];
      },
    };
  };
}
