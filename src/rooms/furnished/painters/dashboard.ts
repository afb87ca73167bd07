/*
 * Paints a screen that looks like a browser window, with a bar of text and the time along the
 * bottom. The incoming text is split at line breaks and each line's position decides where it
 * appears; the first is not drawn. Card text is measured and wrapped before it is written, and the
 * button appears only when `canOpen` is true. The time is read while painting, so it stands still
 * until the next paint.
 */
import { block, fitText, linearFade } from '@/core/three/paint';

/** The words in one row, or in two where they need it. */
function inTwoRows(context: CanvasRenderingContext2D, text: string, width: number): string[] {
  // Measuring depends on the current font, so this must stay the same as the font the card rows
  // are written in.
  context.font = 'bold 22px system-ui, sans-serif';
  const words = text.split(' ');
  let fits = words.length;
  // Words leave the first row from the end until it fits, but one word stays even if it is too
  // wide. If three of five words fit, the rows hold three and two; the second row can still be too
  // long, so both go through `fitText`.
  while (fits > 1 && context.measureText(words.slice(0, fits).join(' ')).width > width) fits--;
  return [words.slice(0, fits), words.slice(fits)]
    .filter((row) => row.length)
    .map((row) => fitText(context, row.join(' '), width));
}

/** The owner's friends on a 768 x 384 screen. Lines 2 and 3 become cards, 4 and 5 small print. */
export function paintDashboard(context: CanvasRenderingContext2D, text: string, canOpen: boolean) {
  const lines = text.split('\n');
  const rounded = (
    x: number,
    y: number,
    width: number,
    height: number,
    radius: number | number[],
    colour: string,
  ) => {
    block(context, colour, x, y, width, height, radius);
  };
  const write = (words: string, x: number, y: number, font: string, colour: string) => {
    context.font = `${font} system-ui, sans-serif`;
    context.fillStyle = colour;
    context.fillText(words, x, y);
  };
  context.fillStyle = linearFade(
    context,
    [0, 0, 768, 384],
    [
      [0, '#1d3b57'],
      [1, '#3b2a5c'],
    ],
  );
  context.fillRect(0, 0, 768, 384);
  rounded(22, 14, 724, 330, 12, '#101923');
  rounded(22, 14, 724, 34, [12, 12, 0, 0], '#1f2c3a');
  for (const [n, colour] of ['#ff6b60', '#ffc247', '#3ccf6e'].entries())
    rounded(38 + 20 * n, 25, 12, 12, 6, colour);
  rounded(130, 20, 170, 28, 8, '#101923');
  write('Velmora · Radar', 146, 39, 'bold 14px', '#9ce3ce');
  rounded(22, 48, 724, 34, 0, '#16222e');
  rounded(40, 55, 560, 21, 10, '#0c131b');
  write('●', 52, 71, '14px', '#6fe0b8');
  write('velmora.home/my-room/radar', 74, 71, '14px', '#9fb4c4');
  write('Social radar', 44, 124, 'bold 26px', '#9ce3ce');
  for (const [n, line] of lines.slice(1, 3).entries()) {
    const x = 44 + 344 * n;
    rounded(x, 144, 330, 78, 10, '#1b2d3b');
    rounded(x, 144, 5, 78, 3, n ? '#f0b46c' : '#6fe0b8');
    const rows = inTwoRows(context, line, 296);
    // Rows are centred around y = 190: a single row sits at 190, two at 176 and 204.
    for (const [row, words] of rows.entries())
      write(words, x + 18, 190 + 28 * (row - (rows.length - 1) / 2), 'bold 22px', '#eaf7ff');
  }
  if (canOpen) {
    rounded(44, 244, 280, 40, 20, '#2f8f73');
    write('Open your dashboard', 70, 270, 'bold 18px', '#ffffff');
  }
  // Spreading the line counts code points, so the cut at 60 cannot split a surrogate pair.
  for (const [n, line] of lines.slice(3, 5).entries())
    write([...line].slice(0, 60).join(''), 44, 312 + 24 * n, '18px', '#9fb4c4');
  rounded(0, 352, 768, 32, 0, '#0a1118');
  write('◆ Velmora', 14, 373, 'bold 14px', '#7fd1b4');
  const time = new Date().toLocaleTimeString([], { hour: '2-digit', minute: '2-digit' });
  // Right alignment makes the time end at 754 whatever its length. It goes back to left because
  // `write` does not set the alignment itself.
  context.textAlign = 'right';
  write(time, 754, 373, 'bold 14px', '#9fb4c4');
  context.textAlign = 'left';
}
