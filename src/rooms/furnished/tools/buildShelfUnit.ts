/*
 * Builds a shelf unit that stands on y 0 of its parent: first back, sides, top and plinth, then
 * the boards from the bottom up, with each level filled as soon as its board is laid. With books,
 * a level gets a row of them and the slots go unread. Otherwise three places on each level take
 * the owner's slots, or ornaments where no slots were passed. The choices draw from den.random in
 * a fixed order, so one draw more or less shifts what the later ones get.
 */
import type { Group } from 'three';
import { shade } from '@/core/three/colour';
import type { ShelfSlot } from '@/core/wire/den';
import { BRASS } from '@/rooms/three/metals';
import { buildKeepsake } from './buildKeepsake';
import type { DenTools } from './types';

const BOOK_COLORS = ['#8c3b2f', '#2f5a4a', '#c4964a', '#3b4a72', '#6e3d5c', '#d9c7a3', '#4d6b3a'];

/** Shelves with books, with what their owner put there, or with ornaments. */
export function buildShelfUnit(
  den: DenTools,
  parent: Group,
  colour: string,
  height: number,
  books: boolean,
  slots?: (ShelfSlot | null)[] | null,
) {
  const { box, ellipsoid, random, woodBox } = den;
  woodBox([1.4, height, 0.03], [0, height / 2, -0.185], shade(colour, 0.62), parent);
  for (const x of [-0.67, 0.67]) woodBox([0.06, height, 0.4], [x, height / 2, 0], colour, parent);
  woodBox([1.46, 0.05, 0.43], [0, height - 0.005, 0.005], shade(colour, 1.12), parent);
  woodBox([1.3, 0.07, 0.03], [0, 0.035, 0.17], shade(colour, 0.8), parent);
  const levels = books ? 5 : 4;
  // Runs once more than there are levels, as the last board closes the top and carries nothing. At
  // height 2 with four levels the boards lie at 0.04, 0.52, 1, 1.48 and 1.96.
  for (let level = 0; level <= levels; level++) {
    const y = 0.04 + (level * (height - 0.08)) / levels;
    woodBox([1.3, 0.04, 0.38], [0, y, 0], colour, parent);
    if (level === levels) continue;
    const top = y + 0.02;
    if (books) row(den, parent, top);
    else
      for (const [place, x] of [-0.38, 0, 0.38].entries()) {
        // Slots are one flat list, three to a level from the bottom, left to right: index 5 is the
        // right place on level 1.
        const slot = slots?.[level * 3 + place];
        if (slot) buildKeepsake(den, parent, slot, x, top);
        // A null slot in a given list stays bare. Even an empty list keeps the ornaments away.
        if (slots) continue;
        if ((random() * 7) % 1 < 0.5) {
          const glaze = [BRASS, '#9fb7c9', '#c46a5a'][(level + place) % 3] as string;
          ellipsoid([x, top + 0.1, 0], [0.07, 0.1, 0.07], glaze, parent);
          den.cylinder(0.035, 0.025, 0.05, [x, top + 0.2, 0], shade(glaze, 1.15), parent);
        } else {
          const card = ['#3b4a72', '#7a3b2f', '#d9c7a3'][(level * 2 + place) % 3] as string;
          box([0.14, 0.18, 0.1], [x, top + 0.09, 0], card, 0, parent);
          // A keepsake box: lid and label make it one.
          box([0.15, 0.045, 0.11], [x, top + 0.165, 0], shade(card, 1.5), 0, parent);
          den.metalBox([0.05, 0.025, 0.004], [x, top + 0.08, 0.051], BRASS, 0.35, parent);
        }
      }
  }
}

/** One row as people keep books: uneven, one leaning where its neighbour is missing, some lying flat. */
function row(den: DenTools, parent: Group, top: number) {
  const { box, random } = den;
  const pick = () =>
    shade(BOOK_COLORS[Math.floor(random() * BOOK_COLORS.length)] as string, 0.85 + 0.35 * random());
  let x = -0.6;
  let gap = false;
  while (x < 0.55) {
    // Widths fall on steps of 0.005 from 0.035 to 0.07, heights on steps of 0.02 from 0.22 to
    // 0.32. A last book that starts just before 0.55 therefore ends before 0.62, clear of the side
    // board at 0.64.
    const width = Math.round((0.05 + 0.05 * random()) * 0.72 * 200) / 200;
    const tall = Math.round((0.22 + 0.11 * random()) * 50) / 50;
    if (random() < 0.07 && x < 0.3) {
      // A small pile with something on it breaks the fence of spines.
      for (let n = 0; n < 3; n++) {
        const book = box([0.22, 0.035, 0.17], [x + 0.12, top + 0.0175 + n * 0.036, 0.02], pick(), 0, parent);
        book.rotation.y = (random() - 0.5) * 0.25;
      }
      if (random() < 0.6) den.ellipsoid([x + 0.12, top + 0.15, 0.02], [0.04, 0.045, 0.04], '#c4704a', parent);
      x += 0.25;
      gap = false;
      continue;
    }
    // A missing book still uses up its width. The flag makes the next upright book lean, unless a
    // pile comes first and clears it.
    if (random() < 0.1) {
      gap = true;
      x += width;
      continue;
    }
    const colour = pick();
    const book = box(
      [width, tall, 0.2],
      [x + width / 2, top + tall / 2, -0.02 + 0.035 * random()],
      colour,
      0,
      parent,
    );
    if (gap) {
      // A positive turn about z tips the top to the left, into the space just skipped.
      book.rotation.z = 0.16;
      book.position.x += 0.012;
      gap = false;
    } else if (random() < 0.45) {
      const band = shade(colour, random() < 0.5 ? 2.4 : 0.4);
      // Bands are a little wider than the book and 0.0015 further forward, so their faces don't
      // share a plane with the spine. They aren't turned, which is why a leaning book gets none.
      box(
        [width * 1.01, 0.014, 0.2],
        [book.position.x, top + tall * 0.8, book.position.z + 0.0015],
        band,
        0,
        parent,
      );
      if (random() < 0.5)
        box(
          [width * 1.01, 0.008, 0.2],
          [book.position.x, top + tall * 0.2, book.position.z + 0.0015],
          band,
          0,
          parent,
        );
    }
    x += width + 0.003;
  }
}
