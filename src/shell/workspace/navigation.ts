import { enterConversation } from '@/chat/composer/enterConversation';
import { desktopBridge } from '@/core/api/desktopBridge';
import { showOnPage } from '@/core/notifications/pageNotices';
import { onPageEvent } from '@/core/pageEvents';
import { hearPushTargets } from '@/core/push/pushNavigation';
import { useRoomStore } from '@/core/rooms/roomStore';
import { findServerOf, isKnownWithout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { leadToConversation } from '@/core/social/leadToConversation';
import { useSocialStore } from '@/core/social/socialStore';
import { leaveWindows } from '@/core/ui/leaveWindows';
import { onOpenTarget } from '@/core/ui/openTarget';
import type { NavigationTarget } from '@/core/wire/navigation';
import type { HomeSection } from '@/social/Home';
import { useCallStore } from '@/voice/callStore';
import { isFullCallShown } from './attention';
import { openOverlay, useOverlaysStore } from './overlaysStore';
import { place, staysDuring } from './staysDuring';
import { closeDrawers, openChannel, openServer, useWorkspaceStore } from './workspaceStore';

const { getState: get, setState: set } = useWorkspaceStore;

/** Shows a conversation, or whichever was open before. */
function openConversation(conversationId?: string): void {
  // Before Home shows, else the conversation that was open there would count as read.
  if (conversationId) void useSocialStore.getState().selectConvo(conversationId);
  set({ homeShown: true, homeDetail: true });
  closeDrawers();
  enterConversation();
}

export function openHomeSection(homeSection: HomeSection): void {
  void useSocialStore.getState().selectConvo(null);
  set({ homeShown: true, homeSection, homeDetail: true });
  closeDrawers();
}

/** Lists of messages reach over all servers and may name the wrong one. */
async function openChannelOf(channelId: string, serverId?: string): Promise<void> {
  let itsServer = serverId;
  if (isKnownWithout(serverId ?? useServersStore.getState().currentId, channelId)) {
    const finding = findServerOf(channelId);
    if (!(await staysDuring(finding))) return;
    itsServer = (await finding) ?? serverId;
  }
  openChannel(channelId, itsServer);
  enterConversation();
}

/** A call over the whole window makes room for what the person wants to see. */
export function dockFullCall(): void {
  const call = useCallStore.getState();
  if (isFullCallShown(call)) call.setDocked(true);
}

/** Windows of their own, which open over whatever is there, such as the thread that names an event. */
const opensOver = ({ type, serverId }: NavigationTarget) =>
  type === 'ideas' ||
  (type === 'events' &&
    !get().homeShown &&
    serverId === useServersStore.getState().currentId &&
    // Another one's details would take the place of what is open there, such as an event that is being planned.
    !useOverlaysStore.getState().events);

/** Turns a target into a place on screen. */
export function openNavigationTarget(target: NavigationTarget): void {
  if (opensOver(target)) open(target);
  else
    leaveWindows(() => {
      dockFullCall();
      open(target);
    });
}

function open(target: NavigationTarget): void {
  // Inside a 3D room the workspace is shown on the personal tablet.
  useRoomStore.getState().openTablet();
  switch (target.type) {
    case 'channel':
      if (target.channelId) void openChannelOf(target.channelId, target.serverId);
      else {
        openServer(target.serverId);
        enterConversation();
      }
      break;
    case 'dm':
      openConversation(target.conversationId);
      break;
    case 'events':
      openServer(target.serverId);
      openOverlay('events', { eventId: target.eventId });
      break;
    case 'ideas':
      openOverlay('ideas', true);
      break;
    case 'friend-request':
      openHomeSection('friends');
      set({ pendingRequestsAsked: get().pendingRequestsAsked + 1 });
      break;
  }
}

/** Pushes also announce calls and voice channels: those are shown, and joining is left to the person. */
function openPushedTarget(target: NavigationTarget | null): void {
  if (!target?.type) return;
  if (target.type === 'friend-request') void useSocialStore.getState().load();
  const type = ({ voice: 'channel', call: 'dm' } as const)[target.type as 'voice' | 'call'] ?? target.type;
  openNavigationTarget({ ...target, type });
}

/**
 * Opens the conversation with a person; true when that worked.
 *
 * @param isOpen tells whether the menu that asked is still there
 */
export async function openDmWithUser(userId: string, isOpen = () => true): Promise<boolean> {
  const before = place();
  const leading = leadToConversation(userId, (id) => {
    // Whoever has gone elsewhere meanwhile stays there.
    if (isOpen() && place() === before) openNavigationTarget({ type: 'dm', conversationId: id });
  });
  const isHere = await staysDuring(leading);
  if (await leading) return true;
  const [title, body] = ['Could not open this direct message.', 'You must be friends or share a server.'];
  // An alert would get the rest of what somebody writes by then.
  if (isHere) alert(`${title} ${body}`);
  else showOnPage({ title, body });
  return false;
}

/** What the Home button of the rail does. */
export function goHome(): void {
  const { homeShown, homeSection } = get();
  const { pending, activeConvoId } = useSocialStore.getState();
  if (!homeShown && pending.some(({ direction }) => direction === 'incoming')) {
    openNavigationTarget({ type: 'friend-request' });
    return;
  }
  if (!activeConvoId && (homeSection === 'games' || homeSection === 'watch')) {
    set({ homeSection: 'hub', homeDetail: false });
  }
  set({ homeShown: true });
  closeDrawers();
}

/** Listens for requests from notifications, pushes and other features. */
export function startNavigation(): () => void {
  const stops = [
    onOpenTarget(openNavigationTarget),
    onPageEvent('velmora:push-nav', openPushedTarget),
    onPageEvent('velmora:open-dm', (conversationId) => {
      if (conversationId) openNavigationTarget({ type: 'dm', conversationId });
    }),
  ];
  hearPushTargets();
  const stopClicks = desktopBridge()?.notifications?.onActivate?.(
    (target) => target && openNavigationTarget(target),
  );
  return () => {
    for (const stop of stops) stop();
    // Not every shell gives a way to stop.
    if (typeof stopClicks === 'function') stopClicks();
  };
}
