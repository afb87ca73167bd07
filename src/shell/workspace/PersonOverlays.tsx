/*
 * Shows the profile and the member menu, each while its entry in the overlays store is set. Both
 * can be set at once, as the menu opens a profile through the same store. What a person may do is
 * worked out here and handed on as callbacks, where undefined stands for an action that is not
 * offered.
 */
import { useAuthStore } from '@/core/auth/authStore';
import { useServerRights } from '@/core/servers/serverRights';
import { useServersStore } from '@/core/servers/serversStore';
import { ProfileOverlay } from '@/people/profilePieces';
import { MemberMenu } from '@/servers/feature';
import { editProfile } from './homeActions';
import { openDmWithUser } from './navigation';
import { closeOverlay, type Overlays, openOverlay, useOverlaysStore } from './overlaysStore';

/** What opens on a person: the profile, and the menu of a member. */
export function PersonOverlays() {
  const profile = useOverlaysStore((state) => state.profile);
  const menu = useOverlaysStore((state) => state.memberMenu);
  return (
    <>
      {profile && <Profile key={profile.person.id} {...profile} />}
      {menu && <Menu {...menu} />}
    </>
  );
}

function Profile({ person, anchor }: Overlays['profile']) {
  // Compared inside the selector, so other changes to the user do not render the profile again.
  const isSelf = useAuthStore((state) => state.user?.id === person.id);
  return (
    <ProfileOverlay
      person={person}
      isSelf={isSelf}
      anchorRect={anchor}
      onEdit={editProfile}
      onMessage={isSelf ? undefined : openDmWithUser}
      onClose={() => closeOverlay('profile')}
    />
  );
}

function Menu({ person, x, y }: Overlays['memberMenu']) {
  const inServer = useServersStore((state) => !!state.currentId);
  const { canManageMembers } = useServerRights();
  // Two levels of absence: outside a server `onManage` is undefined as a whole, while in a server
  // without the right it is an object whose two entries are undefined.
  const manage = (tab: 'members' | 'moderation') =>
    canManageMembers ? () => openOverlay('serverSettings', { tab, personId: person.id }) : undefined;
  return (
    <MemberMenu
      person={person}
      x={x}
      y={y}
      onClose={() => closeOverlay('memberMenu')}
      onProfile={() => openOverlay('profile', { person })}
      onMessage={openDmWithUser}
      onManage={inServer ? { roles: manage('members'), moderation: manage('moderation') } : undefined}
    />
  );
}
