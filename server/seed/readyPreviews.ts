/** Links of the demo world whose pages exist only here. */
import type { LinkPreview } from '@/core/wire/records';
import { pictures } from './art';

export const READY_PREVIEWS: Readonly<Record<string, LinkPreview>> = {
  'https://northtrails.example/lake-loop': {
    url: 'https://northtrails.example/lake-loop',
    siteName: 'North Trails',
    title: 'Lake Loop, 7.4 km',
    description:
      'An easy round walk through old pine forest, with two swimming spots and a hut that sells waffles until five.',
    image: `data:image/svg+xml,${encodeURIComponent(pictures.shore())}`,
  },
};
