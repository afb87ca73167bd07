import { useSettingsStore } from '@/core/settings/settingsStore';
import { PHONE_LAYOUT, useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { useWorkspaceStore } from './workspaceStore';

/** Up to this width, which workspace.css shares, the panel would leave the conversation too little room beside it. */
const TOO_NARROW = '(max-width: 1080px)';

export const useMembersInDrawer = () => useMediaQuery(TOO_NARROW);

/** Whether a drawer lies over the conversation. */
export function isDrawerOpen(): boolean {
  const { navOpen, membersOpen } = useWorkspaceStore.getState();
  return (navOpen && matchMedia(PHONE_LAYOUT).matches) || (membersOpen && matchMedia(TOO_NARROW).matches);
}

/** A drawer's state is nobody's lasting preference. */
export function useMembersShown(): boolean {
  const inDrawer = useMembersInDrawer();
  const drawerOpen = useWorkspaceStore((state) => state.membersOpen);
  const wanted = useSettingsStore((state) => state.showMembers);
  return inDrawer ? drawerOpen : wanted;
}
