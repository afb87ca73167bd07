import { lazyPanel } from '@/core/ui/lazyPanel';
import { EmptyLine } from './controls/EmptyLine';

/** Its 3D code is large: only this page ever loads it. */
export const CharacterPage = lazyPanel(
  () => import('@/characters/editor/CharacterPanel').then((module) => module.CharacterPanel),
  <EmptyLine role="status">Loading character editor...</EmptyLine>,
);
