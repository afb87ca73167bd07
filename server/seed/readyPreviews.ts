/** Links of the demo world whose pages exist only here. */
import type { LinkPreview } from '@/core/wire/messages';
import { pictures } from './art';

/**
 * Keeps link previews written by hand and indexes them by address, with each picture inlined as a
 * data URL so that showing it takes no further request.
 */
const PREVIEWS: LinkPreview[] = [
  {
    url: 'https://northtrails.example/lake-loop',
    siteName: 'North Trails',
    title: 'Lake Loop, 7.4 km',
    description:
      'An easy round walk through old pine forest, with two swimming spots and a hut that sells waffles until five.',
    image: `data:image/svg+xml,${encodeURIComponent(pictures.shore())}`,
  },
];

export const READY_PREVIEWS: ReadonlyMap<string | undefined, LinkPreview> = new Map(
  PREVIEWS.map((preview) => [preview.url, preview]),
);
