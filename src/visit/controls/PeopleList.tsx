/*
 * Lists who is in the room, with the buttons that fit each person. One's own row has the tricks of
 * one's pet, if there is one; the others' rows offer sending one's pet after them, caring for
 * theirs and, in one's own den, removing them. The people and the session come from the visit
 * store, names and pictures from usersById. Each button calls the session, and does nothing while
 * there is none.
 */
import type { ReactNode } from 'react';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import { settleMoved } from '@/core/ui/settleMoved';
import type { RoomAvatar } from '@/core/wire/lounge';
import type { VisitProps } from '../Visit';
import { useVisitStore } from '../visitStore';
import glass from './glass.module.css';
import styles from './PeopleList.module.css';

type PeopleListProps = Pick<VisitProps, 'userId' | 'usersById' | 'channelId' | 'den'>;

export function PeopleList({ userId, usersById, channelId, den }: PeopleListProps) {
  const people = useVisitStore((state) => state.people);
  const session = useVisitStore((state) => state.session);
  // The pet is looked up on the person's own avatar among the people, so its buttons are missing
  // until that avatar is in the list.
  const hasPet = !!people.find((person) => person.userId === userId)?.appearance?.pet;
  // A den's channel has its owner's user id as its own, so comparing the two is enough to tell the
  // owner.
  const ownsDen = !!den && channelId === userId;

  // Following takes a user id, and null calls the pet back to its owner.
  function ownPet() {
    return (
      <fieldset aria-label="Your pet's tricks">
        <Trick label="Sit" id="pet-sit" onClick={() => session?.petTrick('sit')}>
          🐾
        </Trick>
        <Trick label="Roll over" id="pet-roll" onClick={() => session?.petTrick('roll')}>
          🌀
        </Trick>
        <Trick label="Spin" id="pet-spin" onClick={() => session?.petTrick('spin')}>
          💫
        </Trick>
        <Trick label="Pet follows you again" id="pet-follow-me" onClick={() => session?.petFollow(null)}>
          🏠
        </Trick>
      </fieldset>
    );
  }
  // Two different pets matter here: hasPet is about one's own, appearance about the other
  // person's.
  function forOther({ userId: id, appearance }: RoomAvatar) {
    return (
      <>
        {hasPet && (
          <Trick label="Send your pet to follow them" id="pet-follow" onClick={() => session?.petFollow(id)}>
            🐕
          </Trick>
        )}
        {appearance?.pet && (
          <>
            <Trick label="Pet their pet" id="lounge-pet" onClick={() => session?.petAction(id, 'pet')}>
              🐾
            </Trick>
            <Trick label="Feed their pet" id="lounge-feed" onClick={() => session?.petAction(id, 'feed')}>
              🍖
            </Trick>
          </>
        )}
        {ownsDen && (
          <button
            type="button"
            className="btn quiet sm"
            data-testid="lounge-remove"
            onClick={() => session?.removeFromRoom(id)}
          >
            Remove
          </button>
        )}
      </>
    );
  }

  return (
    <ul
      ref={settleMoved}
      className={cx(glass.panel, styles.list)}
      aria-label="People in this room"
      data-keeps-keys
    >
      {people.map((person) => {
        // Someone not in the map gets an empty object, so the default name applies and the picture
        // and colour stay undefined.
        const { displayName = 'Someone', avatarUrl, accentColor } = usersById.get(person.userId) ?? {};
        // This goes by user while rows are keyed by connection, so one user with two connections
        // would get two rows, both marked as oneself.
        const isSelf = person.userId === userId;
        return (
          <li key={person.connectionId}>
            <Avatar name={displayName} url={avatarUrl} color={accentColor} size={30} />
            <span className="cut grow">
              {displayName}
              {isSelf && ' (you)'}
            </span>
            {isSelf ? hasPet && ownPet() : forOther(person)}
          </li>
        );
      })}
    </ul>
  );
}

interface TrickProps {
  label: string;
  id: string;
  onClick: () => void;
  children: ReactNode;
}

/**
 * The content is just an emoji, so the label serves as both tooltip and accessible name. The id
 * becomes a test id, not the element's id.
 */
const Trick = ({ label, id, onClick, children }: TrickProps) => (
  <button type="button" className="ib sm" title={label} aria-label={label} data-testid={id} onClick={onClick}>
    {children}
  </button>
);
