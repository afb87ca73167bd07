/*
 * Lays out the rail of places: home, the person's own room, games and watching on top, the servers
 * with the buttons to create or join one in the middle, news and ideas at the foot. The rail holds
 * no state of its own; its buttons read the stores and call navigation actions or open overlays.
 */
import { Bell, LogIn, Plus, Sofa } from 'lucide-react';
import { useAuthStore } from '@/core/auth/authStore';
import { densAvailable } from '@/core/rooms/roomStore';
import { useSocialStore } from '@/core/social/socialStore';
import { cx } from '@/core/ui/cx';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { IconButton } from '@/core/ui/IconButton';
import { useDenVisitStore } from '@/den/denVisitStore';
import { visitOwnDen } from '../homeActions';
import { openHomeSection } from '../navigation';
import { openOverlay } from '../overlaysStore';
import workspace from '../Workspace.module.css';
import { closeDrawers, useWorkspaceStore } from '../workspaceStore';
import { DiscoverPills } from './DiscoverPills';
import { HomeButton } from './HomeButton';
import { IdeasButton } from './IdeasButton';
import styles from './rail.module.css';
import { ServerPills } from './ServerPills';

/** Every place one can go, from anywhere. */
export function PlacesRail({ onWhatsNew }: { onWhatsNew: () => void }) {
  // Reduced to a boolean, so the rail does not render again when other details of the user change.
  const signedIn = useAuthStore((state) => !!state.user);
  return (
    <nav className={cx('panel', workspace.drawer, styles.rail)} aria-label="Places">
      <div className={styles.group}>
        <HomeButton />
        <hr />
        {signedIn && densAvailable && <MyRoomButton />}
        <Discover />
      </div>
      <div className={cx(styles.group, styles.places)}>
        <hr />
        <ServerPills />
        <IconButton
          label="Create a server"
          icon={<Plus />}
          onClick={() => openOverlay('prompt', 'create-server')}
        />
        <IconButton
          label="Join a server with an invite"
          icon={<LogIn />}
          onClick={() => openOverlay('prompt', 'join-server')}
        />
      </div>
      <div className={styles.group}>
        <IconButton
          label="What's New"
          icon={<Bell />}
          onClick={() => {
            // The rail is styled as a drawer itself, so it has to make way for what opens next.
            closeDrawers();
            onWhatsNew();
          }}
        />
        {signedIn && <IdeasButton />}
      </div>
    </nav>
  );
}

function MyRoomButton() {
  // Any open den marks the button, since only the presence of one is looked at.
  const inDen = useDenVisitStore((state) => !!state.open);
  return (
    <IconButton
      label="My Room"
      icon={<Sofa />}
      className={inDen ? styles.current : undefined}
      onClick={visitOwnDen}
    />
  );
}

function Discover() {
  const isPhone = useMediaQuery();
  const inConversation = useSocialStore((state) => !!state.activeConvoId);
  // A section counts only while it is what people see. An open conversation covers it, and on a
  // phone it shows only with homeDetail set: 'games' without that leaves the pill unmarked there,
  // but marks it on a wide window.
  const section = useWorkspaceStore(({ homeShown, homeSection, homeDetail }) =>
    homeShown && !inConversation && (homeDetail || !isPhone) ? homeSection : undefined,
  );
  // Other home sections have no pill here, so they mark none.
  const active = section === 'games' || section === 'watch' ? section : undefined;
  return <DiscoverPills active={active} onSelect={openHomeSection} />;
}
