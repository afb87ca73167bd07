// These stores follow the hub from the start on.
import './events/eventsStore';
import './ideas/suggestionsStore';

import { lazyPanel, lazyReading } from '@/core/ui/lazyPanel';

// What the shell places of servers' administration, events and ideas.

// Windows
export const ServerSettings = lazyPanel(() =>
  import('./settings/ServerSettings').then((module) => module.default),
);
/**
 * The arrow puts off the `import()` until `lazyPanel` calls it, and `then` picks the named export
 * out of the module.
 */
export const EventsModal = lazyPanel(() =>
  import('./events/EventsModal').then((module) => module.EventsModal),
);
/**
 * The only export here that goes through `lazyReading` instead of `lazyPanel`.
 */
export const SuggestionsBoard = lazyReading(() =>
  import('./ideas/SuggestionsBoard').then((module) => module.SuggestionsBoard),
);

// Dialogs
export const InviteCodeDialog = lazyPanel(() =>
  import('./InviteCodeDialog').then((module) => module.InviteCodeDialog),
);
/**
 * The path is written out as a literal so that a bundler can split the module into a chunk of its
 * own.
 */
export const LeaveLiveEventDialog = lazyPanel(() =>
  import('./events/LeaveLiveEventDialog').then((module) => module.LeaveLiveEventDialog),
);

// In the sidebar
export const EventsHoverCard = lazyPanel(() =>
  import('./events/EventsHoverCard').then((module) => module.EventsHoverCard),
);

// Menus
export const ServerContextMenu = lazyPanel(() =>
  import('./ServerContextMenu').then((module) => module.ServerContextMenu),
);
export const MemberMenu = lazyPanel(() => import('./MemberMenu').then((module) => module.MemberMenu));
/**
 * Only the menu waits for its import; `suggestionsStore` is imported statically above and runs
 * without it.
 */
export const SuggestionAlertsMenu = lazyPanel(() =>
  import('./ideas/SuggestionAlertsMenu').then((module) => module.SuggestionAlertsMenu),
);
