/*
 * Paints a made-up start page for an idle television: a bar with the clock, one large banner and
 * two rows of tiles. The picture depends only on the size, the tick and the clock text, and no
 * state is kept between calls. From the tick, `drawTvHomeScreen` works out which banner is up and
 * which tile is highlighted, then lets the helpers draw in coordinates 1024 wide. Later parts
 * paint over earlier ones, so the background must come first.
 */
import { block, linearFade, polygon } from '@/core/three/paint';

type Tile = readonly [title: string, emoji: string, from: string, to: string];
interface Hero {
  title: string;
  line: string;
  emoji: string;
  from: string;
  to: string;
}

const TV_HERO_TILES: readonly Hero[] = [
  {
    title: 'Cozy Night In',
    line: 'Candles, rain and your favourite people',
    emoji: '🌙',
    from: '#5b3fa8',
    to: '#d9694a',
  },
  {
    title: 'Movie Night',
    line: 'Pick a video and watch it together',
    emoji: '🍿',
    from: '#2f6f9f',
    to: '#9a4fb0',
  },
  {
    title: 'Game Room Hour',
    line: 'Grab a seat at the table',
    emoji: '🎲',
    from: '#2f8f6a',
    to: '#c9a23f',
  },
];

const TV_CONTINUE_TILES: readonly Tile[] = [
  ['Rainy Window', '🌧️', '#3b4f7a', '#1a2340'],
  ['Lo-fi Study', '📚', '#7a4b6b', '#2b1830'],
  ['Game Night', '🎮', '#2f6b5a', '#10302a'],
  ['Campfire Tales', '🔥', '#b5632f', '#40200e'],
  ['Movie Club', '🎬', '#5a3f8f', '#1f1540'],
  ['Sunset Drive', '🌇', '#b84a5f', '#3a1426'],
];

const TV_PICKED_TILES: readonly Tile[] = [
  ['Chill Mix', '🎧', '#2e6a8f', '#0f2638'],
  ['Bake Along', '🍪', '#a8742f', '#3a2510'],
  ['Space Docs', '🪐', '#4a4fa0', '#14153a'],
  ['Cozy Cabin', '🏡', '#7a6a2f', '#2a240e'],
  ['Arcade Hits', '🕹️', '#8f2f7a', '#33102c'],
  ['Night Walk', '🌙', '#2f4f8f', '#101c38'],
];

/** All measures are for a picture this wide. */
const WIDTH = 1024;
/**
 * The banner changes once for every six moves of the highlight, so it goes by twice during one
 * round of the twelve tiles.
 */
const TICKS_PER_HERO = 6;
const ACCENT = '#7c6cff';

type Context = CanvasRenderingContext2D;

/**
 * The vertical position is the middle of the letters, because `drawTvHomeScreen` sets the baseline
 * before any helper runs.
 */
function write(
  context: Context,
  text: string,
  [x, y]: readonly [x: number, y: number],
  colour: string,
  font: string,
  align: CanvasTextAlign = 'left',
  widest?: number,
) {
  context.fillStyle = colour;
  context.font = `${font} system-ui, sans-serif`;
  context.textAlign = align;
  context.fillText(text, x, y, widest);
}

function drawBar(context: Context, clock: string) {
  block(context, ACCENT, 36, 26, 30, 30, 8);
  polygon(context, '#ffffff', 47, 34, 47, 48, 59, 41);
  write(context, 'VELMORA TV', [76, 42], '#f2efff', '800 25px');
  let x = 330;
  for (const tab of ['Home', 'Shows', 'Games', 'Music']) {
    write(context, tab, [x, 42], tab === 'Home' ? '#ffffff' : '#8e93ad', '600 19px');
    if (tab === 'Home') block(context, ACCENT, x, 56, 44, 3, 2);
    // Measuring uses the font that `write` has just set, so this has to come after it.
    x += context.measureText(tab).width + 36;
  }
  if (clock) write(context, clock, [988, 42], '#c9cdea', '600 21px', 'right');
}

function drawHero(context: Context, { title, line, emoji, from, to }: Hero) {
  const between = (corners: [number, number, number, number], start: string, end: string) =>
    linearFade(context, corners, [
      [0, start],
      [1, end],
    ]);
  block(context, between([36, 84, 988, 284], from, to), 36, 84, 952, 200, 18);
  // Darkens the left side, where the text goes, and fades to nothing at x = 750 so that the
  // banner's colours stay clear on the right.
  const shade = between([36, 0, 750, 0], 'rgba(8,9,18,.78)', 'rgba(8,9,18,0)');
  block(context, shade, 36, 84, 952, 200, 18);
  write(context, title, [72, 156], '#ffffff', '800 46px');
  write(context, line, [72, 196], '#e1e3f5', '500 21px');
  block(context, '#ffffff', 72, 224, 214, 38, 19);
  write(context, '▶  Play on room TV', [90, 244], '#12142a', '800 17px');
  context.globalAlpha = 0.55;
  write(context, emoji, [944, 188], '#ffffff', '120px', 'right');
  // Put back at once, or the rows drawn next would be see-through too.
  context.globalAlpha = 1;
}

function drawRow(context: Context, heading: string, tiles: readonly Tile[], y: number, chosen: number) {
  write(context, heading, [36, y - 12], '#dfe2f7', '700 19px');
  for (const [i, [title, emoji, from, to]] of tiles.entries()) {
    // Six tiles fill the row: the last starts at 836 and ends at 984. A seventh would start at 996
    // and run off the picture.
    const x = 36 + 160 * i;
    // The chosen tile grows from 148 x 84 to 160 x 96 about the same middle. Tiles are 12 apart,
    // so 6 remain to its neighbour.
    const grow = i === chosen ? 6 : 0;
    const fade = linearFade(
      context,
      [x, y, x + 148, y + 84],
      [
        [0, from],
        [1, to],
      ],
    );
    block(context, fade, x - grow, y - grow, 148 + 2 * grow, 84 + 2 * grow, 12);
    if (grow) {
      context.strokeStyle = '#ffffff';
      context.lineWidth = 3;
      // Strokes the context's current path, so it counts on `block` leaving the tile's outline
      // there.
      context.stroke();
    }
    write(context, emoji, [x + 74, y + 36], '#ffffff', '36px', 'center');
    write(context, title, [x + 74, y + 68], 'rgba(255,255,255,.92)', '700 15px', 'center', 136);
  }
}

/** The start page of a television that nobody uses. Each tick moves its highlight on by one tile. */
export function drawTvHomeScreen(
  context: Context,
  width: number,
  height: number,
  tick: number,
  clock: string,
): void {
  const scale = width / WIDTH;
  // The height in the scaled units, so the background reaches the bottom whatever the shape: 2048
  // x 1152 gives a scale of 2 and a height of 576.
  const high = height / scale;
  // Paired with the `restore` at the end. Otherwise the scale would multiply with each repaint of
  // the same canvas.
  context.save();
  context.scale(scale, scale);
  context.textBaseline = 'middle';
  const night = linearFade(
    context,
    [0, 0, 0, high],
    [
      [0, '#0d1020'],
      [1, '#07080f'],
    ],
  );
  block(context, night, 0, 0, WIDTH, high);
  drawBar(context, clock);
  // Ticks 12 to 17 show the third banner, and tick 18 starts again with the first.
  const hero = Math.floor(tick / TICKS_PER_HERO) % TV_HERO_TILES.length;
  drawHero(context, TV_HERO_TILES[hero] as Hero);
  // One index runs through both rows. Tick 17 gives 5, the last tile above, and the lower row
  // receives -1, which matches none. Tick 18 gives 6, which is out of range above and 0 below.
  const chosen = tick % (TV_CONTINUE_TILES.length + TV_PICKED_TILES.length);
  drawRow(context, 'Continue together', TV_CONTINUE_TILES, 318, chosen);
  drawRow(context, 'Picked for the room', TV_PICKED_TILES, 440, chosen - TV_CONTINUE_TILES.length);
  context.restore();
}
