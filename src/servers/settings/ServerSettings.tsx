import { useState } from 'react';
import { SettingsHero } from '@/core/ui/settings/SettingsHero';
import { SettingsNav } from '@/core/ui/settings/SettingsNav';
import { SettingsWindow } from '@/core/ui/settings/SettingsWindow';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import { offeredPages, type ServerSettingsProps } from './serverPages';
import './ServerSettings.css';

/** The window in which a server is administered. What it offers follows from the viewer's rights. */
export default function ServerSettings(props: ServerSettingsProps) {
  // Nothing typed for one server may be saved to another.
  return (
    <WindowStoresProvider key={props.server.id}>
      <OpenWindow {...props} />
    </WindowStoresProvider>
  );
}

function OpenWindow(props: ServerSettingsProps) {
  const { server, initialTab, onClose } = props;
  const [wanted, setWanted] = useState<string>(initialTab ?? 'overview');

  const pages = offeredPages(props);
  const page = pages.find(({ id }) => id === wanted) ?? pages[0];
  if (!page) return null;
  const { Page } = page;
  return (
    <SettingsWindow
      label="Server settings"
      mark="srv-overlay"
      onClose={onClose}
      nav={
        <SettingsNav
          title="Server settings"
          subtitle={server.name}
          items={pages}
          active={page.id}
          onSelect={setWanted}
          onBack={onClose}
          startOnPage={initialTab !== undefined}
        />
      }
    >
      {/* A new element for each page starts at the top and loads what the page shows anew. */}
      <div className="scroll" key={page.id}>
        <div className={`sx-page sx-enter server-page-${page.id}`}>
          <SettingsHero
            title={page.label}
            description={`${page.description} · ${server.name} · You are ${ownRole(props)}`}
            icon={page.icon}
            className={page.danger ? 'server-hero danger' : 'server-hero'}
          />
          <Page {...props} />
        </div>
      </div>
    </SettingsWindow>
  );
}

function ownRole({ isOwner, members, currentUserId }: ServerSettingsProps): string {
  if (isOwner) return 'Owner';
  const roles = members.find(({ id }) => id === currentUserId)?.roles.filter((role) => !role.isDefault) ?? [];
  return roles.sort((a, b) => b.position - a.position)[0]?.name ?? 'Member';
}
