import type { Sprite } from 'three';
import { canvasOf, contextOf, disc, fitText } from '@/core/three/paint';
import { floating } from './badges';

const TEXT = { font: '500 34px sans-serif', width: 440, widest: 460, line: 44, most: 6 };
const PAD = 28;
const TAIL = 20;
/** Three lines make half a metre; fewer or more are written as large, on less or more room. */
const METRES_PER_PIXEL = 0.5 / (2 * PAD + 3 * TEXT.line + TAIL);

/** Breaks a text into lines; what is beyond the last one ends with "…". */
export function wrapWords(text: string, fits: (line: string) => boolean, most: number): string[] {
  const lines: string[] = [];
  for (const word of text.split(/\s+/).filter(Boolean)) {
    const last = lines.at(-1);
    if (last !== undefined && fits(`${last} ${word}`)) lines[lines.length - 1] = `${last} ${word}`;
    else lines.push(word);
  }
  return lines.length > most ? [...lines.slice(0, most - 1), `${lines[most - 1]} …`] : lines;
}

/** What somebody just wrote, over their head. */
export function chatBubble(text: string): Sprite {
  const measure = contextOf(document.createElement('canvas'));
  measure.font = TEXT.font;
  const widthOf = (line: string) => measure.measureText(line).width;
  const lines = wrapWords(text, (line) => widthOf(line) <= TEXT.width, TEXT.most).map((line) =>
    fitText(measure, line, TEXT.widest),
  );
  const width = Math.ceil(Math.max(120, ...lines.map(widthOf))) + 2 * PAD;
  const height = 2 * PAD + TEXT.line * lines.length + TAIL;
  const body = height - TAIL;
  const canvas = canvasOf(width, height, (context) => {
    context.fillStyle = 'rgba(10, 16, 14, .92)';
    context.beginPath();
    context.roundRect(0, 0, width, body, 20);
    context.moveTo(width / 2 - 12, body);
    context.lineTo(width / 2, body + 18);
    context.lineTo(width / 2 + 12, body);
    context.fill();
    context.strokeStyle = 'rgba(100, 230, 172, .35)';
    context.lineWidth = 2;
    context.beginPath();
    context.roundRect(1, 1, width - 2, body - 2, 19);
    context.stroke();
    context.fillStyle = '#edf4ef';
    context.font = TEXT.font;
    context.textAlign = 'center';
    context.textBaseline = 'top';
    for (const [i, line] of lines.entries()) context.fillText(line, width / 2, PAD + 4 + TEXT.line * i);
  });
  return floating(canvas, width * METRES_PER_PIXEL, height * METRES_PER_PIXEL);
}

/** A feeling, or what somebody did with a pet. One metre wide; whoever shows it scales it. */
export function emojiBubble(emoji: string): Sprite {
  const canvas = canvasOf(256, 256, (context) => {
    disc(context, 'rgba(10, 16, 14, .82)', 128, 128, 118);
    context.strokeStyle = 'rgba(100, 230, 172, .5)';
    context.lineWidth = 5;
    context.beginPath();
    context.arc(128, 128, 115, 0, Math.PI * 2);
    context.stroke();
    context.fillStyle = '#ffffff';
    context.font = '148px serif';
    context.textAlign = 'center';
    context.textBaseline = 'middle';
    context.fillText(emoji, 128, 135);
  });
  return floating(canvas, 1, 1);
}
