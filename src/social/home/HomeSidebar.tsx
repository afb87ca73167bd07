/*
 * Draws the side panel of Home from the social, settings, call and servers stores, and hands every
 * navigation back to its parent through callbacks. The typed search text is the one piece of state
 * kept here; the visible rows are worked out from it on each render. Phones get a different
 * arrangement: a navigation button in the header, the section dock below the list instead of above
 * it, no activity toggle, and a suggested next step when there are no conversations at all.
 */
import { Activity, UserPlus } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useServersStore } from '@/core/servers/serversStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { IconButton } from '@/core/ui/IconButton';
import { SearchField } from '@/core/ui/SearchField';
import { settleMoved } from '@/core/ui/settleMoved';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { CallElsewhereGate } from '@/voice/feature';
import { ActivityDockGate } from '../ActivityDockGate';
import type { HomeSection } from '../Home';
import { ConversationRow } from './ConversationRow';
import { NavButton } from './HomeBar';
import styles from './HomeSidebar.module.css';
import { SectionDock } from './SectionDock';

interface HomeSidebarProps {
  /**
   * Null leaves no section marked in the dock.
   */
  section: HomeSection | null;
  onSection: (section: HomeSection) => void;
  onConversation: (conversationId: string) => void;
  onFindFriend: () => void;
  onOpenNav: () => void;
  onOpenServer: (serverId: string) => void;
  onJoinServer: () => void;
  userPanel: ReactNode;
  /** The open conversation, if it is in view. */
  shownId?: string;
}

/**
 * The query must already be in lower case, since only the names are lowered here. An empty query
 * matches everybody, because every string includes the empty one, so an unused search field leaves
 * the list whole.
 */
function isCalled({ displayName, userName }: PersonSummary, query: string): boolean {
  return [displayName, userName].some((name) => name.toLocaleLowerCase().includes(query));
}

/** The conversations, and the way to every part of Home. */
export function HomeSidebar(props: HomeSidebarProps) {
  const conversations = useSocialStore((state) => state.conversations);
  // Holds back the message for an empty list until the conversations are in; otherwise it would
  // claim there are none while they are still loading.
  const loaded = useSocialStore((state) => state.loaded);
  const [search, setSearch] = useState('');
  const isPhone = useMediaQuery();
  const showActivity = useSettingsStore((state) => state.showActivity);
  // Undefined when there is no call elsewhere. The gate for that call is left out when its
  // conversation is the one in view, and stays when another one, or none, is open.
  const calledId = useCallStore((state) => state.elsewhere?.conversationId);
  const { shownId } = props;
  // Spaces around the text are dropped, so " An " finds "Joanna" and a search of nothing but
  // spaces shows everybody.
  const query = search.trim().toLocaleLowerCase();
  const found = conversations.filter(({ user }) => isCalled(user, query));
  // Made once and placed at one of two spots below, depending on the screen, so both layouts share
  // the same props.
  const dock = <SectionDock current={props.section} onOpen={props.onSection} />;
  return (
    <aside data-closable className={cx('panel list-panel', styles.side)} aria-label="Home">
      <header className={styles.head}>
        {isPhone && <NavButton onOpen={props.onOpenNav} />}
        <span>
          <small>Your little corner</small>
          <h1>Home</h1>
        </span>
      </header>
      <div className={styles.search}>
        <SearchField label="Find a conversation" value={search} clearable onChange={setSearch} />
      </div>
      {!isPhone && dock}
      <div className="list-head">
        <h2 className={styles.title}>
          Direct messages <span className="dim num">/ {conversations.length}</span>
        </h2>
        {!isPhone && (
          <IconButton
            size="s"
            label={showActivity ? 'Hide activity' : 'Show activity'}
            icon={<Activity />}
            className={cx(showActivity && 'on')}
            onClick={() => useSettingsStore.getState().update({ showActivity: !showActivity })}
          />
        )}
        <IconButton size="s" label="Find or add a friend" icon={<UserPlus />} onClick={props.onFindFriend} />
      </div>
      {(!shownId || calledId !== shownId) && <CallElsewhereGate home onOpenCall={props.onConversation} />}
      <ul ref={settleMoved} className="scroll" aria-label="Direct messages">
        {found.map((conversation) => (
          <ConversationRow key={conversation.id} conversation={conversation} onOpen={props.onConversation} />
        ))}
        {loaded && found.length === 0 && (
          <li className={styles.none}>
            {conversations.length === 0 ? 'No conversations yet.' : 'No matching conversations.'}
            {isPhone && conversations.length === 0 && <NextStep {...props} />}
          </li>
        )}
      </ul>
      {isPhone && dock}
      <ActivityDockGate />
      {props.userPanel}
    </aside>
  );
}

/** Phones keep the servers behind a button, where nobody who was just invited looks for them. */
function NextStep({ onOpenServer, onJoinServer }: Pick<HomeSidebarProps, 'onOpenServer' | 'onJoinServer'>) {
  const loaded = useServersStore((state) => state.loaded);
  // No server is found when the current id is unset or no longer in the list; the button then
  // offers to join one.
  const server = useServersStore(({ servers, currentId }) => servers.find(({ id }) => id === currentId));
  // Before the servers are loaded, somebody who has one would briefly be told to join one.
  if (!loaded) return null;
  return server ? (
    <Button variant="primary" onClick={() => onOpenServer(server.id)}>
      Open {server.name}
    </Button>
  ) : (
    <Button variant="primary" onClick={onJoinServer}>
      Join a server
    </Button>
  );
}
