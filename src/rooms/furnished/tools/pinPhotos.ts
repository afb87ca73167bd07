/*
 * Lays photo cards out in a grid on a board and turns them into one mesh. The captions and uploads
 * become one sheet, each card's uv is cut down to its own cell of that sheet, and the merged cards
 * share a single material. The pins are separate cylinders.
 */
import { type Group, PlaneGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { DEFAULT_COVER_CROP } from '@/core/den/croppedImage';
import { seededRandom } from '@/core/three/random';
import type { PhotoPin } from '@/core/wire/den';
import { PHOTO_CARD, paintPhotoCards, photoFrame } from '../painters/photoCards';
import type { DenTools } from './types';
import { uploadedPictures } from './uploadedPicture';

const PINS = ['#c0392b', '#e1b12c', '#2e86de'] as const;

/**
 * Card 0 sits at (-1.35, 0.33); each column adds 0.54 to x and each row takes 0.64 from y.
 */
const placeOf = (n: number) =>
  [-1.35 + 0.54 * (n % PHOTO_CARD.columns), 0.33 - 0.64 * Math.floor(n / PHOTO_CARD.columns)] as const;

/** Photographs on a board whose middle is the group's origin. All share one picture, and so one draw. */
export function pinPhotos(den: DenTools, group: Group, pins: readonly PhotoPin[]) {
  const shown = pins.slice(0, PHOTO_CARD.most);
  if (!shown.length) return;
  const { width, height, columns } = PHOTO_CARD;
  const rows = Math.ceil(shown.length / columns);
  const captions = shown.map(({ caption }) => caption ?? '');
  const sheet = uploadedPictures(
    den,
    `photos ${JSON.stringify(captions)}`,
    [columns * width, rows * height],
    (context) => paintPhotoCards(context, captions),
    shown.flatMap(({ imageUrl, imageCrop }, n) =>
      imageUrl ? [{ path: imageUrl, crop: imageCrop ?? DEFAULT_COVER_CROP, frame: photoFrame(n) }] : [],
    ),
  );
  const random = seededRandom(7331);
  const cards = shown.map((_, n) => {
    const [x, y] = placeOf(n);
    const card = new PlaneGeometry(0.42, 0.49);
    // The sheet's first row is at its top, where v is 1: with two rows, a card of the first row
    // gets v from 0.5 to 1.
    const uv = card.getAttribute('uv');
    for (let i = 0; i < uv.count; i++)
      uv.setXY(
        i,
        ((n % columns) + uv.getX(i)) / columns,
        1 - (Math.floor(n / columns) + 1 - uv.getY(i)) / rows,
      );
    // Cards that touch would flicker at one height.
    card.rotateZ((random() - 0.5) * 0.16).translate(x, y, 0.035 + 0.0004 * (n % 2));
    den.cylinder(0.018, 0.012, 0.02, [x, y + 0.22, 0.05], PINS[n % 3] as string, group).rotation.x =
      Math.PI / 2;
    return card;
  });
  const paper = den.ownMaterial('plain');
  paper.map = sheet;
  paper.roughness = 0.8;
  const made = den.mesh(mergeGeometries(cards), paper, [0, 0, 0], group);
  made.name = 'den-photo-card';
  made.castShadow = false;
  // The merge has copied their vertices, so the single cards can go.
  for (const card of cards) card.dispose();
}
