import { useState } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { useServerRights } from '@/core/servers/serverRights';
import { SettingsNav } from '@/core/ui/settings/SettingsNav';
import { SettingsPage } from '@/core/ui/settings/SettingsPage';
import { SettingsWindow } from '@/core/ui/settings/SettingsWindow';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import { useHasUnsavedRole } from './roles/useRoleEdits';
import { useHasUnsavedLook } from './serverEdits';
import { offeredPages, type ServerSettingsProps, type Viewer } from './serverPages';

/** The window in which a server is administered. What it offers follows from the viewer's rights. */
export default function ServerSettings(props: ServerSettingsProps) {
  // Nothing typed for one server may be saved to another.
  return (
    <WindowStoresProvider key={props.server.id}>
      <OpenWindow {...props} />
    </WindowStoresProvider>
  );
}

function useViewer(serverId: string): Viewer {
  const id = useAuthStore((state) => state.user?.id ?? '');
  const platformRole = useAuthStore((state) => state.user?.role);
  const rights = useServerRights(serverId);
  return { ...rights, id, isPlatformStaff: platformRole === 'Owner' || platformRole === 'Admin' };
}

function OpenWindow(props: ServerSettingsProps) {
  const { server, initialTab, onClose } = props;
  const viewer = useViewer(server.id);
  const hasUnsavedLook = useHasUnsavedLook(server);
  const hasUnsavedRole = useHasUnsavedRole(server.id);
  const [wanted, setWanted] = useState<string>(initialTab ?? 'overview');

  const pages = offeredPages(viewer, server);
  const page = pages.find(({ id }) => id === wanted) ?? pages[0];
  if (!page) return null;
  const { Page } = page;
  return (
    <SettingsWindow
      label="Server settings"
      mark="srv-overlay"
      onClose={onClose}
      // Without the right to save them, nobody sees those changes any more.
      unsaved={(viewer.canManage && hasUnsavedLook) || (viewer.canManageRoles && hasUnsavedRole)}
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
      <SettingsPage
        key={page.id}
        title={page.label}
        description={`${page.description} · ${server.name} · You are ${server.role}`}
        icon={page.icon}
        danger={page.danger}
      >
        <Page {...props} viewer={viewer} />
      </SettingsPage>
    </SettingsWindow>
  );
}
