/*
 * Draws what lies over the workspace from one store of open overlays. An entry that is set mounts
 * its window and usually supplies its props; closing clears the entry, which unmounts it again.
 * The windows of a server and the invitation to voice also need a current server. Some entries are
 * passed to components that read further stores themselves, so these subscriptions exist only
 * while they are needed.
 */
import { ImageLightbox } from '@/chat/media/viewer/lazyLightbox';
import { useAuthStore } from '@/core/auth/authStore';
import { useMembers } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import {
  InviteCodeDialog,
  LeaveLiveEventDialog,
  ServerContextMenu,
  SuggestionAlertsMenu,
  SuggestionsBoard,
} from '@/servers/feature';
import { InviteToVoiceModal, UserMenu } from '@/voice/feature';
import { useVoiceStore } from '@/voice/voiceStore';
import { Prompt, SettingsModal } from '../panels';
import { closeOverlay, type Overlays, useOverlaysStore } from './overlaysStore';
import { PersonOverlays } from './PersonOverlays';
import { ServerWindows } from './ServerWindows';
import { offerInviteCode, openServerEvents, openServerSettings } from './serverActions';
import { endEventAndLeave, leaveEventRunning } from './voicePlaces';

/**
 * Makes the handler instead of closing at once: closing('image') returns a function that clears
 * the image entry when it is called.
 */
const closing = (name: keyof Overlays) => () => closeOverlay(name);

/** The windows, dialogs and menus over the workspace, each while its entry in the overlays store is set. */
export function WorkspaceOverlays() {
  // Takes the whole store, so opening or closing any overlay renders this list again.
  const open = useOverlaysStore();
  const serverId = useServersStore((state) => state.currentId);
  // Read without subscribing, as just two of its functions are used below; changes in a call do
  // not render the overlays.
  const voice = useVoiceStore.getState();
  return (
    <>
      {open.ideas && <SuggestionsBoard onClose={closing('ideas')} />}
      {open.ideasMenu && <SuggestionAlertsMenu {...open.ideasMenu} onClose={closing('ideasMenu')} />}
      {open.settings && (
        <SettingsModal
          // Left out, not undefined, for a window that opens on its list of pages.
          {...(open.settings.page && { initialTab: open.settings.page })}
          onClose={closing('settings')}
        />
      )}
      <PersonOverlays />
      {serverId && <ServerWindows serverId={serverId} />}
      {open.leaveEvent && (
        <LeaveLiveEventDialog
          {...open.leaveEvent}
          onCancel={closing('leaveEvent')}
          onLeaveOnly={leaveEventRunning}
          onEndAndLeave={endEventAndLeave}
        />
      )}
      {open.image && <ImageLightbox {...open.image} onClose={closing('image')} />}
      {open.voiceUserMenu && (
        <UserMenu
          target={open.voiceUserMenu}
          onClose={closing('voiceUserMenu')}
          setUserVolume={voice.setUserVolume}
          refreshUserAudio={voice.refreshUserAudio}
          maxVolume={2}
        />
      )}
      {open.serverMenu && <ServerMenu {...open.serverMenu} />}
      {open.prompt && <Prompt open={open.prompt} />}
      {open.voiceInvite && serverId && <VoiceInvite serverId={serverId} channel={open.voiceInvite} />}
      {open.inviteCode && <InviteCodeDialog {...open.inviteCode} onClose={closing('inviteCode')} />}
    </>
  );
}

/**
 * The menu brings its own server id, which need not be the current one, so the name is looked up
 * by that. If the server is no longer in the list, the menu falls back to 'Server'.
 */
function ServerMenu({ serverId, x, y }: Overlays['serverMenu']) {
  const name = useServersStore(({ servers }) => servers.find(({ id }) => id === serverId)?.name ?? 'Server');
  return (
    <ServerContextMenu
      serverId={serverId}
      serverName={name}
      x={x}
      y={y}
      onClose={closing('serverMenu')}
      onInvite={offerInviteCode}
      onSettings={openServerSettings}
      onCreateEvent={openServerEvents}
    />
  );
}

/**
 * The server is the current one, handed down from above, while the channel comes from the
 * overlay's entry.
 */
function VoiceInvite({ serverId, channel }: { serverId: string; channel: Overlays['voiceInvite'] }) {
  const userId = useAuthStore((state) => state.user?.id);
  const members = useMembers();
  // The dialog needs to know who invites, so without a user it does not appear.
  if (!userId) return null;
  return (
    <InviteToVoiceModal
      channelId={channel.id}
      channelName={channel.name}
      serverId={serverId}
      members={members}
      currentUserId={userId}
      onClose={closing('voiceInvite')}
    />
  );
}
