import { Activity, type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { useShallow } from 'zustand/shallow';
import { enterConversation } from '@/chat/composer/enterConversation';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { leadToConversation } from '@/core/social/leadToConversation';
import { useSocialStore } from '@/core/social/socialStore';
import { cx } from '@/core/ui/cx';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import type { Conversation } from '@/core/wire/social';
import { CallElsewhereGate } from '@/voice/feature';
import { CallButtons } from './conversation/CallButtons';
import { CallDockHost } from './conversation/CallDockHost';
import { DmIdentity } from './conversation/DmIdentity';
import { DmPlace } from './conversation/DmPlace';
import styles from './Home.module.css';
import { DiscoverSection } from './home/DiscoverSection';
import type { FriendsTab } from './home/FriendsPage';
import { HomeBar } from './home/HomeBar';
import { HomeSidebar } from './home/HomeSidebar';
import { HomeHub } from './home/hub/HomeHub';

const FriendsActivityPanel = lazyPanel(() =>
  import('./home/FriendsActivityPanel').then((module) => module.FriendsActivityPanel),
);
const FriendsPage = lazyPanel(() => import('./home/FriendsPage').then((module) => module.FriendsPage));

export type HomeSection = 'hub' | 'friends' | 'bots' | 'games' | 'watch';

const TITLES: Record<HomeSection, string> = {
  hub: 'Home',
  friends: 'Friends & Direct Messages',
  bots: 'Apps & bots',
  games: 'Games',
  watch: 'Watch',
};

const TOPICS: Partial<Record<HomeSection, string>> = {
  bots: 'Helpers you can add to servers you manage',
  games: 'Find something to play together',
  watch: 'Discover, track progress and share collections',
};

/** The last request to show the pending ones that was followed: Home comes and goes, and would follow it again. */
let lastRequest = 0;

export interface HomeProps {
  currentUser: CurrentUser;
  /** Everyone the workspace knows. */
  usersById: ReadonlyMap<string, PersonSummary>;
  userPanel?: ReactNode;
  onOpenVoice: (channelId: string) => void;
  onOpenWhatsNew: () => void;
  onOpenNav: () => void;
  /** Raised to ask for the pending friend requests. */
  requestNavigation?: number;
  /** The place within Home, which others can set too. */
  navigation: {
    section: HomeSection;
    setSection: (section: HomeSection) => void;
    /** On phones the main column stands in place of the list. */
    mobileDetail: boolean;
    setMobileDetail: (shown: boolean) => void;
  };
  hub: {
    onOpenSettings: (page?: string) => void;
    onCreateServer: () => void;
    onJoinServer: () => void;
    onInvite: (serverId: string) => void;
    onOpenServer: (serverId: string) => void;
    onOpenVoice: (channelId: string) => void;
  };
}

/** Which conversation is open, and with whom: every message changes the rest of it, which the list alone shows. */
function useOpenConversation(): Pick<Conversation, 'id' | 'user'> | undefined {
  return useSocialStore(
    useShallow(({ conversations, activeConvoId }) => {
      const open = conversations.find(({ id }) => id === activeConvoId);
      return open && { id: open.id, user: open.user };
    }),
  );
}

/** The place outside all servers: friends, conversations and what is going on. */
export function Home(props: HomeProps) {
  const { currentUser, requestNavigation = 0, navigation } = props;
  const { section, setSection, mobileDetail, setMobileDetail } = navigation;
  const conversation = useOpenConversation();
  const [friendsTab, setFriendsTab] = useState<FriendsTab>(() => (hasIncoming() ? 'pending' : 'all'));
  const showActivity = useSettingsStore((state) => state.showActivity);
  const isPhone = useMediaQuery();
  // Kept until the friends' page has come, which may have to be loaded first.
  const [isAddingFriend, setAddingFriend] = useState(false);
  const startedAdding = useCallback(() => setAddingFriend(false), []);
  // A phone's "Back" leaves the section as it is.
  const page = isPhone && !mobileDetail ? null : section;
  const shownPage = useRef(page);
  shownPage.current = page;
  const isOpen = useIsOpen();

  useEffect(() => {
    // Names and pictures of friends may have changed meanwhile.
    void useSocialStore.getState().load();
    DmPlace.preload();
  }, []);
  useEffect(() => {
    if (requestNavigation <= lastRequest) return;
    lastRequest = requestNavigation;
    setFriendsTab('pending');
  }, [requestNavigation]);

  function openSection(next: HomeSection) {
    if (next === 'friends' && hasIncoming()) setFriendsTab('pending');
    setSection(next);
    void useSocialStore.getState().selectConvo(null);
    setMobileDetail(true);
  }
  function openConversation(conversationId: string) {
    // Before it shows, else one that was open behind a phone's list would count as read.
    void useSocialStore.getState().selectConvo(conversationId);
    setMobileDetail(true);
    enterConversation();
  }
  async function message(userId: string) {
    const { activeConvoId } = useSocialStore.getState();
    const id = await leadToConversation(userId, (conversationId) => {
      // Whoever has opened another one meanwhile, or another page, stays there.
      const isHere = useSocialStore.getState().activeConvoId === activeConvoId;
      if (isHere && isOpen() && shownPage.current === page) openConversation(conversationId);
    });
    if (!id) showOnPage({ title: 'Could not open the conversation.', body: 'Please try again.' });
    return id;
  }
  function addFriend() {
    openSection('friends');
    setFriendsTab('all');
    setAddingFriend(true);
  }

  const back = () => setMobileDetail(false);
  return (
    <div className={cx(styles.home, mobileDetail && 'mobile-detail')}>
      <HomeSidebar
        section={conversation ? null : section}
        onSection={openSection}
        onConversation={openConversation}
        onFindFriend={addFriend}
        onOpenNav={props.onOpenNav}
        onOpenServer={props.hub.onOpenServer}
        onJoinServer={props.hub.onJoinServer}
        userPanel={props.userPanel}
        shownId={isPhone && !mobileDetail ? undefined : conversation?.id}
      />
      {/* Whoever writes there or in one of its windows goes on when a phone or tablet is turned upright. */}
      <main className="panel main" onFocus={() => isPhone || setMobileDetail(true)}>
        {conversation ? (
          <DmPlace
            conversationId={conversation.id}
            other={conversation.user}
            currentUser={currentUser}
            onOpenSettings={() => props.hub.onOpenSettings('profile')}
            head={(tools) => (
              <HomeBar title={isPhone ? conversation.user.displayName : TITLES.friends} onBack={back}>
                <DmIdentity person={conversation.user} />
                <div className="tools">
                  <CallButtons conversationId={conversation.id} person={conversation.user} />
                  {tools}
                </div>
              </HomeBar>
            )}
          >
            <CallElsewhereGate conversationId={conversation.id} />
            <CallDockHost conversationId={conversation.id} />
          </DmPlace>
        ) : (
          <>
            <HomeBar
              title={isPhone && section === 'friends' ? 'Friends' : TITLES[section]}
              topic={TOPICS[section]}
              onBack={back}
            />
            {section === 'hub' ? (
              <HomeHub
                currentUser={currentUser}
                usersById={props.usersById}
                actions={props.hub}
                onConversation={openConversation}
                onMessage={message}
                onAddFriend={addFriend}
                onBots={() => openSection('bots')}
                onWhatsNew={props.onOpenWhatsNew}
              />
            ) : section === 'friends' ? (
              // Merely hidden behind a phone's list, it would still begin the call that its reader has left.
              (!isPhone || mobileDetail) && (
                <FriendsPage
                  tab={friendsTab}
                  onTab={setFriendsTab}
                  isAdding={isAddingFriend}
                  onAdding={startedAdding}
                  onMessage={message}
                />
              )
            ) : (
              // It stays as it was behind a phone's list, but opens nothing over that, and what fails is said there.
              <Activity mode={page ? 'visible' : 'hidden'}>
                <DiscoverSection section={section} />
              </Activity>
            )}
          </>
        )}
      </main>
      {showActivity && !isPhone && <FriendsActivityPanel userId={currentUser.id} />}
    </div>
  );
}

const hasIncoming = () => useSocialStore.getState().pending.some(({ direction }) => direction === 'incoming');
