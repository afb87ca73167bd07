import type { ComponentType } from 'react';
import type { SettingsNavItem } from '@/core/ui/settings/SettingsNav';
import type { Server, ServerMember } from '@/core/wire/servers';
import { DeletePage } from './DeletePage';
import { InvitesPage } from './InvitesPage';
import { OverviewPage } from './OverviewPage';
import { ChannelOrganiser } from './organiser/ChannelOrganiser';

export interface ServerSettingsProps {
  server: Server;
  canManage: boolean;
  canManageChannels: boolean;
  isOwner: boolean;
  canManageRoles: boolean;
  canManageMembers: boolean;
  members: ServerMember[];
  currentUserId: string;
  onRemoveMember: (userId: string) => void;
  /** Shows a new invite code; tells whether there is one. */
  onInvite: () => Promise<boolean>;
  onRolesChanged: () => void;
  onChannelsChanged: () => void;
  onClose: () => void;
  /** The page shown first. A page that is not offered gives way to the overview. */
  initialTab?: 'overview' | 'organize' | 'members' | 'moderation';
}

interface ServerPage extends Omit<SettingsNavItem, 'group'> {
  /** Without one, it stands under the server's name. */
  group?: string;
  /** Shown in the page's header. */
  description: string;
  isOffered: (viewer: ServerSettingsProps) => boolean;
  Page: ComponentType<ServerSettingsProps>;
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
    description: 'Order channels and group them into categories',
    icon: 'hash',
    group: 'Structure',
    isOffered: (viewer) => viewer.canManageChannels,
    Page: ChannelOrganiser,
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

export const offeredPages = (viewer: ServerSettingsProps) =>
  SERVER_PAGES.filter((page) => page.isOffered(viewer)).map((page) => ({
    ...page,
    group: page.group ?? viewer.server.name,
  }));
