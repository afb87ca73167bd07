import { lazyPanel } from '@/core/ui/lazyPanel';
import type { Channel, PersonSummary, Server, ServerMember } from '@/core/wire/records';

type ById<Person> = ReadonlyMap<string, Person>;

/** Holds the place of a window whose feature is not part of this client yet. */
const absent = <Props extends object>() => lazyPanel<Props>(async () => () => null);

/** Every window whose code is loaded when it is first wanted, with the properties it receives. */

export const SettingsModal = lazyPanel(() =>
  import('./settings/SettingsModal').then((module) => module.default),
);

export const WhatsNew = lazyPanel(() => import('./whatsNew/WhatsNew').then((module) => module.WhatsNew));

export const ServerSettings = absent<{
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
}>();

export const EventsModal = absent<{
  serverId: string;
  voiceChannels: { id: string; name: string }[];
  currentUserId: string;
  canCreate: boolean;
  canManageEvents: boolean;
  onClose: () => void;
  onGoToChannel: (channelId: string) => void;
}>();

export const SuggestionsBoard = absent<{ onClose: () => void }>();

export const GameDetailsModal = absent<object>();

export const WatchDialog = absent<object>();

export const VoiceView = absent<{
  channel: Channel;
  currentUser: PersonSummary;
  usersById: ById<PersonSummary>;
  members: ServerMember[];
  onLeave: () => void;
  onRequestLeave: () => void;
}>();

export const CallView = absent<object>();

export const DenRoom = absent<{
  ownerId: string;
  ownerName: string;
  userId: string;
  usersById: ById<PersonSummary>;
  onClose: () => void;
}>();
