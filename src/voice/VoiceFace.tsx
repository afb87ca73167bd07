import { mediaUrl } from '@/core/ui/mediaUrl';
import type { PersonSummary } from '@/core/wire/people';
import { SpeakingAvatar } from './SpeakingAvatar';

type Face = Pick<PersonSummary, 'avatarUrl' | 'accentColor' | 'displayName'>;

/** Someone in voice; of a person who is not known yet only the place is shown. */
export function VoiceFace({ userId, person, base }: { userId: string; person?: Face; base?: string }) {
  return (
    <SpeakingAvatar uid={userId} accent={person?.accentColor} base={base}>
      {person?.avatarUrl ? (
        <img className="pic" src={mediaUrl(person.avatarUrl)} alt="" draggable={false} />
      ) : (
        <span aria-hidden>{[...(person?.displayName ?? 'Member')].slice(0, 2).join('').toUpperCase()}</span>
      )}
    </SpeakingAvatar>
  );
}
