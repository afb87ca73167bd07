/*
 * Stacks the server's sidebar from the header down to the person's own panel. The parts are not
 * wired to each other here: apart from the header, which is given the server, they are placed
 * without props and find what they need in stores and hooks.
 */
import { useAuthStore } from '@/core/auth/authStore';
import { useMembersById } from '@/core/servers/serverRights';
import { cx } from '@/core/ui/cx';
import { SearchField } from '@/core/ui/SearchField';
import type { Server } from '@/core/wire/servers';
import { ActivityDockGate } from '@/social/ActivityDockGate';
import { DirectCallDock, VoiceDock } from '@/voice/feature';
import { ChannelList } from '../channels/ChannelList';
import { afterLeavingVoice, openChannelAnywhere, requestLeaveVoice } from '../voicePlaces';
import workspace from '../Workspace.module.css';
import { setChannelSearch, useWorkspaceStore } from '../workspaceStore';
import { EventsButton } from './EventsButton';
import { ServerHeader } from './ServerHeader';
import styles from './ServerSidebar.module.css';
import { UserPanel } from './UserPanel';

export function ServerSidebar({ server }: { server: Server }) {
  return (
    <aside className={cx('panel list-panel', workspace.drawer, styles.side)} aria-label="Channels">
      <ServerHeader server={server} />
      <ChannelSearch />
      <EventsButton />
      <ChannelList />
      <ActivityDockGate />
      <Docks />
      <UserPanel />
    </aside>
  );
}

/**
 * The field keeps no text itself: what is typed goes to the workspace store through
 * setChannelSearch and comes back as its value.
 */
function ChannelSearch() {
  const text = useWorkspaceStore((state) => state.channelSearch);
  return (
    <div className={styles.search}>
      <SearchField
        label="Find a channel"
        placeholder="Search channels"
        value={text}
        clearable
        onChange={setChannelSearch}
      />
    </div>
  );
}

function Docks() {
  // Selecting the id alone means that a new name or picture of the user does not by itself render
  // the docks again. Without an id the voice dock is left out, while the dock for direct calls
  // stays.
  const userId = useAuthStore((state) => state.user?.id);
  const usersById = useMembersById();
  return (
    <>
      {userId && (
        <VoiceDock
          onOpen={openChannelAnywhere}
          onLeave={afterLeavingVoice}
          onRequestLeave={requestLeaveVoice}
          visitorId={userId}
          usersById={usersById}
        />
      )}
      <DirectCallDock />
    </>
  );
}
