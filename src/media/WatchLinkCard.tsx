import type { WatchTarget } from '@/core/links/watchLink';
import { lazyPanel } from '@/core/ui/lazyPanel';

/** With its margins: messages must not move when it arrives. */
const CARD_HEIGHT_PX = 180;

/** A title or shared collection that a message links to. */
export const WatchLinkCard = lazyPanel<{ target: WatchTarget }>(
  () => import('./watch/LinkCard').then((module) => module.LinkCard),
  <span style={{ display: 'block', height: CARD_HEIGHT_PX }} />,
);
