import { create } from 'zustand';
import { useServersStore } from '@/core/servers/serversStore';
import type { Channel } from '@/core/wire/servers';
import type { HomeSection } from '@/social/Home';
import { type CollapsedGroups, readCollapsedGroups, writeCollapsedGroups } from './collapsedGroups';
import { closeOverlay } from './overlaysStore';

interface WorkspaceState {
  // The place on screen
  /** Home, or else the current server. */
  homeShown: boolean;
  homeSection: HomeSection;
  /** On phones Home shows a conversation or page in place of its list. */
  homeDetail: boolean;
  /** Raised to ask Home for its pending friend requests. */
  pendingRequestsAsked: number;
  /** Belongs to one server, so that another's never inherits it. Read it through `useSelectedChannelId`. */
  selection: { serverId: string; channelId: string } | null;

  // The drawers of the phone layout
  navOpen: boolean;
  membersOpen: boolean;

  // The channel list
  channelSearch: string;
  collapsedGroups: CollapsedGroups;
  /** Voice channel id to whether everyone in it is listed. */
  expandedVoice: Readonly<Record<string, boolean>>;
}

/**
 * Where the person is in the workspace and how they left its lists. It outlives the screen, which can be taken
 * away for a while, as when the account's address has to be confirmed.
 */
export const useWorkspaceStore = create<WorkspaceState>()(() => ({
  homeShown: true,
  homeSection: 'hub',
  homeDetail: false,
  pendingRequestsAsked: 0,
  selection: null,
  navOpen: false,
  membersOpen: false,
  channelSearch: '',
  expandedVoice: {},
  collapsedGroups: readCollapsedGroups(),
}));

const { getState: get, setState: set } = useWorkspaceStore;

// Reading the selected channel

function selectedIn(state: WorkspaceState, serverId: string | null): string | null {
  return state.selection && state.selection.serverId === serverId ? state.selection.channelId : null;
}

export function selectedChannelId(): string | null {
  return selectedIn(get(), useServersStore.getState().currentId);
}

export function useSelectedChannelId(): string | null {
  const serverId = useServersStore((state) => state.currentId);
  return useWorkspaceStore((state) => selectedIn(state, serverId));
}

// Moving around

export function closeDrawers(): void {
  if (get().navOpen || get().membersOpen) set({ navOpen: false, membersOpen: false });
}

function select(serverId: string | null, channelId: string | null): void {
  const { selection } = get();
  if (selection?.channelId === channelId && selection?.serverId === serverId) return;
  if (!selection && !channelId) return;
  set({ selection: serverId && channelId ? { serverId, channelId } : null });
  closeOverlay('chatTools');
}

/** Selects a channel of the current server without leaving Home. */
export function selectChannel(channelId: string | null): void {
  select(useServersStore.getState().currentId, channelId);
}

/** Shows a server, by default the current one. */
export function openServer(serverId?: string | null): void {
  const servers = useServersStore.getState();
  if (serverId && serverId !== servers.currentId) servers.select(serverId);
  set({ homeShown: false });
}

/** Shows a channel, by default of the current server. */
export function openChannel(channelId: string, serverId?: string | null): void {
  // Selected first: a server without a selected channel shows one of its own choice.
  select(serverId || useServersStore.getState().currentId, channelId);
  openServer(serverId);
  closeDrawers();
}

/**
 * Keeps the selected channel while the server still has it, else takes its first text channel.
 * Leaves the drawers alone: somebody may have opened one while the channels were loading.
 */
export function settleSelection(channels: Channel[]): void {
  const selected = selectedChannelId();
  if (selected && channels.some(({ id }) => id === selected)) return;
  selectChannel(firstTextChannel(channels)?.id ?? null);
}

export function firstTextChannel(channels: Channel[]): Channel | undefined {
  return channels.find(({ type }) => type === 'Text');
}

// The channel list

export function setChannelSearch(channelSearch: string): void {
  set({ channelSearch });
}

export function toggleGroup(key: string): void {
  const collapsedGroups = { ...get().collapsedGroups, [key]: !get().collapsedGroups[key] };
  set({ collapsedGroups });
  writeCollapsedGroups(collapsedGroups);
}

export function toggleVoiceList(channelId: string): void {
  const { expandedVoice } = get();
  set({ expandedVoice: { ...expandedVoice, [channelId]: !expandedVoice[channelId] } });
}
