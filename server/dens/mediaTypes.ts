/** Tells pictures and songs by how their files begin, whatever they are called. */
import { badRequest } from '../refusal';

type Mark = [at: number, bytes: string];

const startsWith = (start: Buffer, marks: Mark[]) =>
  marks.every(([at, bytes]) => start.toString('latin1', at, at + bytes.length) === bytes);

const PICTURES: [type: string, ...marks: Mark[]][] = [
  ['image/jpeg', [0, '\xff\xd8\xff']],
  ['image/png', [0, '\x89PNG\r\n\x1a\n']],
  ['image/webp', [0, 'RIFF'], [8, 'WEBP']],
];
const SONGS: typeof PICTURES = [
  ['audio/mpeg', [0, 'ID3']],
  ['audio/wav', [0, 'RIFF'], [8, 'WAVE']],
  ['audio/ogg', [0, 'OggS']],
  ['audio/mp4', [4, 'ftyp']],
  ['audio/flac', [0, 'fLaC']],
];

export function pictureType(start: Buffer): string {
  const known = PICTURES.find(([, ...marks]) => startsWith(start, marks));
  if (!known) throw badRequest('Choose a JPEG, PNG or WebP image up to 100 MB.');
  return known[0];
}

export function songType(start: Buffer): string {
  const known = SONGS.find(([, ...marks]) => startsWith(start, marks));
  if (known) return known[0];
  // Without a title in front, the sound itself begins: eleven bits that are set, and the layer.
  const [first = 0, second = 0] = start;
  if (first === 0xff && (second & 0xe6) === 0xe2) return 'audio/mpeg';
  throw badRequest('Choose an MP3, WAV, OGG, M4A or FLAC file.');
}
