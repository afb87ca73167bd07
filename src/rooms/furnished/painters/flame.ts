/*
 * Builds a flame by adding light: tongues are painted from the largest to the smallest, and where
 * they overlap the colours sum towards a pale core. Each tongue draws two random numbers, first
 * for its height and then for its lean, so repeated calls with an advancing source give different
 * flames.
 */
import { linearFade } from '@/core/three/paint';

/**
 * `half` is half the base width, `height` the least height and `grow` the most that chance adds.
 * `middle` places the second of the `stops` between base (0) and tip (1).
 */
type Tongue = {
  half: number;
  height: number;
  grow: number;
  lean: number;
  stops: [string, string, string];
  middle: number;
};

/**
 * The tallest tongue stays below 112 + 12 = 124, so its tip remains under the canvas top at 126 -
 * 124 = 2.
 */
const TONGUES: Tongue[] = [
  {
    half: 26,
    height: 112,
    grow: 12,
    lean: 7,
    middle: 0.55,
    stops: ['rgba(255,70,10,.8)', 'rgba(255,110,20,.5)', 'rgba(255,60,0,0)'],
  },
  {
    half: 19,
    height: 92,
    grow: 14,
    lean: 7,
    middle: 0.6,
    stops: ['rgba(255,140,30,.75)', 'rgba(255,175,55,.5)', 'rgba(255,120,20,0)'],
  },
  {
    half: 11,
    height: 66,
    grow: 14,
    lean: 4.2,
    middle: 0.65,
    stops: ['rgba(255,215,130,.6)', 'rgba(255,230,160,.4)', 'rgba(255,220,130,0)'],
  },
  {
    half: 5,
    height: 36,
    grow: 10,
    lean: 2.1,
    middle: 0.5,
    stops: ['rgba(255,250,225,.45)', 'rgba(255,250,218,.22)', 'rgba(255,250,210,0)'],
  },
];

/** One flame on a 64 x 128 canvas: four tongues on a common base, each leaning its own way. */
export function paintFlame(context: CanvasRenderingContext2D, random: () => number) {
  context.globalCompositeOperation = 'lighter';
  for (const { half, height, grow, lean, stops, middle } of TONGUES) {
    const tall = height + grow * random();
    // Maps 0 to 1 onto -lean to +lean; a draw of 0.75 with lean 7 gives 3.5 to the right.
    const d = lean * (random() * 2 - 1);
    context.fillStyle = linearFade(
      context,
      [0, 126, 0, 126 - tall],
      [
        [0, stops[0]],
        [middle, stops[1]],
        [1, stops[2]],
      ],
    );
    context.beginPath();
    context.moveTo(32 - half, 126);
    context.bezierCurveTo(
      32 - 1.25 * half,
      126 - 0.5 * tall,
      32 + d - 0.65 * half,
      126 - 0.78 * tall,
      32 + d,
      126 - tall,
    );
    context.bezierCurveTo(
      32 + d + 0.65 * half,
      126 - 0.78 * tall,
      32 + 1.25 * half,
      126 - 0.5 * tall,
      32 + half,
      126,
    );
    context.fill();
  }
}
