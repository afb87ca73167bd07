import type { GameStoreDetails } from '@/core/wire/media';

export type GameMediaItem =
  | { kind: 'trailer'; name: string; thumbnail: string | null; hls: string; label: string }
  | { kind: 'shot'; url: string; label: string };

/** The trailers, then the pictures, which are counted among themselves. */
export function gameMedia({ trailers = [], screenshots }: GameStoreDetails): GameMediaItem[] {
  return [
    ...trailers.map(({ name, thumbnail, hls }) => ({
      kind: 'trailer' as const,
      name,
      thumbnail: thumbnail || null,
      hls,
      label: `Trailer: ${name}`,
    })),
    ...screenshots.map((url, index) => ({ kind: 'shot' as const, url, label: `Screenshot ${index + 1}` })),
  ];
}

/** The store keeps each picture in several sizes, which differ by a part of the address. */
export const fullSize = (url: string): string => url.replace(/\.\d+x\d+\.jpg/, '.1920x1080.jpg');
