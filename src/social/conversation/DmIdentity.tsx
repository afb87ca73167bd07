import { Zap } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { usePresence } from '@/core/presence/presenceStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import { Avatar } from '@/core/ui/Avatar';
import { IconButton } from '@/core/ui/IconButton';
import { PRESENCE_NAMES } from '@/core/ui/presenceNames';
import type { PersonSummary } from '@/core/wire/people';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import { useBuzzStore } from '../buzzStore';
import { CallButtons } from './CallButtons';

const COOLING_MS = 3000;

interface DmIdentityProps {
  person: PersonSummary;
  conversationId: string;
}

/** With whom one talks, and what one can do about them. */
export function DmIdentity({ person, conversationId }: DmIdentityProps) {
  const status = usePresence(person.id);
  return (
    <>
      <ProfileTrigger person={person} isSelf={false} className="dm-identity">
        <Avatar
          name={person.displayName}
          url={person.avatarUrl}
          color={person.accentColor}
          size={34}
          status={status}
        />
        <span className="two grow">
          <b className="cut">{person.displayName}</b>
          <small className="cut">
            {[PRESENCE_NAMES[status], person.customStatus].filter(Boolean).join(' · ')}
          </small>
        </span>
      </ProfileTrigger>
      <div className="tools">
        <CallButtons conversationId={conversationId} person={person} />
        <BuzzButton conversationId={conversationId} />
      </div>
    </>
  );
}

function BuzzButton({ conversationId }: { conversationId: string }) {
  const isConnected = useChatStore((state) => state.connected);
  const [cooling, setCooling] = useState(false);
  useEffect(() => {
    if (!cooling) return;
    const timer = setTimeout(() => setCooling(false), COOLING_MS);
    return () => clearTimeout(timer);
  }, [cooling]);
  return (
    <IconButton
      label="Buzz — get their attention"
      icon={<Zap />}
      disabled={cooling || !isConnected}
      onClick={() => {
        useBuzzStore.getState().send(conversationId);
        uiSounds.buzz();
        setCooling(true);
      }}
    />
  );
}
