import { useAuthStore } from '@/core/auth/authStore';
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { PersonSummary } from '@/core/wire/people';
import { SpeakingAvatar } from './SpeakingAvatar';

type Face = Pick<PersonSummary, 'avatarUrl' | 'accentColor' | 'displayName'>;

/** Someone in voice; of a person who is not known yet only the place is shown. */
export function VoiceFace({ userId, person, base }: { userId: string; person?: Face; base?: string }) {
  const isMe = useAuthStore((state) => state.user?.id === userId);
  return (
    <SpeakingAvatar uid={userId} isMe={isMe} accent={person?.accentColor} base={base}>
      {person?.avatarUrl ? (
        <img className="pic" src={mediaUrl(person.avatarUrl)} alt="" draggable={false} />
      ) : (
        <span aria-hidden>{[...(person?.displayName ?? 'Member')][0]?.toUpperCase()}</span>
      )}
    </SpeakingAvatar>
  );
}
