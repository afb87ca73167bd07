import { lazyPanel } from '@/core/ui/lazyPanel';
import { absent, viewToCome, windowToCome } from '@/core/ui/toCome';
import type { PersonSummary } from '@/core/wire/people';
import type { Channel, ServerMember } from '@/core/wire/servers';
import { useWatchTargetStore } from '@/media/watchTarget';

type ById<Person> = ReadonlyMap<string, Person>;

// What shows over every screen. Each decides for itself whether there is anything to see.

export const BuzzToast = lazyPanel(() => import('@/social/BuzzToast').then((module) => module.BuzzToast));
export const GamePingToast = lazyPanel(() =>
  import('@/social/GamePingToast').then((module) => module.GamePingToast),
);
export const ScreenSharePicker = absent();
export const CallRingModal = absent();
export const CallPipHost = absent();
export const DenHost = absent();
export const RoomSwitchDialog = absent();
export const VoiceInviteToast = absent();

// Windows and views, with the properties they receive. Their code is loaded when it is first wanted.

export const SettingsModal = lazyPanel(() =>
  import('./settings/SettingsModal').then((module) => module.SettingsModal),
);

export const WhatsNew = lazyPanel(() => import('./whatsNew/WhatsNew').then((module) => module.WhatsNew));

export const ServerSettings = lazyPanel(() =>
  import('@/servers/settings/ServerSettings').then((module) => module.default),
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

export const GameDetailsModal = absent();

export const WatchDialog = windowToCome<object>('Watch', () => useWatchTargetStore.getState().close());

export const VoiceView = viewToCome<{
  channel: Channel;
  currentUser: PersonSummary;
  usersById: ById<PersonSummary>;
  members: ServerMember[];
  onLeave: () => void;
  onRequestLeave: () => void;
}>({
  title: 'Nobody can talk here yet',
  text: 'Voice channels open in a later version. Until then, the text channels are all yours.',
});

export const CallView = absent();

export const DenRoom = absent<{
  ownerId: string;
  ownerName: string;
  userId: string;
  usersById: ById<PersonSummary>;
  onClose: () => void;
}>();
