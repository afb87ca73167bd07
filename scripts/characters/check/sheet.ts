import { mkdir } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { PET_MODELS } from '@/characters/pets/petModels';
import { type Built, build, modelNames } from '../build';
import type { Outfit } from './dress';
import type { Tints } from './rig';
import type { Shot, Size, Subject } from './stage';
import { picture } from './view';

const PERSON: Shot[] = [
  { turn: 0 },
  { turn: 38 },
  { turn: 90 },
  { turn: 180 },
  { turn: 12, close: true },
  { turn: 65, close: true },
  { turn: 50, pose: 'walk' },
  { turn: 42, pose: 'sit' },
  { turn: 12, pose: 'wave' },
];
const LOOK: Shot[] = [...PERSON, { turn: 25, close: true, dressed: true }, { turn: 15, black: true }];
const PET: Shot[] = [
  { turn: 0 },
  { turn: 38 },
  { turn: 90 },
  { turn: 180 },
  { turn: 20, close: true },
  { turn: 90, pose: 'walk' },
  { turn: 60, pose: 'run' },
  { turn: 45, pose: 'sit' },
  { turn: 45, pose: 'lie' },
  { turn: 60, black: true },
];

/** Models whose parts people mix: the hair's materials, and colours somebody might choose. */
const MIXED: Record<string, [hair: string[], ...colours: [string, string, string, string, string]]> = {
  'masculine-casual-2': [['Hair', 'Eyebrows'], '#d6a17e', '#392b25', '#527aab', '#263746', '#edf0f5'],
  'masculine-casual-hoodie': [['Hair', 'Eyebrows'], '#7a4a30', '#241b1a', '#d99a2b', '#4a5568', '#f1ece2'],
  'masculine-punk': [['Red', 'Red_Dark', 'Eyebrows'], '#f0c9ae', '#c8343c', '#a8242c', '#2c2f3c', '#35313a'],
  'feminine-casual': [['Hair_Brown', 'Hair_Blond'], '#d6a17e', '#392b25', '#527aab', '#263746', '#edf0f5'],
  'feminine-punk': [['Pink', 'Hair_Brown'], '#f2cdb6', '#e8689c', '#d9568c', '#3b4160', '#35313a'],
  'feminine-formal': [['Red'], '#9c6644', '#5a2420', '#7d2438', '#e9dfcd', '#7d2438'],
};

function mixed(head: Built, body: string, legs: string, feet: string): Subject {
  const man = head.file.startsWith('masculine');
  const [hair, skin, tone] = MIXED[head.file] as (typeof MIXED)[string];
  const colour = (file: string, at: 3 | 4 | 5) => (MIXED[file] as (typeof MIXED)[string])[at];
  const tints: Tints = {
    skin,
    hair: tone,
    Body: colour(body, 3),
    Legs: colour(legs, 4),
    Feet: colour(feet, 5),
  };
  return {
    name: [head.file, body, legs, feet].filter((file, i, all) => all.indexOf(file) === i).join(' + '),
    shots: LOOK,
    fit: head.fit,
    as: {
      kind: 'mixed',
      parts: { Head: head.file, Body: body, Legs: legs, Feet: feet },
      bones: man ? 'masculine-casual-2' : 'feminine-casual',
      tints,
      hair,
      seat: man ? -0.78 : -0.87,
    },
  };
}

const LIGHT = {
  skin: '#e7b796',
  hair: '#5a3b2b',
  top: '#8b9a7a',
  bottom: '#3e5370',
  shoes: '#edf0f5',
  eyes: '#568ab8',
};
const DARK = {
  skin: '#8a5a3c',
  hair: '#c9803a',
  top: '#c9514a',
  bottom: '#d8c7a3',
  shoes: '#4a3b36',
  eyes: '#6b8f3e',
};
/** Every garment and hairstyle at least once on each body, and one figure with its sliders moved. */
const SLIDERS = { build: 20, chest: 30, hips: 20, glutes: 20 };
const OUTFITS: Omit<Outfit, 'body'>[] = [
  { head: 0, top: 0, bottom: 0, shoes: 0, tints: LIGHT },
  { head: 1, top: 1, bottom: 2, shoes: 1, tints: DARK },
  { head: 2, top: 2, bottom: 1, shoes: 2, tints: LIGHT },
  { head: 3, top: 0, bottom: 2, shoes: 2, tints: DARK, sliders: SLIDERS },
];

const looks = (models: Built[]) =>
  models.map(
    ({ file, fit, height = 1.7 }): Subject => ({
      name: file,
      shots: LOOK,
      fit,
      as: { kind: 'look', file, height },
    }),
  );

/** Pets that the app puts together from simple solids. */
const SIMPLE_PETS = (
  [
    ['slime', 4, '#7fd1ae'],
    ['duck', 5, '#ffd35c'],
    ['bear', 7, '#b9835a'],
    ['hamster', 8, '#f3c08a'],
  ] as const
).map(([name, pet, colour]): Subject => ({ name, shots: PET, as: { kind: 'pet', pet, colour } }));

const FAMILIES: Record<string, (models: Built[]) => Subject[]> = {
  classic: (models) => {
    const whole = models.map((model) => mixed(model, model.file, model.file, model.file));
    // Neighbours lend each other their parts: seams show here.
    const lent = ['masculine', 'feminine'].flatMap((body) => {
      const [a, b, c] = models.filter(({ file }) => file.startsWith(body));
      return a && b && c ? [mixed(b, a.file, c.file, b.file), mixed(c, b.file, a.file, c.file)] : [];
    });
    return [...whole, ...lent];
  },
  studio: (models) =>
    models.flatMap(({ file }) =>
      OUTFITS.map((outfit, i): Subject => {
        const body = file === 'studio-male' ? 'male' : 'female';
        return {
          name: `${file} ${i + 1}`,
          shots: PERSON,
          as: { kind: 'dressed', outfit: { ...outfit, body } },
        };
      }),
    ),
  cute: looks,
  anime: looks,
  pet: (models) => [
    ...models.map(({ file }): Subject => {
      const kind = Object.entries(PET_MODELS).find(([, info]) => info.file === file)?.[0];
      return { name: file, shots: PET, as: { kind: 'pet', pet: Number(kind), file } };
    }),
    ...(models.length > 1 ? SIMPLE_PETS : []),
  ],
};
/** Families whose figures wear parts and garments of one another. */
const BORROWING = ['classic', 'studio'];

const SHEETS = fileURLToPath(new URL('../sheets/', import.meta.url));

/**
 * npx tsx scripts/characters/check/sheet.ts [family or model...]
 * Builds the models, checks that the app would accept them, and draws a sheet for each family into `sheets/`. Single
 * models are drawn larger.
 */
const asked = process.argv.slice(2);
const names = await modelNames();
for (const family of Object.keys(FAMILIES)) {
  const whole = names.filter((name) => name.startsWith(`${family}-`));
  const chosen = whole.filter((name) => !asked.length || asked.some((start) => name.startsWith(start)));
  if (!chosen.length) continue;
  const built = await build(BORROWING.includes(family) ? whole : chosen);
  const subjects = FAMILIES[family]?.(built.filter(({ name }) => chosen.includes(name))) ?? [];
  const complete = chosen.length === whole.length;
  const scale = complete ? 1 : 2;
  const size: Size = family === 'pet' ? [220 * scale, 220 * scale] : [170 * scale, 260 * scale];
  await mkdir(SHEETS, { recursive: true });
  const models = new Map(built.map(({ file, bytes }) => [file, bytes]));
  const log = await picture(models, subjects, `${SHEETS}${complete ? family : chosen.join('+')}.png`, size);
  console.log(log.join('\n'));
}
