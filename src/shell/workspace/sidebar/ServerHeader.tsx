/*
 * Draws the head of the server's sidebar: the banner with its tools, then the icon, the name and a
 * count of people. The pictures open in the image overlay, while the name and the gear share one
 * opener for the settings. Name, pictures and color come from the server prop; the count is read
 * from stores in a component of its own, so a change of presence need not render the banner again.
 */
import { Plus, Settings, X } from 'lucide-react';
import type { CSSProperties } from 'react';
import { useOnline } from '@/core/presence/presenceStore';
import { useMembers } from '@/core/servers/serverLists';
import { useServerRights } from '@/core/servers/serverRights';
import { PlaceIcon } from '@/core/ui/Avatar';
import { usePicture } from '@/core/ui/hooks/usePicture';
import { IconButton } from '@/core/ui/IconButton';
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { Server } from '@/core/wire/servers';
import { openOverlay } from '../overlaysStore';
import { useBotIds } from '../useBotIds';
import { closeDrawers } from '../workspaceStore';
import styles from './ServerHeader.module.css';

const openOverview = () => openOverlay('serverSettings', { tab: 'overview' });

export function ServerHeader({ server }: { server: Server }) {
  // Only the button for organizing channels depends on this; the settings buttons are drawn for
  // everybody.
  const { isStaff } = useServerRights();
  const { bannerUrl, iconUrl, name } = server;
  // While this is falsy, no banner button is drawn. Otherwise the same object gives the img its
  // attributes and the overlay its url.
  const banner = usePicture(bannerUrl);
  // Placed in one of two spots: with an iconUrl inside a button that shows it large, without one
  // inside the name button, where a press leads to the settings.
  const icon = <PlaceIcon name={name} url={iconUrl} color={server.iconColor} size={56} />;
  return (
    <header className={styles.head}>
      <div className={styles.banner} style={{ '--c': server.iconColor || undefined } as CSSProperties}>
        {banner && (
          <button
            type="button"
            className={styles.view}
            title="View banner"
            aria-label="View banner"
            onClick={() => openOverlay('image', { url: banner.src, name: `${name} — banner` })}
          >
            <img {...banner} alt="" draggable={false} />
          </button>
        )}
        <div className="tools">
          <IconButton className="phone" label="Close menu" icon={<X />} onClick={closeDrawers} />
          {isStaff && (
            <IconButton
              label="Add & manage channels and categories"
              icon={<Plus />}
              onClick={() => openOverlay('serverSettings', { tab: 'organize' })}
            />
          )}
          <IconButton label="Server settings" icon={<Settings />} onClick={openOverview} />
        </div>
      </div>
      <div className={styles.identity}>
        {iconUrl && (
          <button
            type="button"
            className={styles.icon}
            title="View server icon"
            aria-label="View server icon"
            onClick={() => openOverlay('image', { url: mediaUrl(iconUrl), name: `${name} — icon` })}
          >
            {icon}
          </button>
        )}
        <button type="button" className={styles.name} title="Server settings" onClick={openOverview}>
          {!iconUrl && icon}
          <span className="grow">
            <b className="cut">{name}</b>
            <PeopleAround />
          </span>
        </button>
      </div>
    </header>
  );
}

function PeopleAround() {
  const members = useMembers();
  const bots = useBotIds();
  const online = useOnline();
  // The owner is a member, so an empty list is one that has not arrived.
  if (members.length === 0) return <small>&nbsp;</small>;
  // Bots go before anything is counted, so one that is online raises neither number. Of 5 members
  // with 1 bot and 2 people online, this shows "2 around · 4 members".
  const people = members.filter(({ id }) => !bots.has(id));
  // Counted among the people and not taken from the size of the online set, which may hold ids
  // from outside this list.
  const around = people.filter(({ id }) => online.has(id)).length;
  return (
    <small className="num cut">
      {around} around · {people.length} {people.length === 1 ? 'member' : 'members'}
    </small>
  );
}
