import { lazyPanel } from '@/core/ui/lazyPanel';

/** Its 3D code is large: only this page ever loads it. */
export const CharacterPage = lazyPanel(
  () => import('@/characters/editor/CharacterPanel').then((module) => module.CharacterPanel),
  <p className="settings-nothing" role="status">
    Loading character editor...
  </p>,
);
