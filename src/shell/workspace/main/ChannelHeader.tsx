/*
 * Draws the bar above the open channel and picks its title and tools from `channel.type`. The
 * channel comes in as a prop, while counts, events, table data and open overlays are read from
 * stores by the small part that shows them, so a change redraws that part alone. Each title
 * gathers its facts, has them turned into one line of text where needed, and hands that line to
 * `Topic`. The buttons keep no state of their own: they write to a store or open an overlay, and
 * their look follows from what the store then holds.
 */
import {
  Bookmark,
  Hash,
  List,
  Menu,
  MessageSquareText,
  Pin,
  Search,
  UserPlus,
  Users,
  Volume2,
} from 'lucide-react';
import { useTableMetaStore } from '@/chat/tableMetaStore';
import { useAuthStore } from '@/core/auth/authStore';
import { useMembersById } from '@/core/servers/serverRights';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { Badge } from '@/core/ui/Badge';
import { IconButton } from '@/core/ui/IconButton';
import type { Channel } from '@/core/wire/servers';
import { requestsText, useIncomingRequests } from '@/social/incomingRequests';
import { ChannelHeaderSignal, EnterRoomButton } from '@/voice/feature';
import { useVoiceStore } from '@/voice/voiceStore';
import { useServerEvents } from '../events';
import { openOverlay, useOverlaysStore } from '../overlaysStore';
import { useBotIds } from '../useBotIds';
import { useMembersInDrawer, useMembersShown } from '../useMembersShown';
import { requestLeaveVoice } from '../voicePlaces';
import { useWorkspaceStore } from '../workspaceStore';
import { tableLine, voiceLine } from './topicLine';

/**
 * `tab` does three jobs in `ChatTools`: React key, value handed to `openOverlay`, and value
 * compared with the open tool. `as const` keeps the tabs as literal types instead of widening them
 * to `string`.
 */
const TOOLS = [
  { tab: 'threads', label: 'Threads', icon: <MessageSquareText /> },
  { tab: 'pins', label: 'Pinned messages', icon: <Pin /> },
  { tab: 'search', label: 'Search messages', icon: <Search /> },
  { tab: 'saved', label: 'Saved messages and reminders', icon: <Bookmark /> },
] as const;

/**
 * The channels button stays even without a channel, so there is a way to reach one. The text title
 * needs exactly `Text`, whereas the chat tools go to whatever is not `Voice`.
 */
export function ChannelHeader({ channel }: { channel: Channel | undefined }) {
  return (
    <header className="bar">
      <OpenChannelsButton />
      {!channel && <h1>Select a channel</h1>}
      {channel?.type === 'Voice' && <VoiceTitle channel={channel} />}
      {channel?.type === 'Text' && <TextTitle channel={channel} />}
      {channel && (
        <div className="tools">
          {channel.type === 'Voice' ? <VoiceTools channel={channel} /> : <ChatTools />}
          <MembersToggle />
        </div>
      )}
    </header>
  );
}

/**
 * The number of requests goes into the label as well as the badge. A press sets `navOpen` to true
 * and does not toggle it, so closing is left to others.
 */
function OpenChannelsButton() {
  const requests = useIncomingRequests();
  const open = useWorkspaceStore((state) => state.navOpen);
  return (
    <IconButton
      className="phone"
      label={`Open channels${requestsText(requests)}`}
      icon={<Menu />}
      aria-expanded={open}
      onClick={() => useWorkspaceStore.setState({ navOpen: true })}
    >
      <Badge count={requests} />
    </IconButton>
  );
}

/**
 * Without text the span is still drawn and keeps `grow`, so the bar has the same children either
 * way. An empty string becomes `undefined` for `title`, which leaves the attribute out.
 */
function Topic({ text }: { text: string | null }) {
  return (
    <span className={text ? 'topic grow cut' : 'grow desk'} title={text || undefined}>
      {text}
    </span>
  );
}

function VoiceTitle({ channel }: { channel: Channel }) {
  const botIds = useBotIds();
  // Bots are not counted: three ids of which one is a bot give 2, and a channel with no presence
  // entry gives 0. As the selector returns a number, presence changes that leave the count alone
  // cause no redraw.
  const here = useVoiceStore(
    ({ presence }) => presence[channel.id]?.filter((id) => !botIds.has(id)).length ?? 0,
  );
  // Takes the first active event of this channel. With none, `event?.name` is undefined and
  // `voiceLine` leaves that part out.
  const event = useServerEvents().find(
    ({ status, channelId }) => status === 'Active' && channelId === channel.id,
  );
  return (
    <>
      <Volume2 aria-hidden />
      <h1 className="cut" title={channel.name}>
        {channel.name}
      </h1>
      <Topic text={voiceLine(here, event?.name, channel.topic)} />
    </>
  );
}

function TextTitle({ channel }: { channel: Channel }) {
  // Having an entry here is what makes a text channel a table: it decides both the icon and
  // whether the topic is preceded by kind and count.
  const table = useTableMetaStore((state) => state[channel.id]);
  return (
    <>
      {table ? <List aria-hidden /> : <Hash aria-hidden />}
      <h1 className="cut" title={channel.name}>
        {channel.name}
      </h1>
      <Topic text={table ? tableLine(table, channel.topic) : channel.topic} />
    </>
  );
}

function VoiceTools({ channel }: { channel: Channel }) {
  const userId = useAuthStore((state) => state.user?.id);
  const usersById = useMembersById();
  // Stands below the hooks because React needs the same hooks to run on each render. Without a
  // user id the invite button and the signal go too, not just the room button that needs the id.
  if (!userId) return null;
  return (
    <>
      <EnterRoomButton
        buttonClass="btn sm"
        label="Enter 3D room"
        channelId={channel.id}
        channelName={channel.name}
        roomTheme={channel.roomTheme}
        userId={userId}
        usersById={usersById}
        onRequestLeave={requestLeaveVoice}
      />
      <IconButton
        label="Invite to this voice channel"
        icon={<UserPlus />}
        onClick={() => openOverlay('voiceInvite', { id: channel.id, name: channel.name })}
      />
      <ChannelHeaderSignal channelId={channel.id} />
    </>
  );
}

function ChatTools() {
  // Holds the tab of the open tool, so at most one of the buttons is marked `on`.
  const open = useOverlaysStore((state) => state.chatTools);
  return TOOLS.map(({ tab, label, icon }) => (
    <IconButton
      key={tab}
      label={label}
      icon={icon}
      className={open === tab ? 'on' : undefined}
      onClick={() => openOverlay('chatTools', tab)}
    />
  ));
}

function MembersToggle() {
  const inDrawer = useMembersInDrawer();
  const shown = useMembersShown();
  return (
    <IconButton
      label={shown ? 'Hide members' : 'Show members'}
      icon={<Users />}
      className={shown ? 'on' : undefined}
      onClick={() => {
        // `shown` is what is on screen now, so both branches write its opposite. As a drawer the
        // panel follows `membersOpen` in the workspace store, and the lasting `showMembers`
        // setting stays as it was.
        if (inDrawer) useWorkspaceStore.setState({ membersOpen: !shown });
        else useSettingsStore.getState().update({ showMembers: !shown });
      }}
    />
  );
}
