/*
 * Lays out the signed-in screen: the rail, then either Home or the columns of the current server,
 * with overlays, shortcuts and the release notes beside them. One flag in the workspace store
 * chooses between the two places, and the server itself comes from the servers store. Everything
 * but the room's host sits inside the frame, which is also the tablet of a room and turns its
 * buttons into changes of the workspace store.
 */
import { type ReactNode, useEffect } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { useMembersById } from '@/core/servers/serverRights';
import { useServersStore } from '@/core/servers/serversStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { cx } from '@/core/ui/cx';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { useDenVisitStore } from '@/den/denVisitStore';
import { RoomTablet, ServerRoomHost } from '@/visit/feature';
import { VoiceKeybinds } from '@/voice/feature';
import { WhatsNew } from '../panels';
import { QuickSwitcher } from '../quickSwitcher/QuickSwitcher';
import { useWhatsNew } from '../whatsNew/useWhatsNew';
import { DrawerBackdrop } from './DrawerBackdrop';
import { HomePlace } from './HomePlace';
import { openSettings } from './homeActions';
import { MainColumn } from './main/MainColumn';
import { MembersPanel } from './members/lazyMembersPanel';
import { openNavigationTarget } from './navigation';
import { PlacesRail } from './rail/PlacesRail';
import { ServerSidebar } from './sidebar/ServerSidebar';
import { startWorkspace } from './startWorkspace';
import { useMembersShown } from './useMembersShown';
import { requestLeaveVoice } from './voicePlaces';
import styles from './Workspace.module.css';
import { WorkspaceOverlays } from './WorkspaceOverlays';
import { closeDrawers, useWorkspaceStore } from './workspaceStore';

/** The signed-in main screen. */
export function Workspace() {
  // Called once and handed down, so the rail, Home and the start-up code open the same window.
  const whatsNew = useWhatsNew();
  const homeShown = useWorkspaceStore((state) => state.homeShown);
  // Depends on `show`, which keeps its identity, and not on `whatsNew`, a new object at each
  // render that would start the workspace over each time. What startWorkspace returns becomes the
  // effect's clean-up.
  useEffect(() => startWorkspace(whatsNew.show), [whatsNew.show]);
  return (
    <>
      <Frame>
        <DrawerBackdrop />
        <PlacesRail onWhatsNew={whatsNew.show} />
        {homeShown ? <HomeColumns onWhatsNew={whatsNew.show} /> : <ServerPlace />}
        <WorkspaceOverlays />
        {whatsNew.open && <WhatsNew onClose={whatsNew.close} />}
        <VoiceKeybinds />
        <QuickSwitcher onOpen={openNavigationTarget} />
      </Frame>
      <RoomHost />
    </>
  );
}

function Frame({ children }: { children: ReactNode }) {
  const isPhone = useMediaQuery();
  // Stays set when a phone is turned to a wider layout, so the class below asks for the phone as
  // well.
  const navOpen = useWorkspaceStore((state) => state.navOpen);
  const inDen = useDenVisitStore((state) => !!state.open);
  return (
    <RoomTablet
      className={cx('app', styles.workspace, isPhone && navOpen && styles.navOpen, inDen && styles.denOpen)}
      onHome={() => {
        // Home closes the drawers, while the servers button below opens the navigation drawer on a
        // phone and clears it elsewhere.
        useWorkspaceStore.setState({ homeShown: true });
        closeDrawers();
      }}
      onServers={() => useWorkspaceStore.setState({ homeShown: false, navOpen: isPhone })}
      onSettings={() => openSettings('appearance')}
    >
      {children}
    </RoomTablet>
  );
}

/**
 * Undefined while no server is current or its id is not in the list, so each caller checks before
 * using it.
 */
const useCurrentServer = () =>
  useServersStore(({ servers, currentId }) => servers.find(({ id }) => id === currentId));

/** Home. On phones its drawer holds the way back to the current server, whole. */
function HomeColumns({ onWhatsNew }: { onWhatsNew: () => void }) {
  // Without the sidebar its slot holds `false`, so Home keeps its position, and with it its state,
  // when a phone is turned.
  const isPhone = useMediaQuery();
  const server = useCurrentServer();
  const signedIn = useAuthStore((state) => !!state.user);
  return (
    <>
      {isPhone && server && <ServerSidebar server={server} />}
      {signedIn && <HomePlace onWhatsNew={onWhatsNew} />}
    </>
  );
}

/** The columns of the current server, on the sides that the person has chosen. */
function ServerPlace() {
  const server = useCurrentServer();
  const channelsFirst = useSettingsStore((state) => state.channelsSide === 'left');
  const membersFirst = useSettingsStore((state) => state.membersSide === 'left');
  const membersShown = useMembersShown();
  // A column that changes sides is made anew. With the same key, the main one might be moved in its place, and a video
  // that plays there would begin again.
  const sidebar = server && <ServerSidebar key={`sidebar-${channelsFirst}`} server={server} />;
  // The key also holds the server, so another server gets a new panel, whereas the sidebar is
  // kept.
  const members = server && membersShown && (
    <MembersPanel key={`members-${membersFirst}-${server.id}`} serverId={server.id} />
  );
  // With channels on the left and members on the right this gives false, sidebar, main, false,
  // members. With both on one side the members stand outermost. The main column keeps its key
  // throughout.
  return [
    membersFirst && members,
    channelsFirst && sidebar,
    <MainColumn key="main" />,
    !channelsFirst && sidebar,
    !membersFirst && members,
  ];
}

/**
 * Apart from Workspace, so that a change among the members does not render the whole screen again.
 */
function RoomHost() {
  return <ServerRoomHost onRequestLeave={requestLeaveVoice} usersById={useMembersById()} />;
}
