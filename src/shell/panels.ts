import { lazyPanel } from '@/core/ui/lazyPanel';
import { viewToCome, windowToCome } from '@/core/ui/toCome';
import type { Channel, PersonSummary, Server, ServerMember } from '@/core/wire/records';
import { useWatchTargetStore } from '@/media/watchTarget';

type ById<Person> = ReadonlyMap<string, Person>;

/** Holds the place of what nothing opens before its feature is there. */
const absent = <Props extends object>() => lazyPanel<Props>(async () => () => null);

/** Every window whose code is loaded when it is first wanted, with the properties it receives. */

export const SettingsModal = lazyPanel(() =>
  import('./settings/SettingsModal').then((module) => module.default),
);

export const WhatsNew = lazyPanel(() => import('./whatsNew/WhatsNew').then((module) => module.WhatsNew));

export const ServerSettings = windowToCome<{
  server: Server;
  canManage: boolean;
  canManageChannels: boolean;
  isOwner: boolean;
  canManageRoles: boolean;
  canManageMembers: boolean;
  members: ServerMember[];
  currentUserId: string;
  onRemoveMember: (userId: string) => void;
  onInvite: () => void;
  onRolesChanged: () => void;
  onChannelsChanged: () => void;
  onClose: () => void;
  initialTab?: 'overview' | 'organize' | 'members' | 'moderation';
}>('Server settings');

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

export const GameDetailsModal = absent<object>();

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

export const CallView = absent<object>();

export const DenRoom = absent<{
  ownerId: string;
  ownerName: string;
  userId: string;
  usersById: ById<PersonSummary>;
  onClose: () => void;
}>();
