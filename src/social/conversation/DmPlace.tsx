import type { ReactNode } from 'react';
import { useState } from 'react';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import { DmScene } from './DmScene';
import { DmTools } from './DmTools';

/** Shares its code with the channels, which are not needed before Home is shown. */
const DmConversation = lazyPanel(() => import('./DmConversation').then((module) => module.DmConversation));

interface DmPlaceProps {
  conversationId: string;
  other: PersonSummary;
  currentUser: CurrentUser;
  onOpenSettings: () => void;
  /** Beside a call, which covers the rest of the program. */
  isEmbedded?: boolean;
  /** Puts the conversation's own buttons into the head of the place. */
  head: (tools: ReactNode) => ReactNode;
  /** Stands between the head and the messages. */
  children?: ReactNode;
}

/** A conversation with its head, its pins and its picture. */
export function DmPlace(props: DmPlaceProps) {
  const { conversationId, other, head, children, ...conversation } = props;
  const [wanted, setWanted] = useState<{ conversationId: string; messageId: number }>();
  return (
    <DmScene conversationId={conversationId}>
      {head(
        <DmTools
          key={conversationId}
          conversationId={conversationId}
          other={other}
          onJump={(messageId) => setWanted({ conversationId, messageId })}
        />,
      )}
      {children}
      <DmConversation
        {...conversation}
        key={conversationId}
        conversationId={conversationId}
        other={other}
        jump={{
          to: wanted?.conversationId === conversationId ? wanted.messageId : undefined,
          onJumped: () => setWanted(undefined),
        }}
      />
    </DmScene>
  );
}

DmPlace.preload = DmConversation.preload;
