/*
 * Shows the chat tools, the settings and the events of the server whose id it is given, each while
 * its entry in the overlays store is set. The entry says where a window opens, such as a tab, a
 * person or an event, and the server stores supply the rest. Closing a window clears its entry,
 * which unmounts it.
 */
import { ChatToolsPanel } from '@/chat/feature';
import { useAuthStore } from '@/core/auth/authStore';
import { useChannels } from '@/core/servers/serverLists';
import { useMembersById, useServerRights } from '@/core/servers/serverRights';
import { useServersStore } from '@/core/servers/serversStore';
import { EventsModal, ServerSettings } from '@/servers/feature';
import { closeOverlay, type Overlays, useOverlaysStore } from './overlaysStore';
import { offerInviteCode, removeMember } from './serverActions';
import { useBotIds } from './useBotIds';
import { useSelectedChannel } from './useSelectedChannel';
import { pickChannel } from './voicePlaces';

/** The windows that belong to the current server. */
export function ServerWindows({ serverId }: { serverId: string }) {
  const settings = useOverlaysStore((state) => state.serverSettings);
  const events = useOverlaysStore((state) => state.events);
  const tools = useOverlaysStore((state) => state.chatTools);
  return (
    <>
      {tools && <ChatTools serverId={serverId} tab={tools} />}
      {settings && <Settings serverId={serverId} {...settings} />}
      {events && <Events serverId={serverId} {...events} />}
    </>
  );
}

/**
 * Like the two windows below, a component of its own, so that its hooks subscribe only while it is
 * open.
 */
function ChatTools({ serverId, tab }: { serverId: string; tab: Overlays['chatTools'] }) {
  // Only a text channel is passed on; with a voice channel selected, or none, the panel gets no
  // channel id.
  const channel = useSelectedChannel();
  const channels = useChannels();
  const usersById = useMembersById();
  return (
    <ChatToolsPanel
      // Its tab can be chosen anew in the header while it is open.
      key={tab}
      serverId={serverId}
      channelId={channel?.type === 'Text' ? channel.id : undefined}
      channels={channels}
      usersById={usersById}
      initialTab={tab}
      onClose={() => closeOverlay('chatTools')}
    />
  );
}

function Settings({ serverId, tab, personId }: { serverId: string } & Overlays['serverSettings']) {
  // Looked up by id at each change of the list, so a renamed server reaches the open window.
  const server = useServersStore(({ servers }) => servers.find(({ id }) => id === serverId));
  const botIds = useBotIds();
  // A server that has left the list shows nothing, though the overlay's entry stays set.
  if (!server) return null;
  return (
    <ServerSettings
      server={server}
      botIds={botIds}
      initialTab={tab}
      personId={personId}
      onRemoveMember={(memberId) => removeMember(serverId, memberId)}
      onInvite={() => void offerInviteCode(serverId)}
      onClose={() => closeOverlay('serverSettings')}
    />
  );
}

function Events({ serverId, eventId }: { serverId: string } & Overlays['events']) {
  const userId = useAuthStore((state) => state.user?.id ?? '');
  // Narrowed below to voice channels, each with just its id and name: from a text channel
  // 'general' and a voice channel 'Games', the window gets 'Games' alone.
  const channels = useChannels();
  const { canCreateEvents, canManageEvents } = useServerRights();
  return (
    <EventsModal
      // Another one's details may be asked for while it is open.
      key={eventId}
      eventId={eventId}
      serverId={serverId}
      voiceChannels={channels.filter(({ type }) => type === 'Voice').map(({ id, name }) => ({ id, name }))}
      currentUserId={userId}
      canCreate={canCreateEvents}
      canManageEvents={canManageEvents}
      onGoToChannel={pickChannel}
      onClose={() => closeOverlay('events')}
    />
  );
}
