/*
 * Wraps panels, menus and dialogs in lazyPanel, each with a dynamic import that picks one named
 * export from its module. A static import of the same module from code that loads at the start
 * would bring it back into the first load.
 */
import { lazyPanel } from '@/core/ui/lazyPanel';

// What the workspace shows only once it is asked for.

export const ChannelView = lazyPanel(() => import('@/chat/ChannelView').then((module) => module.ChannelView));
/**
 * The path stays a literal inside import(), because that is how a bundler finds the module to
 * split off.
 */
export const ChatToolsPanel = lazyPanel(() =>
  import('@/chat/tools/ChatToolsPanel').then((module) => module.ChatToolsPanel),
);
export const InviteCodeDialog = lazyPanel(() =>
  import('@/servers/InviteCodeDialog').then((module) => module.InviteCodeDialog),
);
export const ServerContextMenu = lazyPanel(() =>
  import('@/servers/ServerContextMenu').then((module) => module.ServerContextMenu),
);
export const MemberMenu = lazyPanel(() => import('@/servers/MemberMenu').then((module) => module.MemberMenu));
export const LeaveLiveEventDialog = lazyPanel(() =>
  import('@/servers/LeaveLiveEventDialog').then((module) => module.LeaveLiveEventDialog),
);
export const SuggestionAlertsMenu = lazyPanel(() =>
  import('@/servers/SuggestionAlertsMenu').then((module) => module.SuggestionAlertsMenu),
);
export const Prompt = lazyPanel(() => import('./Prompt').then((module) => module.Prompt));
