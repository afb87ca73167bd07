/*
 * Fills the middle of the workspace with the header and, below it, the text view, the voice view
 * or the empty state. The selected channel is read once in `MainColumn` and passed down, and the
 * channel views also wait for a signed-in user. Alongside, `useMovedOn` remembers the channel
 * shown before, to tell a switch made by the person from one forced by a channel or server that
 * went away. The result reaches the page as the `data-moved-on` attribute of `main`.
 */
import { useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { ChannelView } from '@/chat/feature';
import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { isKnownWithout, useChannels } from '@/core/servers/serverLists';
import { useMembersById } from '@/core/servers/serverRights';
import { useServersStore } from '@/core/servers/serversStore';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { CurrentUser } from '@/core/wire/people';
import type { Channel } from '@/core/wire/servers';
import { CallElsewhereGate, VoiceView } from '@/voice/feature';
import { editProfile } from '../homeActions';
import { openDmWithUser } from '../navigation';
import { type Overlays, openOverlay } from '../overlaysStore';
import { useBotIds } from '../useBotIds';
import { useSelectedChannel } from '../useSelectedChannel';
import { afterLeavingVoice, requestLeaveVoice } from '../voicePlaces';
import { ChannelHeader } from './ChannelHeader';

/** Most people never see it. */
const WorkspaceEmptyState = lazyPanel(() =>
  import('./WorkspaceEmptyState').then((module) => module.WorkspaceEmptyState),
);

/**
 * Lives outside the component, so `VoiceView` gets the same function on each render.
 */
const openVoiceUserMenu = (target: Overlays['voiceUserMenu']) => openOverlay('voiceUserMenu', target);

/**
 * Asks about the channel's own server, which need not be the one that is current by now.
 */
const isGone = ({ id, serverId }: Channel) => isKnownWithout(serverId, id);

/** Away from a server that is still there, only the person leads. */
const isServerGone = ({ serverId }: Channel) =>
  !useServersStore.getState().servers.some(({ id }) => id === serverId);

/**
 * Whether the program has moved on to this channel by itself, as the one that was open is gone. The message field then
 * takes no focus.
 */
function useMovedOn(channel: Channel | undefined): boolean {
  // Remembers the last channel shown, whether it was found gone while nothing showed, and the
  // answer for the present one. It is state set during render, so React runs the component again
  // at once, before the children are drawn with an outdated answer.
  const [last, setLast] = useState({ channel, wasGone: false, movedOn: false });
  // While none shows, as it may be back before the next one does.
  const wasGone = !channel && !!last.channel && (last.wasGone || isGone(last.channel));
  // Compares ids, so a renamed channel that arrives as a new object is no move. Once `last` holds
  // the new id the condition is false, which ends the repeated render.
  if (channel && channel.id !== last.channel?.id) {
    // Within one server, a channel found gone now or earlier counts. Say A is deleted and nothing
    // is selected: `wasGone` turns true, and when B of the same server shows, `movedOn` is true.
    // Going from A to B while A still exists gives false. Across servers only the loss of the old
    // server counts, and the very first channel gives false as there is no last one.
    const movedOn =
      last.channel?.serverId === channel.serverId
        ? last.wasGone || isGone(last.channel)
        : !!last.channel && isServerGone(last.channel);
    // `wasGone` is false here because a channel is showing, so each channel starts afresh.
    setLast({ channel, wasGone, movedOn });
  } else if (wasGone !== last.wasGone) setLast({ ...last, wasGone });
  return last.movedOn;
}

/** The selected channel, or what to do without one. */
export function MainColumn() {
  const channel = useSelectedChannel();
  const movedOn = useMovedOn(channel);
  const user = useAuthStore((state) => state.user);
  const serverId = useServersStore((state) => state.currentId);
  const channels = useChannels();
  // `|| undefined` drops the attribute when false, so its mere presence can be tested. The `key`
  // on the text channel mounts it anew for each id and keeps local state from leaking into the
  // next conversation. The voice view has no key and takes a new channel as changed props.
  return (
    <main className="panel main" data-moved-on={movedOn || undefined}>
      <ChannelHeader channel={channel} />
      {serverId && <CallElsewhereGate serverId={serverId} channels={channels} />}
      {!channel && <WorkspaceEmptyState />}
      {channel?.type === 'Text' && user && <TextChannel key={channel.id} channel={channel} user={user} />}
      {channel?.type === 'Voice' && user && <VoiceChannel channel={channel} user={user} />}
    </main>
  );
}

interface ChannelPlaceProps {
  channel: Channel;
  user: CurrentUser;
}

function TextChannel({ channel, user }: ChannelPlaceProps) {
  const usersById = useMembersById();
  // The selector builds a new array each time it runs, which would look like a change on every
  // store update. `useShallow` compares the entries and keeps the former array if they match. The
  // person's own id is left out, and an id missing from `usersById` reads "Someone".
  const typingNames = useChatStore(
    useShallow((state) =>
      (state.typing[channel.id] ?? [])
        .filter((id) => id !== user.id)
        .map((id) => usersById.get(id)?.displayName ?? 'Someone'),
    ),
  );
  return (
    <ChannelView
      channel={channel}
      currentUser={user}
      typingNames={typingNames}
      usersById={usersById}
      onOpenSettings={editProfile}
      onMessageUser={openDmWithUser}
    />
  );
}

function VoiceChannel({ channel, user }: ChannelPlaceProps) {
  const usersById = useMembersById();
  const botIds = useBotIds();
  const { id, name } = channel;
  return (
    <VoiceView
      channel={channel}
      currentUser={user}
      usersById={usersById}
      botIds={botIds}
      onLeave={afterLeavingVoice}
      onRequestLeave={requestLeaveVoice}
      onInvite={() => openOverlay('voiceInvite', { id, name })}
      onMenu={openVoiceUserMenu}
    />
  );
}
