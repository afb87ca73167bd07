import { Moon, Sofa } from 'lucide-react';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import type { ServerMember } from '@/core/wire/servers';
import styles from './HangingOutSection.module.css';
import { HangingOutStage } from './HangingOutStage';

/**
 * Limits the people shown and also sets the number of placeholders while loading.
 */
const SHOWN = 3;

interface HangingOutSectionProps {
  members: ServerMember[];
  /** Nothing is known of the members yet. */
  isLoading?: boolean;
  /**
   * Ids of the members who are online; bots are left out even when their id is in here.
   */
  online: ReadonlySet<string>;
  /** Whether what moves on the stage may move: it rests while something lies over it. */
  active: boolean;
  onProfile: (person: ServerMember) => void;
  /** Whether characters stand on the stage where the device can draw them. */
  showCharacters?: boolean;
  /**
   * Without it, the button for the room isn't shown.
   */
  onMyRoom?: () => void;
}

/** The first few people who are around. */
export function HangingOutSection(props: HangingOutSectionProps) {
  const { members, isLoading = false, online, active, onProfile, showCharacters = true, onMyRoom } = props;
  // The full list is kept beside the shortened one for the counts: with 5 people online, the head
  // says "5 online", 3 are shown and the foot says "+2 more".
  const people = members.filter(({ id, isBot }) => !isBot && online.has(id));
  const shown = people.slice(0, SHOWN);
  // The stage knows people by id alone, so the record is looked up again here. An id that is no
  // longer among those shown is ignored.
  const open = (id: string) => {
    const person = shown.find((one) => one.id === id);
    if (person) onProfile(person);
  };
  const faces = (
    <div className={styles.faces}>
      {shown.map((person) => (
        <button
          key={person.id}
          type="button"
          title={`View ${person.displayName}'s profile`}
          aria-label={`View ${person.displayName}'s profile`}
          onClick={() => onProfile(person)}
        >
          <Avatar name={person.displayName} url={person.avatarUrl} color={person.accentColor} size={64} />
          <span className="cut">{person.displayName}</span>
        </button>
      ))}
    </div>
  );
  return (
    <section className={styles.section} aria-label="Hanging out">
      <header>
        <i className="pulse" />
        <b>Hanging out</b>
        {!isLoading && <span className="num dim">{people.length} online</span>}
      </header>
      {isLoading ? (
        <div className={styles.faces} aria-hidden>
          {Array.from({ length: SHOWN }, (_, place) => (
            <i className="bone" key={place} />
          ))}
        </div>
      ) : people.length > 0 && showCharacters ? (
        <HangingOutStage
          active={active}
          label="Online members"
          people={shown.map(({ id, displayName, characterAppearance }) => ({
            id,
            displayName,
            appearance: normaliseAppearance(characterAppearance),
          }))}
          onPerson={open}
        >
          {faces}
        </HangingOutStage>
      ) : people.length > 0 ? (
        faces
      ) : (
        <p className={styles.quiet}>
          <Moon aria-hidden />
          <b>A quiet moment</b>
          Your crew appears here when online.
        </p>
      )}
      {people.length > SHOWN && <small>+{people.length - SHOWN} more in the member list</small>}
      {onMyRoom && (
        <Button size="s" onClick={onMyRoom}>
          <Sofa className="s" aria-hidden />
          Open My Room
        </Button>
      )}
    </section>
  );
}
