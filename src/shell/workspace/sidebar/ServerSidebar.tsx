import { Search, X } from 'lucide-react';
import { useAuthStore } from '@/core/auth/authStore';
import { IconButton } from '@/core/ui/IconButton';
import type { Server } from '@/core/wire/records';
import { ChannelList } from '@/shell/channels/ChannelList';
import { ActivityDockGate } from '@/social/ActivityDockGate';
import { DirectCallDock, VoiceDock } from '../laterPieces';
import { useMembersById } from '../people';
import { afterLeavingVoice, openChannelAnywhere, requestLeaveVoice } from '../voicePlaces';
import { setChannelSearch, useWorkspaceStore } from '../workspaceStore';
import { EventsButton } from './EventsButton';
import { ServerHeader } from './ServerHeader';
import './sidebar.css';
import { UserPanel } from './UserPanel';

export function ServerSidebar({ server }: { server: Server }) {
  return (
    <aside className="panel side" aria-label="Channels">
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
      <label className="search">
        <Search className="s" aria-hidden />
        <input
          value={text}
          onChange={(event) => setChannelSearch(event.target.value)}
          onKeyDown={(event) => {
            if (event.key !== 'Escape' || !text) return;
            event.preventDefault();
            event.stopPropagation();
            setChannelSearch('');
          }}
          placeholder="Search channels"
          aria-label="Find a channel"
          autoComplete="off"
          spellCheck={false}
        />
        {text && (
          <IconButton
            size="s"
            label="Clear search"
            icon={<X className="s" />}
            onClick={() => setChannelSearch('')}
          />
        )}
      </label>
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
          loungeUserId={userId}
          loungeUsersById={usersById}
        />
      )}
      <DirectCallDock />
    </>
  );
}
