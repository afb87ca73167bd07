import type { ReactNode } from 'react';
import type { CurrentUser, PersonSummary } from '@/core/wire/records';

export type HomeSection = 'hub' | 'friends' | 'bots' | 'games' | 'watch';

export interface HomeProps {
  currentUser: CurrentUser;
  usersById: ReadonlyMap<string, PersonSummary>;
  online: ReadonlySet<string>;
  away: ReadonlySet<string>;
  dnd: ReadonlySet<string>;
  userPanel?: ReactNode;
  onOpenVoice: (channelId: string) => void;
  onOpenWhatsNew: () => void;
  onOpenNav: () => void;
  /** Raised to ask for the pending friend requests. */
  requestNavigation: number;
  navigation: {
    section: HomeSection;
    setSection: (section: HomeSection) => void;
    mobileDetail: boolean;
    setMobileDetail: (shown: boolean) => void;
  };
  hub: {
    onOpenSettings: (page?: string) => void;
    onCreateServer: () => void;
    onJoinServer: () => void;
    onInvite: (serverId: string) => void;
    onOpenServer: (serverId: string) => void;
    onOpenVoice: (channelId: string) => void;
  };
}

/** Friends, conversations and what is going on. */
export function Home({ userPanel }: HomeProps) {
  return (
    <aside className="panel home-side">
      <div className="grow" />
      {userPanel}
    </aside>
  );
}
