import type { CSSProperties } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { SIDE_PANEL_WIDTH_PX } from '@/core/settings/userSettings';
import { lazyPanel } from '@/core/ui/lazyPanel';

/** Home does without the members of a server: they are fetched beside the first channel. */
export const MembersPanel = lazyPanel(
  () => import('./MembersPanel').then((module) => module.MembersPanel),
  <EmptyPanel />,
);

/** As wide as the panel will be, so that the conversation beside it stays where it is. */
function EmptyPanel() {
  const userId = useAuthStore((state) => state.user?.id ?? '');
  const width = useSettingsStore(({ sidebarWidths }) => sidebarWidths[userId]?.members);
  return (
    <aside
      className="panel aside"
      style={{ '--sidebar-width': `${width ?? SIDE_PANEL_WIDTH_PX}px` } as CSSProperties}
    />
  );
}
