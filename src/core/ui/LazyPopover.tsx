import { lazyPanel } from './lazyPanel';
import type { PopoverProps } from './Popover';

/** A popover whose placing code the first opened one fetches, for buttons that stand on busy screens. */
export const LazyPopover = lazyPanel<PopoverProps>(() =>
  import('./Popover').then((module) => module.Popover),
);
