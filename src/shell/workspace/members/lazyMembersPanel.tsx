import { useAuthStore } from '@/core/auth/authStore';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { ResizableSidePanel } from '@/social/members/ResizableSidePanel';

/** Home does without the members of a server: they are fetched beside the first channel. */
export const MembersPanel = lazyPanel(
  () => import('./MembersPanel').then((module) => module.MembersPanel),
  <EmptyPanel />,
);

/** As wide as the panel will be, so that the conversation beside it stays where it is. */
function EmptyPanel() {
  const userId = useAuthStore((state) => state.user?.id ?? '');
  return <ResizableSidePanel userId={userId} panel="members" className="panel aside" />;
}
