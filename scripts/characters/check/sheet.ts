import { mkdir } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { PET_MODELS } from '@/characters/pets/petModels';
import { type Built, build, modelNames } from '../build';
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

const looks = (models: Built[]) =>
  models.map(
    ({ file, fit, height = 1.7 }): Subject => ({
      name: file,
      shots: LOOK,
      fit,
      as: { kind: 'look', file, height },
    }),
  );

interface Sheet {
  /** What the names of its models start with. */
  models: string;
  subjects: (models: Built[]) => Subject[];
}

const SHEETS: Record<string, Sheet> = {
  cute: { models: 'cute-', subjects: looks },
  anime: { models: 'anime-', subjects: looks },
  pet: {
    models: 'pet-',
    subjects: (models) =>
      models.map(({ file }): Subject => {
        const kind = Object.entries(PET_MODELS).find(([, info]) => info.file === file)?.[0];
        return { name: file, shots: PET, as: { kind: 'pet', pet: Number(kind), file } };
      }),
  },
};

const FOLDER = fileURLToPath(new URL('../sheets/', import.meta.url));

/**
 * npx tsx scripts/characters/check/sheet.ts [sheet or model...]
 * Builds ready-made looks and pets, and draws them into `sheets/`, single ones larger. `figures.ts` draws those that are
 * put together from parts.
 */
const asked = process.argv.slice(2);
const names = await modelNames();
for (const [sheet, { models, subjects }] of Object.entries(SHEETS)) {
  const whole = names.filter((name) => name.startsWith(models));
  const single = whole.filter((name) => asked.includes(name));
  if (asked.length && !asked.includes(sheet) && !single.length) continue;
  const files = await build(single.length ? single : whole);
  const scale = single.length ? 2 : 1;
  const size: Size = sheet === 'pet' ? [220 * scale, 220 * scale] : [170 * scale, 260 * scale];
  await mkdir(FOLDER, { recursive: true });
  const log = await picture(
    new Map(files.map(({ file, bytes }) => [file, bytes])),
    subjects(files),
    `${FOLDER}${single.length ? single.join('+') : sheet}.png`,
    size,
  );
  console.log(log.join('\n'));
}
