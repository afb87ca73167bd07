import { lazyPanel } from '@/core/ui/lazyPanel';
import { windowToCome } from '@/core/ui/toCome';
import { useEventsStore } from './eventsStore';
import { useSuggestionsStore } from './suggestionsStore';

// What the shell places of servers' administration, events and ideas.

// Windows
export const ServerSettings = lazyPanel(() =>
  import('./settings/ServerSettings').then((module) => module.default),
);
export const EventsModal = windowToCome<{
  serverId: string;
  voiceChannels: { id: string; name: string }[];
  currentUserId: string;
  canCreate: boolean;
  canManageEvents: boolean;
  onClose: () => void;
  onGoToChannel: (channelId: string) => void;
}>('Events');
export const SuggestionsBoard = windowToCome<{ onClose: () => void }>('Suggestions and roadmap');

// Dialogs
export const InviteCodeDialog = lazyPanel(() =>
  import('./InviteCodeDialog').then((module) => module.InviteCodeDialog),
);
export const LeaveLiveEventDialog = lazyPanel(() =>
  import('./LeaveLiveEventDialog').then((module) => module.LeaveLiveEventDialog),
);

// Menus
export const ServerContextMenu = lazyPanel(() =>
  import('./ServerContextMenu').then((module) => module.ServerContextMenu),
);
export const MemberMenu = lazyPanel(() => import('./MemberMenu').then((module) => module.MemberMenu));
export const SuggestionAlertsMenu = lazyPanel(() =>
  import('./SuggestionAlertsMenu').then((module) => module.SuggestionAlertsMenu),
);

export function startServers(): void {
  useSuggestionsStore.getState().wire();
  useEventsStore.getState().wire();
}
