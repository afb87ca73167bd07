import { type Object3D, Quaternion, Vector3 } from 'three';
import { at } from './reach';

/** Radians by which fingers bend at the knuckles and in their middle, around something thin. */
const [KNUCKLES, MIDDLES] = [1.25, 1.5];
/** Where a rod goes through a fist: this share of the way along the bent fingers, and metres back towards the wrist. */
const [WITHIN, BACK] = [0.5, 0.014];

const ACROSS = new Vector3(0, 0, 1);

function fingersOf(hand: Object3D) {
  const fingers = hand.children.find(({ name }) => name.startsWith('Fingers'));
  const tips = fingers?.children[0];
  return fingers && tips && { fingers, tips };
}

/** Closes a hand for good. Fingers bend towards the body, from which arms point away in the files. */
export function closeHand(hand: Object3D): void {
  const parts = fingersOf(hand);
  if (!parts) return;
  const inwards = -Math.sign(parts.tips.position.x);
  const bend = new Quaternion();
  parts.fingers.quaternion.multiply(bend.setFromAxisAngle(ACROSS, inwards * KNUCKLES));
  parts.tips.quaternion.multiply(bend.setFromAxisAngle(ACROSS, inwards * MIDDLES));
}

/** Where in the world a closed hand holds something; its matrix has to be up to date. */
export function insideFist(hand: Object3D, into: Vector3): Vector3 {
  const parts = fingersOf(hand);
  if (!parts) return at(hand, into);
  const knuckles = at(parts.fingers, new Vector3());
  const back = at(hand, new Vector3()).sub(knuckles).setLength(BACK);
  return at(parts.tips, into)
    .lerp(knuckles, 1 - WITHIN)
    .add(back);
}
