/*
 * Gathers what the members list of a server needs and hands it to `ServerMembers`, which calls
 * back for each row through `renderMember`. Members, presence, bots and rights are read here and
 * passed down as props. The section with the people hanging out is a child with its own
 * subscriptions, so an overlay or call that opens redraws that section and not the whole list. On
 * its way out the panel starts a leaving animation if it was lying over the page as a drawer.
 */
import { useCallback, useLayoutEffect } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { useOnline, usePresenceStore } from '@/core/presence/presenceStore';
import { densAvailable, useRoomStore } from '@/core/rooms/roomStore';
import { serverMembers, useServerData } from '@/core/servers/serverLists';
import { useServerRights } from '@/core/servers/serverRights';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { playDrawerLeaving } from '@/core/ui/playLeaving';
import type { PersonSummary } from '@/core/wire/people';
import type { ServerMember } from '@/core/wire/servers';
import { useDenVisitStore } from '@/den/denVisitStore';
import { HangingOutSection } from '@/social/hangingOut/HangingOutSection';
import { ServerMembers } from '@/social/ServerMembers';
import { useActivityHistory } from '@/social/useActivityHistory';
import { useCallStore } from '@/voice/callStore';
import { isFullCallShown } from '../attention';
import { visitOwnDen } from '../homeActions';
import { openOverlay, useOverlaysStore } from '../overlaysStore';
import { offerInviteCode } from '../serverActions';
import { useBotIds } from '../useBotIds';
import { MemberRow } from './MemberRow';

const showProfile = (person: PersonSummary, anchor?: DOMRect) => openOverlay('profile', { person, anchor });

export function MembersPanel({ serverId }: { serverId: string }) {
  const userId = useAuthStore((state) => state.user?.id ?? '');
  const side = useSettingsStore((state) => state.membersSide);
  const { state, value: members, reload } = useServerData(serverMembers);
  // This is the map of everybody's activities, so the panel redraws whenever it changes. The rows
  // are memoised and stay as they are.
  const games = usePresenceStore((state) => state.activities);
  const online = useOnline();
  const botIds = useBotIds();
  const { canInvite } = useServerRights();
  const activity = useActivityHistory('server', serverId, members, games, botIds);
  // Changes only with `botIds`, the one outside value it uses. A new function on each render would
  // look like a changed prop to `ServerMembers`.
  const renderMember = useCallback(
    (member: ServerMember) => <MemberRow key={member.id} member={member} isBot={botIds.has(member.id)} />,
    [botIds],
  );
  useDrawerLeaving();
  // True only while there is nothing to show: a reload with 40 members already listed keeps them
  // on screen. Retrying below follows the same rule and is offered only when a load failed with an
  // empty list.
  const isLoading = state === 'loading' && members.length === 0;
  return (
    <ServerMembers
      userId={userId}
      side={side}
      members={members}
      isLoading={isLoading}
      activity={activity}
      retryMembers={state === 'failed' && members.length === 0 ? reload : undefined}
      onInvite={canInvite ? () => void offerInviteCode(serverId) : undefined}
      onProfile={showProfile}
      renderMember={renderMember}
    >
      <HangingOut members={members} isLoading={isLoading} online={online} />
    </ServerMembers>
  );
}

/** Where the panel is a drawer, it slides out. Beside the conversation it just makes room. */
function useDrawerLeaving(): void {
  // The empty dependency list makes the cleanup run just once, on unmount. It has to be a layout
  // effect: its cleanup runs while the panel is still in the document, whereas that of `useEffect`
  // may come after the removal and find nothing.
  useLayoutEffect(
    () => () => {
      const panel = document.querySelector<HTMLElement>('.app > .aside');
      // The stylesheet decides when the panel is a drawer, so the computed position is asked
      // instead of repeating a window width here.
      if (panel && getComputedStyle(panel).position === 'absolute') playDrawerLeaving(panel);
    },
    [],
  );
}

interface HangingOutProps {
  members: ServerMember[];
  isLoading: boolean;
  online: ReadonlySet<string>;
}

/**
 * `onProfile` is wrapped to pass the person alone, so the profile opens without an anchor. Where
 * dens are not available, `onMyRoom` is undefined.
 */
function HangingOut(props: HangingOutProps) {
  const showCharacters = useSettingsStore((state) => state.show3dCharacters);
  return (
    <HangingOutSection
      {...props}
      active={useStageInView()}
      showCharacters={showCharacters}
      onMyRoom={densAvailable ? visitOwnDen : undefined}
      onProfile={(person) => showProfile(person)}
    />
  );
}

/** The stage rests while something lies over it. */
function useStageInView(): boolean {
  // Reduced to a boolean, so going from one of these overlays to another does not redraw the
  // section.
  const covered = useOverlaysStore((state) => !!(state.settings || state.serverSettings || state.profile));
  const inCall = useCallStore(isFullCallShown);
  const inDen = useDenVisitStore((state) => !!state.open);
  const tabletOpen = useRoomStore((state) => state.tabletOpen);
  // An overlay or a full call stops the stage in any case. Inside a den it runs only while the
  // tablet is open: den open and tablet closed gives false, den and tablet both open gives true.
  return !covered && !inCall && (!inDen || tabletOpen);
}
