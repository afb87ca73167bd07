/** Short films of some games, in the two pieces that players of streams ask for. */
import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { NumberedGame } from './storeFront';

const FILM_SECONDS = 6.6;

const fileOf = ({ name }: NumberedGame): string =>
  fileURLToPath(new URL(`./trailers/${name.toLowerCase().replace(/\W+/g, '-')}.mp4`, import.meta.url));

export const hasTrailer = (game: NumberedGame): boolean => existsSync(fileOf(game));

/** What players need to know first, then the film itself. */
export function trailerPieces(game: NumberedGame): [start: Buffer, film: Buffer] {
  const file = readFileSync(fileOf(game));
  let at = 0;
  while (file.toString('latin1', at + 4, at + 8) !== 'moof') at += file.readUInt32BE(at);
  return [file.subarray(0, at), file.subarray(at)];
}

export const TRAILER_PLAYLIST = [
  '#EXTM3U',
  '#EXT-X-VERSION:7',
  `#EXT-X-TARGETDURATION:${Math.ceil(FILM_SECONDS)}`,
  '#EXT-X-PLAYLIST-TYPE:VOD',
  '#EXT-X-MAP:URI="piece-0.mp4"',
  `#EXTINF:${FILM_SECONDS},`,
  'piece-1.mp4',
  '#EXT-X-ENDLIST',
  '',
].join('\n');
