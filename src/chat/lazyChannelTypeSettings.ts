import { lazyPanel } from '@/core/ui/lazyPanel';

/** For the window that manages a server's channels: the dialog that makes one a chat or a table. */
export const ChannelTypeSettings = lazyPanel(() =>
  import('./table/ChannelTypeSettings').then((module) => module.ChannelTypeSettings),
);
