import { lazyPanel } from '@/core/ui/lazyPanel';

// Alone in its file: Home shows pictures as well, and starts without the other pieces of a chat.
export const ImageLightbox = lazyPanel(() =>
  import('./ImageLightbox').then((module) => module.ImageLightbox),
);
