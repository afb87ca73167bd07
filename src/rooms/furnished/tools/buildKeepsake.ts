/*
 * Stands one shelf slot's thing in its place and, where the slot has a label, hangs a small brass
 * plate before it. The slot's prop name picks a builder from two merged tables, and that builder
 * draws into a fresh group moved to the given spot. The plate hangs from the parent instead, so
 * its position repeats x and y.
 */
import { Group } from 'three';
import { AWARD_PROPS, SHELF_PROPS } from '@/core/den/shelves';
import { blend } from '@/core/three/colour';
import type { ShelfSlot } from '@/core/wire/den';
import { BRASS } from '@/rooms/three/metals';
import { EVERYDAY_PROPS } from './everydayProps';
import { KEEPSAKES } from './keepsakes';
import { picture } from './picture';
import type { DenTools } from './types';

const PROPS = { ...EVERYDAY_PROPS, ...KEEPSAKES };

/**
 * Object.hasOwn keeps inherited names such as 'toString' from passing as shelf entries. A name
 * outside the table gets light grey.
 */
const usualColour = (prop: string) =>
  Object.hasOwn(SHELF_PROPS, prop) ? SHELF_PROPS[prop as keyof typeof SHELF_PROPS].color : '#cccccc';

/**
 * Puts one of the owner's small things on a shelf or table, with the plate that bears its words. An unknown kind leaves
 * its place free.
 */
export function buildKeepsake(den: DenTools, parent: Group, slot: ShelfSlot, x: number, y: number) {
  const at = new Group();
  at.position.set(x, y, 0);
  parent.add(at);
  const colour = slot.color ?? usualColour(slot.prop);
  PROPS[slot.prop]?.(den, at, colour, blend(colour, '#ffffff', 0.35), slot);
  const { label } = slot;
  // The card builder paints the label on its own face, so a plate would say it twice.
  if (!label || slot.prop === 'card') return;
  const award = AWARD_PROPS.includes(slot.prop);
  picture(den, {
    size: award ? [0.13, 0.0325] : [0.2, 0.05],
    pixels: [256, 64],
    at: award ? [x, y + 0.012, 0.11] : [x, y + 0.03, 0.17],
    parent,
    finish: 'polish',
    paint(context) {
      // The canvas is 256 by 64 pixels, so after doubling, everything below counts in 128 by 32
      // units. The last argument of fillText squeezes a long label into 120 of them.
      context.scale(2, 2);
      context.fillStyle = BRASS;
      context.fillRect(0, 0, 128, 32);
      context.fillStyle = '#2a2018';
      context.font = 'bold 15px sans-serif';
      context.textAlign = 'center';
      context.textBaseline = 'middle';
      context.fillText(label, 64, 17, 120);
    },
  }).rotation.x = -0.5;
}
