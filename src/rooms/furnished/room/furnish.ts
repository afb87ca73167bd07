import type { Group } from 'three';
import { kindOf } from '@/core/den/itemCatalog';
import { DEN_ITEM_ACTIONS } from '@/core/den/itemOptions';
import { itemSlots, SHELF_SLOTS } from '@/core/den/shelves';
import { mountedWallIndex } from '@/core/den/walls';
import type { DenItem } from '@/core/wire/den';
import { denFurnitureBuilders } from '../pieces/pieces';
import { buildKeepsake } from '../tools/buildKeepsake';
import type { DenTools } from '../tools/types';
import type { Badges } from './badges';
import { createPickBoxes, tagsOf } from './pickBoxes';
import { measure, pushToWall } from './placing';
import type { DenPlan } from './plan';

/** Kinds at a wall whose seats or lamps are fixed by the saved room, so that they must not be moved. */
const FIXED = new Set(['bed', 'nightstand']);
const FLAT = new Set(['rugRect', 'rugRound', 'bathMat', 'discoFloor']);
/** Stands on the floor and stops nobody. */
const WALKED_THROUGH = new Set(['beanbag', 'catBed', 'plushie', 'candles', 'photoBooth']);
const SEED = 7331;
/** Without its chairs, which have blocks of their own. */
const GAME_TABLE = 1.5;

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

function addBadges(badges: Badges, group: Group, { type }: DenItem) {
  const action = DEN_ITEM_ACTIONS[type];
  // The booth's own sign hangs at the height of its badge.
  if (action) badges.add(group, action.emoji, action.hintY, type === 'photoBooth' ? 0.8 : 0);
  if (type === 'recordPlayer') badges.addMusic(group, 1.05);
  if (type === 'jukebox') badges.addMusic(group, 2.35);
  if (type === 'photoBoard') badges.add(group, '🖼️', 0.88, 0.12);
  if (type === 'desk') badges.addDashboard(group, 1.5, 0);
  if (type === 'socialRadar') badges.addDashboard(group, 3.35, 0.15);
}

/** Builds every piece of a Den where its document says. */
export function furnish(den: DenTools, badges: Badges, { items, walls, half }: DenPlan, ownPhotos?: DenItem) {
  const builders = denFurnitureBuilders(den);
  const pick = createPickBoxes(den);
  const pieces: ReturnType<typeof measure>[] = [];
  /** By the place of each item in the document. */
  const groups: (Group | undefined)[] = [];
  const clickable: Group[] = [];
  /** Hangs at an inner wall, which sinks in the view from above. */
  const lowered: Group[] = [];

  function place(item: DenItem, index: number) {
    const kind = kindOf(item.type);
    const build = builders[item.type];
    if (!kind || !build) return;
    const turn = (item.rot * Math.PI) / 2;
    const group = den.group(item.x, item.z, turn);
    // Books and leaves stay as they are when something else comes or goes.
    den.reseed(SEED + Math.round(31 * item.x + 17 * item.z));
    const lampsBefore = den.lamps.length;
    build(group, item, item.color ?? kind.color);
    for (const lamp of den.lamps.slice(lampsBefore)) lamp.intensity *= item.brightness ?? 1;
    group.position.y += item.heightOffset ?? 0;
    if (item.type === 'candles') group.position.y += tableUnder(item, items);
    const top = SHELF_SLOTS[item.type];
    for (const [n, slot] of top ? itemSlots(item).entries() : [])
      if (slot) buildKeepsake(den, group, slot, top?.positions[n] ?? 0, top?.height ?? 0);

    if (kind.wall && !FIXED.has(item.type)) pushToWall(group, item, half);
    if (mountedWallIndex(item, walls) >= 0) lowered.push(group);
    const hangs = kind.wall && kind.d <= 0.25;
    if (!hangs && !FLAT.has(item.type)) {
      const [width, depth] = item.rot % 2 ? [kind.d, kind.w] : [kind.w, kind.d];
      den.light.stands(group.position.x, group.position.z, width * 0.94, depth * 0.94);
      if (item.type !== 'nightstand') den.contactShadow(item.x, item.z, kind.w * 1.1, kind.d * 1.2, turn);
      const [w, d] = item.type === 'gameTable' ? [GAME_TABLE, GAME_TABLE] : [kind.w, kind.d];
      if (!WALKED_THROUGH.has(item.type)) den.collider([w, 1.2, d], [item.x, 0.6, item.z], turn);
    }
    const size = measure(group);
    pieces.push(size);
    const tags = tagsOf(item, index);
    const isTagged = Object.keys(tags).length > 0;
    const hasScreen = item.type === 'desk' || item.type === 'socialRadar';
    // Seats have rings to click, which lie inside their boxes.
    if (isTagged || !(kind.seats || hasScreen || FLAT.has(item.type))) pick.add(group, size.bounds, tags);
    if (isTagged) clickable.push(group);
    addBadges(badges, group, item);
    return group;
  }

  for (const [index, item] of items.entries()) groups[index] = place(item, index);
  if (ownPhotos) place(ownPhotos, -1);
  return { pieces, groups, clickable, lowered, targets: [...pick.boxes, ...den.registered.dashboards] };
}
