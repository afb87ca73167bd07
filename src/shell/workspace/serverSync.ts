import { useChatStore } from '@/core/chat/chatStore';
import { isJoined } from '@/core/chat/joinedChannels';
import { isKnownWithout, serverLayout, serverMembers } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { useEventsStore } from '@/servers/events/eventsStore';
import { follow } from './follow';
import { closeOverlay, useOverlaysStore } from './overlaysStore';
import { selectedChannelId, setChannelSearch, settleSelection, useWorkspaceStore } from './workspaceStore';

const currentId = () => useServersStore.getState().currentId;

const allLayouts = () =>
  new Map(useServersStore.getState().servers.map(({ id }) => [id, serverLayout.get(id).value]));

/** Whether there are unread messages in channels of which no server is known. */
function hasUnplacedNews(): boolean {
  const { unread, channelServer } = useChatStore.getState();
  return Object.entries(unread).some(([channelId, count]) => count > 0 && !channelServer[channelId]);
}

/** Keeps the current server up to date, also while none of its views is on screen. */
export function startServerSync(): () => void {
  useServersStore
    .getState()
    .load()
    .catch(() => undefined);

  let leaveServer = () => {};
  const stops = [
    follow([useServersStore], currentId, (serverId) => {
      leaveServer();
      leaveServer = serverId ? enterServer(serverId) : () => {};
    }),
    () => leaveServer(),
    follow(
      [useServersStore, serverLayout.useStore, useChatStore],
      () => [serverLayout.get(currentId()).value.channels, useChatStore.getState().ready] as const,
      ([channels, ready]) => {
        const serverId = currentId();
        const ids = channels.filter(({ type }) => type === 'Text').map(({ id }) => id);
        if (!serverId || ids.length === 0) return;
        // Never left again: their messages keep unread counts right while another server is open.
        if (ready) for (const id of ids) void useChatStore.getState().join(id);
      },
    ),
    follow([useServersStore, serverLayout.useStore], allLayouts, (layouts) => {
      const { registerChannels, channelServer, unread, leave, seedUnread } = useChatStore.getState();
      for (const [serverId, { channels }] of layouts)
        registerChannels(
          serverId,
          channels.filter(({ type }) => type === 'Text').map(({ id }) => id),
        );
      // The server sends no more of what is out of sight: should it come back, it is read anew.
      const gone = Object.entries(channelServer)
        .filter(([id, serverId]) => !layouts.has(serverId) || isKnownWithout(serverId, id))
        .map(([id]) => id);
      for (const id of gone) if (isJoined(id)) void leave(id);
      // Nobody could open them to read what is counted there.
      if (gone.some((id) => unread[id])) void seedUnread();
      // It would lead to an empty place, without the buttons that mute.
      const { serverMenu } = useOverlaysStore.getState();
      if (serverMenu && !layouts.has(serverMenu.serverId)) closeOverlay('serverMenu');
    }),
    // What waits in a server that nobody has opened yet is to show beside its name, too.
    follow(
      [useServersStore, useChatStore],
      () => [hasUnplacedNews(), useServersStore.getState().servers] as const,
      ([isWanted, servers]) => {
        if (isWanted) for (const { id } of servers) void serverLayout.fresh(id);
      },
    ),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

function enterServer(serverId: string): () => void {
  // They would go on with another server's, when somebody is removed from this one meanwhile.
  for (const name of ['events', 'serverSettings', 'voiceInvite', 'memberMenu'] as const) closeOverlay(name);
  if (useOverlaysStore.getState().prompt === 'create-channel') closeOverlay('prompt');
  if (useWorkspaceStore.getState().membersOpen) useWorkspaceStore.setState({ membersOpen: false });
  setChannelSearch('');
  void useEventsStore.getState().load(serverId);

  const channels = () => serverLayout.get(serverId).value.channels;
  // Known from an earlier visit, unless the way here led to a channel of its own.
  if (channels().length && !selectedChannelId()) settleSelection(channels());

  // Asked for anew at each visit, whatever is known.
  const settle = () => {
    if (serverId === currentId() && serverLayout.get(serverId).state === 'ready') settleSelection(channels());
  };
  void serverLayout.load(serverId).then(settle);
  void serverMembers.load(serverId);

  let shown = channels();
  const stops = [
    serverLayout.watch(serverId),
    serverMembers.watch(serverId),
    serverLayout.useStore.subscribe(() => {
      if (channels() === shown) return;
      shown = channels();
      settle();
    }),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
