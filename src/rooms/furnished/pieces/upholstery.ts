import type { Group } from 'three';
import { shade } from '@/core/three/colour';
import type { DenTools } from '../tools/types';

/** The frame that sofa and armchair share: feet, base, arms, back and as many seats as fit between the arms. */
export function upholstery(
  { padded, seam, tableLegs }: DenTools,
  group: Group,
  colour: string,
  { width, arm, armX, seats }: { width: number; arm: number; armX: number; seats: number },
) {
  tableLegs(group, width / 2 - 0.1, 0.34, 0.1, '#4a3324');
  padded([width - 0.02, 0.34, 0.86], [0, 0.255, 0], shade(colour, 0.86), group, 0.05, {
    bulge: 0.008,
    folds: 0.001,
  });
  padded([width, 0.62, 0.22], [0, 0.72, -0.35], colour, group, 0.09, { bulge: 0.015 });
  // People come in from behind: the rear has its seams and its hem too.
  const rear = seam(width - 0.16, 0.46, [0, 0.73, -0.465], colour, group, 0.07);
  rear.rotation.x = Math.PI / 2;
  for (const x of [-armX, armX]) {
    padded([arm, 0.54, 0.88], [x, 0.365, 0], colour, group, 0.095, { bulge: 0.018 });
    // On the flat of the front only: further out the arm is round, and the cord would hang in the air.
    const front = seam(arm - 0.09, 0.45, [x, 0.365, 0.425], colour, group, 0.05);
    front.rotation.x = Math.PI / 2;
  }
  const inside = 2 * armX - arm;
  const seat = inside / seats;
  for (let n = 0; n < seats; n++) {
    const x = -inside / 2 + seat * (n + 0.5);
    padded([seat - 0.008, 0.17, 0.74], [x, 0.495, 0.07], colour, group, 0.055, {
      bulge: 0.03,
      dent: 0.02,
      folds: 0.003,
    });
    seam(seat - 0.02, 0.725, [x, 0.55, 0.07], colour, group, 0.05);
    const back = padded([seat - 0.014, 0.47, 0.19], [x, 0.79, -0.215], shade(colour, 1.05), group, 0.075, {
      bulge: 0.035,
      folds: 0.004,
    });
    back.rotation.x = -0.07;
  }
}
