/** The poster of a title: its own drawing, or one of the motifs with the title set above it. */
import { type Draw, serif, word } from './drawing';
import { type Motif, motifs, type PaletteName, palettes } from './motifs';
import { namedPosters } from './namedPosters';

/** How much narrower than high the letters of a line are, on average. */
const LETTER_WIDTH = 0.6;
const MAX_LINE_WIDTH = 176;
const LETTERINGS = [
  { more: 'letter-spacing="-.5"', caps: true, max: 34 },
  { more: `${serif} font-style="italic"`, caps: false, max: 34 },
  { more: serif, caps: false, max: 32 },
  { more: 'letter-spacing="3" style="font-weight:400"', caps: true, max: 20 },
  { more: 'letter-spacing="-1.500"', caps: false, max: 36 },
];

/** Two lines of about the same length, if there are several words. */
function linesOf(title: string): string[] {
  const words = title.split(' ');
  const splits = words.slice(1).map((_, index) => {
    const lines = [words.slice(0, index + 1).join(' '), words.slice(index + 1).join(' ')];
    return { lines, longest: Math.max(...lines.map((line) => line.length)) };
  });
  const [best] = splits.sort((a, b) => a.longest - b.longest);
  return best && title.length > 9 ? best.lines : [title];
}

function lettering(title: string, colour: string): string {
  const style = LETTERINGS[title.length % LETTERINGS.length] ?? LETTERINGS[0];
  if (!style) return '';
  const lines = linesOf(style.caps ? title.toUpperCase() : title);
  const longest = Math.max(...lines.map((line) => line.length));
  const spacing = /letter-spacing="3"/.test(style.more) ? 3 * longest : 0;
  const letterWidth = LETTER_WIDTH + (style.caps ? 0.1 : 0);
  const size = Math.min(style.max, (MAX_LINE_WIDTH - spacing) / (longest * letterWidth));
  return lines
    .map((line, row) => word(line, 100, 22 + size + row * size * 1.08, size, colour, style.more))
    .join('');
}

export function posterFor(title: string, motif: Motif, palette: PaletteName): Draw {
  const own = namedPosters[title];
  if (own) return own;
  const colours = palettes[palette];
  const scene: Draw = motifs[motif](colours);
  return (fade) => scene(fade) + lettering(title, colours[4]);
}
