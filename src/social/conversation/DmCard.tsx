import { Volume2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { densAvailable } from '@/core/rooms/roomStore';
import { Button } from '@/core/ui/Button';
import { DEN_INVITE_MIME, type MessageRecord, VOICE_INVITE_MIME } from '@/core/wire/messages';
import { useDenVisitStore } from '@/den/denVisitStore';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import styles from './DmCard.module.css';

type Invitation = Pick<MessageRecord, 'attachmentUrl' | 'attachmentName'>;

/** An invitation that came as a message; nothing for ordinary files. */
export function dmCard(message: MessageRecord): ReactNode {
  if (message.attachmentType === DEN_INVITE_MIME) return <DenCard {...message} />;
  if (message.attachmentType === VOICE_INVITE_MIME) return <VoiceCard {...message} />;
  return null;
}

function DenCard({ attachmentUrl, attachmentName }: Invitation) {
  const ownerId = attachmentUrl?.split(':')[1];
  const isOwn = useAuthStore(({ user }) => !!ownerId && user?.id === ownerId);
  return (
    <Card
      picture="🏡"
      name={attachmentName || 'A cosy den'}
      note="The owner approves each visit to their room"
    >
      {densAvailable ? (
        <Button
          variant="primary"
          disabled={!ownerId}
          onClick={() => {
            const name = attachmentName?.replace(/'s room$/, '') || 'Friend';
            if (ownerId) useDenVisitStore.getState().visit(ownerId, name);
          }}
        >
          {isOwn ? 'Open my room' : 'Ask to enter'}
        </Button>
      ) : (
        <Button disabled title="Rooms are available on the desktop app">
          Open on desktop
        </Button>
      )}
    </Card>
  );
}

function VoiceCard({ attachmentUrl, attachmentName }: Invitation) {
  const [, serverId, channelId] = attachmentUrl?.split(':') ?? [];
  return (
    <Card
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
    </Card>
  );
}

interface CardProps {
  picture: ReactNode;
  name: string;
  note: string;
  /** Its one button. */
  children: ReactNode;
}

function Card({ picture, name, note, children }: CardProps) {
  return (
    <section className={styles.card} aria-label={name}>
      <span className={styles.picture} aria-hidden>
        {picture}
      </span>
      <span className="two grow">
        <b className="cut">{name}</b>
        <small>{note}</small>
      </span>
      {children}
    </section>
  );
}
