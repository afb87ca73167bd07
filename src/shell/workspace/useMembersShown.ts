import { useSettingsStore } from '@/core/settings/settingsStore';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { useWorkspaceStore } from './workspaceStore';

/** On phones the panel is a drawer, whose state is nobody's lasting preference. */
export function useMembersShown(): boolean {
  const isPhone = useMediaQuery();
  const inDrawer = useWorkspaceStore((state) => state.membersOpen);
  const wanted = useSettingsStore((state) => state.showMembers);
  return isPhone ? inDrawer : wanted;
}
