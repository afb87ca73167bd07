import { useAuthStore } from '@/core/auth/authStore';
import { useMembersById } from '@/core/servers/serverRights';
import { SearchField } from '@/core/ui/SearchField';
import type { Server } from '@/core/wire/servers';
import { ActivityDockGate } from '@/social/ActivityDockGate';
import { DirectCallDock, VoiceDock } from '@/voice/feature';
import { ChannelList } from '../channels/ChannelList';
import { afterLeavingVoice, openChannelAnywhere, requestLeaveVoice } from '../voicePlaces';
import { setChannelSearch, useWorkspaceStore } from '../workspaceStore';
import { EventsButton } from './EventsButton';
import { ServerHeader } from './ServerHeader';
import './sidebar.css';
import { UserPanel } from './UserPanel';

export function ServerSidebar({ server }: { server: Server }) {
  return (
    <aside className="panel list-panel side" aria-label="Channels">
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

function ChannelSearch() {
  const text = useWorkspaceStore((state) => state.channelSearch);
  return (
    <div className="side-pad">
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
