import { create } from 'zustand';
import type { ChatToolTab } from '@/chat/tools/ChatToolsPanel';
import type { ServerEvent } from '@/core/wire/events';
import type { PersonSummary } from '@/core/wire/people';
import type { UserMenuTarget } from '@/voice/userMenu/UserMenu';

interface Point {
  x: number;
  y: number;
}

/** What each window, menu and dialog of the workspace is opened with. */
export interface Overlays {
  prompt: 'create-server' | 'join-server' | 'create-channel';
  /** Without a page the window chooses its own, which on phones is its list of pages. */
  settings: { page?: string };
  serverSettings: { tab: 'overview' | 'organize' | 'members' | 'moderation'; personId?: string };
  /** With the details of one of them. */
  events: { eventId?: string };
  leaveEvent: { event: ServerEvent };
  ideas: true;
  ideasMenu: Point;
  chatTools: ChatToolTab;
  /** Beside the rectangle; without one at the overlay's own place. */
  profile: { person: PersonSummary; anchor?: DOMRect };
  memberMenu: Point & { person: PersonSummary };
  image: { url: string; name: string };
  /** Without a code while that is on its way. */
  inviteCode: { title: string } & ({ note: string; code?: string } | { error: string });
  /** The menu of a person in voice. */
  voiceUserMenu: UserMenuTarget;
  /** Invites people into a voice channel. */
  voiceInvite: { id: string; name: string };
  serverMenu: Point & { serverId: string };
}

type OverlayState = { [Name in keyof Overlays]?: Overlays[Name] };

/** The open overlays; several can be open, such as a dialog over a window. */
export const useOverlaysStore = create<OverlayState>()(() => ({}));

export function openOverlay<Name extends keyof Overlays>(name: Name, given: Overlays[Name]): void {
  useOverlaysStore.setState({ [name]: given });
}

export function closeOverlay(name: keyof Overlays): void {
  if (useOverlaysStore.getState()[name] !== undefined) useOverlaysStore.setState({ [name]: undefined });
}
