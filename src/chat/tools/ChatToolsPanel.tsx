/*
 * Shows a dialog with a row of icon tabs and, below it, the body of the chosen one. The panel
 * holds the chosen tab in state, and TabBody picks the list that belongs to it and hands each list
 * the same lookups and the same way to jump to a message. A jump opens the message in the chat and
 * closes the dialog. Threads and pins belong to a single channel and show a hint when none is
 * given; search works on the whole server.
 */
import { Bookmark, MessageSquareText, Pin, Search, X } from 'lucide-react';
import { useId, useMemo, useRef, useState } from 'react';
import { Dialog } from '@/core/ui/Dialog';
import { useHidesPage } from '@/core/ui/hooks/useCoversPage';
import { PHONE_LAYOUT } from '@/core/ui/hooks/useMediaQuery';
import { IconButton } from '@/core/ui/IconButton';
import { moveAmongTabs } from '@/core/ui/moveByArrows';
import { settleMoved } from '@/core/ui/settleMoved';
import type { ChatMessage } from '@/core/wire/messages';
import type { Channel, ServerMember } from '@/core/wire/servers';
import { openChatTarget } from '../messages/openChatTarget';
import { RemindersList } from '../reminders/RemindersList';
import styles from './ChatToolsPanel.module.css';
import { MessageSearchTab } from './MessageSearchTab';
import { PinnedMessagesList } from './PinnedMessagesList';
import { SavedMessagesList } from './SavedMessagesList';
import { ThreadsList } from './ThreadsList';
import tools from './tools.module.css';
import { useMembersPanelPlace } from './useMembersPanelPlace';

/**
 * The order here is the order of the buttons. "as const" keeps the keys as literal types, from
 * which ChatToolTab is made, so a new entry also needs a case in TabBody.
 */
export const CHAT_TOOL_TABS = [
  { key: 'threads', name: 'Threads', icon: <MessageSquareText /> },
  { key: 'pins', name: 'Pinned messages', icon: <Pin /> },
  { key: 'search', name: 'Search', icon: <Search /> },
  { key: 'saved', name: 'Saved and reminders', icon: <Bookmark /> },
] as const;

export type ChatToolTab = (typeof CHAT_TOOL_TABS)[number]['key'];

/**
 * The whole set is passed on to TabBody, which adds just the chosen tab to it.
 */
interface ChatToolsPanelProps {
  serverId: string;
  /** Only a text channel's. */
  channelId?: string;
  channels: Channel[];
  usersById: ReadonlyMap<string, ServerMember>;
  /** Reminders are listed with the saved messages. */
  initialTab?: ChatToolTab | 'reminders';
  onClose: () => void;
}

/** Threads, pins, search and saved messages of a server. */
export function ChatToolsPanel(props: ChatToolsPanelProps) {
  const { initialTab = 'search', onClose } = props;
  useHidesPage(PHONE_LAYOUT);
  // The initial tab is read at the first render only; a later change of the prop does not switch
  // an open panel. "reminders" is no tab of its own and leads to the saved one.
  const [tab, setTab] = useState<ChatToolTab>(initialTab === 'reminders' ? 'saved' : initialTab);
  const place = useMembersPanelPlace();
  // All tabs name the same panel in aria-controls, because a single element stays in place and
  // changes its content.
  const id = useId();
  // This ref is attached to the selected tab's button, so the dialog can put the focus on it when
  // it opens on anything but the search.
  const chosenTab = useRef<HTMLButtonElement>(null);

  return (
    <Dialog
      title="Chat tools"
      mark="pins-overlay"
      className={styles.layer}
      bare
      hideHeader
      // The search takes the focus to its field by itself.
      initialFocus={tab === 'search' ? undefined : chosenTab}
      onClose={onClose}
    >
      <section className={styles.panel} style={place} data-beside="aside button, [data-tablet-bar] button">
        <header className={styles.head}>
          <span className="two grow">
            <b>Chat tools</b>
            <small>Threads, pins, search, saved and reminders</small>
          </span>
          <IconButton label="Close" icon={<X />} onClick={onClose} />
        </header>
        <div className="seg fill" role="tablist" aria-label="Chat tools" onKeyDown={moveAmongTabs}>
          {CHAT_TOOL_TABS.map(({ key, name, icon }) => (
            <button
              key={key}
              ref={key === tab ? chosenTab : undefined}
              type="button"
              role="tab"
              className={key === tab ? 'on' : undefined}
              aria-selected={key === tab}
              aria-controls={id}
              aria-label={name}
              title={name}
              tabIndex={key === tab ? 0 : -1}
              onClick={() => setTab(key)}
            >
              {icon}
            </button>
          ))}
        </div>
        <div
          // Whoever presses "Unpin" again on a slow line, or "Remove" as others delete a message, means no other one.
          ref={tab === 'pins' || tab === 'saved' ? settleMoved : undefined}
          className={styles.body}
          role="tabpanel"
          id={id}
          aria-label={nameOf(tab)}
        >
          <TabBody {...props} tab={tab} />
        </div>
      </section>
    </Dialog>
  );
}

/**
 * The tab panel takes its label from here, so that it is announced by the same name as its button.
 */
const nameOf = (tab: ChatToolTab) => CHAT_TOOL_TABS.find(({ key }) => key === tab)?.name;

/**
 * Chooses the content for a tab. Changing the tab takes the old list out of the tree, so whatever
 * that list keeps in its own state is gone when one comes back.
 */
function TabBody({ tab, ...props }: ChatToolsPanelProps & { tab: ChatToolTab }) {
  const { serverId, channelId, channels, usersById, onClose } = props;
  // Lists get a message with a channel's id and need its name. The map is built anew only when the
  // channels change, not at each render.
  const channelNames = useMemo(() => new Map(channels.map(({ id, name }) => [id, name])), [channels]);
  // What the lists have in common, spread into each of them below.
  const list = {
    usersById,
    channelNames,
    onJump(message: ChatMessage) {
      // The target is opened before the panel closes itself, and the message brings its own
      // channel, so a jump also works from results of other channels.
      openChatTarget(message, serverId);
      onClose();
    },
  };
  // Each key of ChatToolTab has a case that returns, so nothing is needed after the switch.
  switch (tab) {
    case 'threads':
      // Beside a table there is no chat in which one could open.
      if (!channelId || channels.find(({ id }) => id === channelId)?.isTable)
        return <p className={tools.text}>Open a channel to see its threads.</p>;
      // The list of threads also gets onClose, so it can close the panel without going through
      // onJump.
      return <ThreadsList {...list} channelId={channelId} onClose={onClose} />;
    case 'pins':
      // Unlike threads, pins ask for no more than a channel's id.
      if (!channelId) return <p className={tools.text}>Open a channel to see its pins.</p>;
      return <PinnedMessagesList {...list} channelId={channelId} />;
    case 'search':
      // The search gets the channels themselves besides their names, since its filter offers just
      // those of type "Text".
      return <MessageSearchTab {...list} serverId={serverId} channels={channels} />;
    // Two lists share this tab, which is why a panel asked for "reminders" opens here.
    case 'saved':
      return (
        <>
          <h3>Saved</h3>
          <SavedMessagesList {...list} />
          <h3>Reminders</h3>
          <RemindersList {...list} />
        </>
      );
  }
}
