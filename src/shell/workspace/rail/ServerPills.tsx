/*
 * Draws one button for each server in the list, in the store's order. Each Pill gathers its own
 * server's state from the servers, workspace, voice and unread stores, and hands it to ServerPill.
 * A click opens the server, and a right-click opens its menu at the pointer.
 */
import { enterConversation } from '@/chat/composer/enterConversation';
import { useServersStore } from '@/core/servers/serversStore';
import type { Server } from '@/core/wire/servers';
import { ServerPill } from '@/servers/ServerPill';
import { useVoiceStore } from '@/voice/voiceStore';
import { openOverlay } from '../overlaysStore';
import { useServerUnread } from '../unread';
import { closeDrawers, openServer, useWorkspaceStore } from '../workspaceStore';

export function ServerPills() {
  const servers = useServersStore((state) => state.servers);
  return servers.map((server) => <Pill key={server.id} server={server} />);
}

/** Follows the counts of its own server alone. */
function Pill({ server }: { server: Server }) {
  // Compared inside the selector, so a switch of servers changes this value only for the pill left
  // and the pill entered.
  const isOpen = useServersStore((state) => state.currentId === server.id);
  const homeShown = useWorkspaceStore((state) => state.homeShown);
  // A server id alone is not enough: without a channel nobody is connected.
  const connected = useVoiceStore((state) => !!state.channelId && state.serverId === server.id);
  const voicePresence = useVoiceStore((state) => state.presence);
  const unread = useServerUnread(server.id);
  return (
    <ServerPill
      srv={server}
      isActive={isOpen && !homeShown}
      connected={connected}
      unread={unread}
      voicePresence={voicePresence}
      onSelect={() => {
        openServer(server.id);
        enterConversation();
        closeDrawers();
      }}
      onContext={(event) => {
        // Keeps the browser's own menu from covering this one.
        event.preventDefault();
        openOverlay('serverMenu', { x: event.clientX, y: event.clientY, serverId: server.id });
      }}
    />
  );
}
