import type { ComponentType } from 'react';
import type { ServerRights } from '@/core/servers/serverRights';
import type { SettingsNavItem } from '@/core/ui/settings/SettingsNav';
import type { Server } from '@/core/wire/servers';
import { ChannelBackgrounds } from './backgrounds/ChannelBackgrounds';
import { DeletePage } from './DeletePage';
import { InvitesPage } from './InvitesPage';
import { MembersPage } from './members/MembersPage';
import { ModerationPage } from './moderation/ModerationPage';
import { OverviewPage } from './OverviewPage';
import { ChannelOrganiser } from './organiser/ChannelOrganiser';
import { RolesPage } from './roles/RolesPage';
import { StoragePage } from './storage/StoragePage';

export interface ServerSettingsProps {
  server: Server;
  botIds: ReadonlySet<string>;
  /** Rejects when the server refuses. */
  onRemoveMember: (userId: string) => Promise<void>;
  /** Shows a new invite code, or why there is none. */
  onInvite: () => void;
  onClose: () => void;
  /** The page shown first. A page that is not offered gives way to the overview. */
  initialTab?: 'overview' | 'organize' | 'members' | 'moderation';
  /** Whose row that page begins at. */
  personId?: string;
}

/** Who looks at the window, and what they may do in the server. */
export interface Viewer extends ServerRights {
  id: string;
  /** Looks after the whole platform, whatever the rights in this server. */
  isPlatformStaff: boolean;
}

export interface ServerPageProps extends ServerSettingsProps {
  viewer: Viewer;
}

interface ServerPage extends Omit<SettingsNavItem, 'group'> {
  /** Without one, it stands under the server's name. */
  group?: string;
  /** Shown in the page's header. */
  description: string;
  isOffered: (viewer: Viewer) => boolean;
  Page: ComponentType<ServerPageProps>;
}

/** In the order of the navigation. */
const SERVER_PAGES: readonly ServerPage[] = [
  {
    id: 'overview',
    label: 'Overview',
    description: 'Name, icon, colour and banner',
    icon: 'home',
    isOffered: () => true,
    Page: OverviewPage,
  },
  {
    id: 'organize',
    label: 'Channels & Categories',
    keywords: '3D rooms',
    description: 'Order channels and group them into categories',
    icon: 'hash',
    group: 'Structure',
    isOffered: (viewer) => viewer.canManageChannels,
    Page: ChannelOrganiser,
  },
  {
    id: 'channels',
    label: 'Channel Backgrounds',
    description: 'Backdrops behind each channel',
    icon: 'image',
    group: 'Structure',
    isOffered: (viewer) => viewer.canManageChannels,
    Page: ChannelBackgrounds,
  },
  {
    id: 'roles',
    label: 'Roles',
    description: 'Permissions and colours for groups of people',
    icon: 'crown',
    group: 'People',
    isOffered: (viewer) => viewer.canManageRoles,
    Page: RolesPage,
  },
  {
    id: 'members',
    label: 'Members',
    description: 'Who is here and what they can do',
    icon: 'users',
    group: 'People',
    isOffered: (viewer) => viewer.canManageMembers,
    Page: MembersPage,
  },
  {
    id: 'moderation',
    label: 'Moderation',
    description: 'Slowmode, timeouts, bans and the audit log',
    icon: 'shield',
    group: 'People',
    isOffered: (viewer) => viewer.canManageMembers,
    Page: ModerationPage,
  },
  {
    id: 'invites',
    label: 'Invites',
    description: 'Links that let friends join',
    icon: 'link',
    group: 'People',
    isOffered: (viewer) => viewer.canManage,
    Page: InvitesPage,
  },
  {
    id: 'storage',
    label: 'Storage',
    description: 'Disk usage and cleanup',
    icon: 'database',
    group: 'Staff',
    isOffered: (viewer) => viewer.isPlatformStaff,
    Page: StoragePage,
  },
  {
    id: 'delete',
    label: 'Delete Server',
    description: 'Permanently remove this server',
    icon: 'trash',
    group: 'Danger zone',
    danger: true,
    isOffered: (viewer) => viewer.isOwner,
    Page: DeletePage,
  },
];

export const offeredPages = (viewer: Viewer, server: Server) =>
  SERVER_PAGES.filter((page) => page.isOffered(viewer)).map((page) => ({
    ...page,
    group: page.group ?? server.name,
  }));
