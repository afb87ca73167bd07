/*
 * Paints a name, with an optional emoji and title, onto a canvas and reports the proportions
 * needed to place it. Text is measured first, because the canvas takes its width from it. One of
 * several pill painters, picked by style number, then fills the background before the words go on
 * top. The painters share one context, so shadow settings carry over from one step to the next.
 */
import { NAME_TAG_EMOJIS, TITLES } from '@/core/characters/extraOptions';
import { block, canvasOf, contextOf, linearFade } from '@/core/three/paint';
import type { Appearance } from '@/core/wire/characters';

export interface NameTagImage {
  canvas: HTMLCanvasElement;
  /** Width divided by height. */
  aspect: number;
  /** Of the height, from the top: the pill with its margins. A title hangs below it. */
  pillShare: number;
}

const NAME_FONT = '600 32px system-ui, sans-serif';
const MARGIN = 4;
const PILL = 52;
const TITLE = 30;
/**
 * 52 + 2 * 4 = 60: the height of the whole canvas when there is no title.
 */
const BAND = PILL + 2 * MARGIN;

/** The colour made lighter or, with a negative amount, darker; -1 is black. */
export function darkenColour(colour: string, amount: number): string {
  // Expects `#rrggbb`. For example `#7c6cff` with -0.45 gives 124, 108 and 255 times 0.55, so
  // `rgb(68, 59, 140)`. Clamping keeps lighter colours within 255.
  const channels = [1, 3, 5].map((at) => {
    const value = Math.round(Number.parseInt(colour.slice(at, at + 2), 16) * (1 + amount));
    return Math.min(255, Math.max(0, value));
  });
  return `rgb(${channels.join(', ')})`;
}

function glow(context: CanvasRenderingContext2D, colour: string, blur: number) {
  context.shadowColor = colour;
  context.shadowBlur = blur;
}

/**
 * A stroke is centred on its path, so with inset 2 a thickness of 4 just touches the pill's edge.
 * The radius shrinks with the inset to keep both curves parallel.
 */
function outline(
  context: CanvasRenderingContext2D,
  colour: string,
  thickness: number,
  width: number,
  inset = 2,
) {
  context.strokeStyle = colour;
  context.lineWidth = thickness;
  context.beginPath();
  context.roundRect(inset, inset, width - 2 * inset, PILL - 2 * inset, PILL / 2 - inset);
  context.stroke();
}

type Pill = (context: CanvasRenderingContext2D, width: number, colour: string) => void;

const fill = (context: CanvasRenderingContext2D, width: number, colour: string | CanvasGradient) =>
  block(context, colour, 0, 0, width, PILL, PILL / 2);

/** In the order of the styles that people choose from. */
const PILLS: Pill[] = [
  (context, width) => fill(context, width, 'rgba(10, 14, 12, .82)'),
  (context, width, colour) => {
    const fade = linearFade(
      context,
      [0, 0, width, 0],
      [
        [0, colour],
        [1, darkenColour(colour, -0.45)],
      ],
    );
    fill(context, width, fade);
  },
  (context, width, colour) => {
    fill(context, width, 'rgba(10, 14, 12, .82)');
    outline(context, colour, 4, width);
  },
  (context, width) => {
    fill(context, width, 'rgba(255, 255, 255, .78)');
    outline(context, 'rgba(255,255,255,.95)', 2, width, 0);
  },
  (context, width, colour) => {
    fill(context, width, 'rgba(8, 6, 18, .88)');
    glow(context, colour, 10);
    outline(context, colour, 3, width);
  },
];
/**
 * These are indexes into `PILLS` and must change along with its order.
 */
const GLASS = 3;
const NEON = 4;

/** Draws what floats over somebody's head in a 3D room: the name, and the title that they gave themselves. */
export function drawNameTag(name: string, look: Partial<Appearance> = {}): NameTagImage {
  const { tagStyle = 0, tagColor = '#7c6cff', tagEmoji = 0, title: chosen = 0 } = look;
  const emoji = NAME_TAG_EMOJIS[tagEmoji];
  const text = emoji ? `${emoji} ${name}` : name;
  const title = TITLES[chosen]?.toUpperCase();

  const ruler = contextOf(document.createElement('canvas'));
  const measure = (words: string, font: string) => {
    ruler.font = font;
    return ruler.measureText(words).width;
  };
  const nameWidth = Math.ceil(measure(text, NAME_FONT));
  // A tenth more for the space between its letters.
  const titleWidth = title ? Math.ceil(measure(title, '600 20px system-ui, sans-serif') * 1.1) : 0;
  // Leaves 28 on either side of the longer text. A name 100 wide gives a pill of 156 and a canvas
  // of 164.
  const width = Math.max(Math.max(nameWidth, titleWidth) + 56, 80);

  const canvas = canvasOf(width + 2 * MARGIN, BAND + (title ? TITLE : 0), (context) => {
    context.translate(MARGIN, MARGIN);
    context.textAlign = 'center';
    context.textBaseline = 'middle';
    // A style without a painter leaves the text without a pill.
    PILLS[tagStyle]?.(context, width, tagColor);

    // Set anew for every style: a blur of 0 draws no shadow.
    glow(context, tagColor, tagStyle === NEON ? 12 : 0);
    context.font = NAME_FONT;
    context.fillStyle = tagStyle === GLASS ? '#1d1b26' : '#ffffff';
    context.fillText(text, width / 2, 27);
    if (!title) return;

    glow(context, 'rgba(0,0,0,.75)', 6);
    context.font = '800 20px system-ui, sans-serif';
    context.letterSpacing = '2px';
    context.fillStyle = tagStyle === GLASS ? '#ffffff' : tagColor;
    // Counted from the translated origin, so 72 from the top, within the strip from 60 to 90 that
    // a title adds.
    context.fillText(title, width / 2, 68);
  });
  return { canvas, aspect: canvas.width / canvas.height, pillShare: BAND / canvas.height };
}
