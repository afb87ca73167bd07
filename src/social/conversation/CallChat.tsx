import { X } from 'lucide-react';
import { useEffect } from 'react';
import { useSocialStore } from '@/core/social/socialStore';
import { IconButton } from '@/core/ui/IconButton';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import { DmPlace } from './DmPlace';

interface CallChatProps {
  conversationId: string;
  other: PersonSummary;
  currentUser: CurrentUser;
  onClose: () => void;
  onOpenSettings: () => void;
}

/** What two people write to each other while they talk. */
export function CallChat({ conversationId, other, currentUser, onClose, onOpenSettings }: CallChatProps) {
  useEffect(() => {
    void useSocialStore.getState().selectConvo(conversationId);
  }, [conversationId]);
  return (
    <DmPlace
      conversationId={conversationId}
      other={other}
      currentUser={currentUser}
      onOpenSettings={onOpenSettings}
      isEmbedded
      head={(tools) => (
        <header className="bar">
          <h2 className="grow" style={{ fontSize: 'var(--size-title)' }}>
            Chat
          </h2>
          <div className="tools">
            {tools}
            <IconButton label="Close chat" icon={<X />} onClick={onClose} />
          </div>
        </header>
      )}
    />
  );
}
