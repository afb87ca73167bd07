/*
 * Renders Home for the signed-in user and connects it to the workspace. Section and detail view
 * live in the workspace store: Home receives them with setters that write back there, so they
 * outlast Home when a server is shown instead. Whatever opens a dialog, a server or a voice
 * channel goes out through callbacks.
 */
import { useMemo } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { useMembersById } from '@/core/servers/serverRights';
import { Home } from '@/social/Home';
import { DirectCallDock, VoiceDock } from '@/voice/feature';
import { openSettings } from './homeActions';
import { openOverlay } from './overlaysStore';
import { offerInviteCode } from './serverActions';
import { UserPanel } from './sidebar/UserPanel';
import { openChannelAnywhere, requestLeaveVoice } from './voicePlaces';
import { openServer, useWorkspaceStore } from './workspaceStore';

/**
 * Made once, outside the component, so Home gets the same object at each render. The foot of the
 * sidebar below is shared for the same reason.
 */
const HUB = {
  onOpenSettings: openSettings,
  onCreateServer: () => openOverlay('prompt', 'create-server'),
  onJoinServer: () => openOverlay('prompt', 'join-server'),
  onInvite: (serverId: string) => void offerInviteCode(serverId),
  onOpenServer: (serverId: string) => openServer(serverId),
  onOpenVoice: openChannelAnywhere,
};
const openNav = () => useWorkspaceStore.setState({ navOpen: true });
const sidebarFoot = (
  <>
    <VoiceDock onOpen={openChannelAnywhere} onRequestLeave={requestLeaveVoice} />
    <DirectCallDock />
    <UserPanel />
  </>
);

/** Home, with what the workspace lends it. */
export function HomePlace({ onWhatsNew }: { onWhatsNew: () => void }) {
  const user = useAuthStore((state) => state.user);
  const usersById = useMembersById();
  const section = useWorkspaceStore((state) => state.homeSection);
  const mobileDetail = useWorkspaceStore((state) => state.homeDetail);
  const requestNavigation = useWorkspaceStore((state) => state.pendingRequestsAsked);
  // The setters write straight to the store and read nothing from the render, so the two values
  // are the only dependencies.
  const navigation = useMemo(
    () => ({
      section,
      setSection: (homeSection: typeof section) => useWorkspaceStore.setState({ homeSection }),
      mobileDetail,
      setMobileDetail: (homeDetail: boolean) => useWorkspaceStore.setState({ homeDetail }),
    }),
    [section, mobileDetail],
  );
  // Stands after the hooks, which must run in the same order at each render, signed in or not.
  if (!user) return null;
  return (
    <Home
      currentUser={user}
      usersById={usersById}
      userPanel={sidebarFoot}
      onOpenVoice={openChannelAnywhere}
      onOpenWhatsNew={onWhatsNew}
      onOpenNav={openNav}
      requestNavigation={requestNavigation}
      navigation={navigation}
      hub={HUB}
    />
  );
}
