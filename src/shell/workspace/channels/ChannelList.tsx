/*
 * Shows the current server's channels in groups, with search, folding and one menu shared by the
 * rows. groupChannels filters and sorts the loaded layout, and each channel becomes a TextEntry or
 * a VoiceEntry. Both take their common state and actions from useEntry and end in a ChannelButton.
 * A request for the menu travels up through onMenu into the list's state, which opens the
 * ChannelMenu.
 */
import { Hash, List, Volume2 } from 'lucide-react';
import { useMemo, useState } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { serverLayout, useServerData } from '@/core/servers/serverLists';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { Bones } from '@/core/ui/Bones';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { settleMoved } from '@/core/ui/settleMoved';
import type { Channel } from '@/core/wire/servers';
import { useVoiceStore } from '@/voice/voiceStore';
import { openOverlay } from '../overlaysStore';
import { useBotIds } from '../useBotIds';
import { pickChannel } from '../voicePlaces';
import { toggleGroup, useSelectedChannelId, useWorkspaceStore } from '../workspaceStore';
import { ChannelButton } from './ChannelButton';
import { ChannelGroup } from './ChannelGroup';
import styles from './ChannelList.module.css';
import { ChannelMenu, type ChannelMenuTarget } from './ChannelMenu';
import { groupChannels } from './channelGroups';
import { VoiceChannelPeople } from './VoiceChannelPeople';

type OpenMenu = (target: ChannelMenuTarget) => void;

/** The channels of the current server. */
export function ChannelList() {
  const { state, value, reload } = useServerData(serverLayout);
  const { channels, categories } = value;
  const search = useWorkspaceStore((state) => state.channelSearch);
  // A search overrides these: groups are drawn open while it lasts, so that no match hides in a
  // folded one, and the kept state applies again once the search is cleared.
  const collapsed = useWorkspaceStore((state) => state.collapsedGroups);
  // Filters and sorts all channels, so it is redone only when the layout or the search changes and
  // not when, say, the menu opens.
  const groups = useMemo(() => groupChannels(channels, categories, search), [channels, categories, search]);
  // Undefined while no menu is open. It is kept here and not in the entries, so asking for a
  // second menu replaces the first.
  const [menu, setMenu] = useState<ChannelMenuTarget>();
  // Trimmed as in groupChannels, so a search of nothing but spaces counts as none in both places.
  const isSearching = search.trim() !== '';
  // True without groups as well as with groups that hold no channel. A server with two empty
  // categories therefore shows the note and, below it, both labels.
  const isEmpty = groups.every((group) => group.channels.length === 0);

  return (
    <nav ref={settleMoved} className={cx('scroll', styles.list)} aria-label="Channels">
      {state === 'failed' && <LoadFailure reload={reload} />}
      {state === 'loading' && isEmpty && <Bones faces={false} rows={4} label="Loading channels" />}
      {state === 'ready' && isEmpty && (
        <p className={styles.nothing}>{isSearching ? 'No matching channels.' : 'No channels yet.'}</p>
      )}
      {groups.map((group) => (
        <ChannelGroup
          key={group.key}
          label={group.label}
          count={group.channels.length}
          showLabel
          collapsible
          collapsed={!isSearching && !!collapsed[group.key]}
          onToggle={() => toggleGroup(group.key)}
        >
          {group.channels.map((channel) => {
            // Whatever is not a voice channel is drawn as a text entry.
            const Entry = channel.type === 'Voice' ? VoiceEntry : TextEntry;
            return <Entry key={channel.id} channel={channel} onMenu={setMenu} />;
          })}
        </ChannelGroup>
      ))}
      {menu && <ChannelMenu target={menu} onClose={() => setMenu(undefined)} />}
    </nav>
  );
}

/**
 * The retry runs through useAction, whose busy state is handed to the note.
 */
function LoadFailure({ reload }: { reload: () => Promise<void> }) {
  const { busy, run } = useAction();
  return (
    <ErrorNote busy={busy} onRetry={() => run(reload, '')}>
      Couldn’t load channels.
    </ErrorNote>
  );
}

interface EntryProps {
  channel: Channel;
  onMenu: OpenMenu;
}

/** What both kinds of entry show and do. */
function useEntry({ channel, onMenu }: EntryProps) {
  const { id: channelId, name } = channel;
  const active = useSelectedChannelId() === channelId;
  // Selects this channel's number alone, so a message in another channel does not render this
  // entry again. A channel without a number counts as read.
  const unread = useChatStore((state) => state.unread[channelId] ?? 0);
  const muted = useSettingsStore((state) => state.mutedChannels.includes(channelId));
  return {
    unread,
    muted,
    shared: {
      name,
      active,
      onClick: () => pickChannel(channelId),
      onContextMenu: (x: number, y: number) => onMenu({ x, y, channelId, name, unread, muted }),
    },
  };
}

function TextEntry(props: EntryProps) {
  const { unread, muted, shared } = useEntry(props);
  return (
    <ChannelButton
      {...shared}
      glyph={props.channel.isTable ? <List aria-hidden /> : <Hash aria-hidden />}
      unread={unread}
      muted={muted}
      onToggleMute={() => useSettingsStore.getState().toggleMuteChannel(props.channel.id)}
    />
  );
}

function VoiceEntry(props: EntryProps) {
  const { id, name } = props.channel;
  // Only the shared part is used: a voice entry gets no badge and no mute button, although its
  // menu still receives both values.
  const { shared } = useEntry(props);
  // Undefined if the store has nothing for this channel; live is then undefined too, and
  // ChannelButton takes it as 0 and shows no count.
  const userIds = useVoiceStore((state) => state.presence[id]);
  // Bots are left out of the count but not of the list: with three ids, one of them a bot, the
  // button shows 2 and VoiceChannelPeople gets all three.
  const botIds = useBotIds();
  return (
    <>
      <ChannelButton
        {...shared}
        glyph={<Volume2 aria-hidden />}
        live={userIds?.filter((userId) => !botIds.has(userId)).length}
        onInvite={() => openOverlay('voiceInvite', { id, name })}
      />
      {userIds && userIds.length > 0 && <VoiceChannelPeople channelId={id} userIds={userIds} />}
    </>
  );
}
