/** What stands round the clearing beside its seats and camp spots. */

const DEGREE = Math.PI / 180;

/** Clearings at the ends of the trails: centre and radius. */
export const CLEARINGS: [x: number, z: number, radius: number][] = [
  [15.9, 1.7, 3.4],
  [14.2, -10.5, 3.2],
  [9, 15.6, 3],
  [-15.3, -10, 4.4],
  [-14.2, 8.6, 3],
  [0, -23, 4],
  [-1, 19.5, 3.6],
];

export const BOULDERS: [x: number, z: number, size: number][] = [
  [-9.5, -6.5, 0.8],
  [10.5, 8, 1],
  [-7, 16, 0.7],
  [6.5, -14.5, 0.9],
  [-19.5, -1.5, 1.2],
  [20, -6, 1.1],
  [-4.5, 24, 1.3],
  [19, 13, 0.9],
];

/** One lamp post a trail, and two at the foot of the hill's steps: place and heading. */
export const LAMP_POSTS: [x: number, z: number, heading: number][] = [
  ...(
    [
      [0, 11],
      [30, 11],
      [84, 10],
      [130, 11],
      [180, 13.5],
      [238, 11],
      [300, 10],
    ] as const
  ).map(([angle, far]): [number, number, number] => {
    const b = angle * DEGREE;
    return [far * Math.sin(b) + 1.4 * Math.cos(b), far * Math.cos(b) - 1.4 * Math.sin(b), b + Math.PI / 2];
  }),
  [-1.6, -14.2, Math.PI / 2],
  [1.6, -14.2, -Math.PI / 2],
];
