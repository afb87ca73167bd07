/*
 * Turns a message whose attachment type marks an invitation into a card with a button. The
 * attachment's address carries ids between colons instead of a file's location, and its name
 * carries the words to show. A button acts only when the ids it needs are there.
 */
import { Volume2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { DenInviteCard, InviteCard } from '@/chat/embeds/InviteCard';
import { useAuthStore } from '@/core/auth/authStore';
import { Button } from '@/core/ui/Button';
import { DEN_INVITE_MIME, type MessageRecord, VOICE_INVITE_MIME } from '@/core/wire/messages';
import { useDenVisitStore } from '@/den/denVisitStore';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';

type Invitation = Pick<MessageRecord, 'attachmentUrl' | 'attachmentName'>;

/** An invitation that came as a message; nothing for ordinary files. */
export function dmCard(message: MessageRecord): ReactNode {
  if (message.attachmentType === DEN_INVITE_MIME) return <DenCard {...message} />;
  if (message.attachmentType === VOICE_INVITE_MIME) return <VoiceCard {...message} />;
  return null;
}

function DenCard({ attachmentUrl, attachmentName }: Invitation) {
  // The second part is the owner: 'x:42' gives '42'. Without an address or a colon it is
  // undefined, and the card gets no onEnter.
  const ownerId = attachmentUrl?.split(':')[1];
  // Without the first check, a missing owner and a missing user would be equal, and the room would
  // count as one's own.
  const isOwn = useAuthStore(({ user }) => !!ownerId && user?.id === ownerId);
  // "Ben's room" gives 'Ben'; a missing name, or one that is nothing but the ending, gives
  // 'Friend'.
  const name = attachmentName?.replace(/'s room$/, '') || 'Friend';
  return (
    <DenInviteCard
      name={attachmentName}
      action={isOwn ? 'Open my room' : 'Ask to enter'}
      onEnter={ownerId ? () => void useDenVisitStore.getState().visit(ownerId, name) : undefined}
    />
  );
}

function VoiceCard({ attachmentUrl, attachmentName }: Invitation) {
  // 'x:s1:c7' gives 's1' and 'c7'. With either one missing the button is disabled.
  const [, serverId, channelId] = attachmentUrl?.split(':') ?? [];
  return (
    <InviteCard
      picture={<Volume2 />}
      name={attachmentName || 'a voice channel'}
      note="Sent an invite to join voice"
    >
      <Button
        variant="primary"
        disabled={!serverId || !channelId}
        onClick={() => serverId && channelId && useVoiceInviteStore.getState().go(serverId, channelId)}
      >
        Join
      </Button>
    </InviteCard>
  );
}
