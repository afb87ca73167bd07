import { type ReactNode, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { cx } from '@/core/ui/cx';
import { useArrival } from '@/core/ui/hooks/useArrival';
import { isProfileOpen, openProfile } from './OpenProfile';
import styles from './ProfileTrigger.module.css';
import type { ProfilePerson } from './profile/ProfileCardBody';
import { placeBeside } from './profile/placeBeside';
import { ProfileCardBody } from './profilePieces';

const REST_MS = 350;
const GAP_PX = 10;
/** The placement counts on this size; a smaller card stands in its corner. */
const CARD = { width: 280, height: 360 };

interface ProfileTriggerProps {
  person: ProfilePerson;
  isSelf: boolean;
  onEdit?: () => void;
  onMessage?: (userId: string) => unknown;
  /** Names a trigger without words of its own. */
  label?: string;
  className?: string;
  children: ReactNode;
}

/** Makes a person's avatar, name or row show their profile: a glance while the pointer rests, all of it on a click. */
export function ProfileTrigger(props: ProfileTriggerProps) {
  const { person, isSelf, onEdit, onMessage } = props;
  const [glance, setGlance] = useState<{ left: number; top: number }>();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  function leave() {
    clearTimeout(timer.current);
    setGlance(undefined);
  }
  useEffect(() => () => clearTimeout(timer.current), []);

  const arrival = useArrival(({ pointerType, currentTarget }) => {
    clearTimeout(timer.current);
    // A finger that enters is about to tap.
    if (pointerType === 'touch') return;
    // The card's code arrives while the pointer rests.
    ProfileCardBody.preload();
    timer.current = setTimeout(() => {
      if (isProfileOpen()) return;
      const view = { width: innerWidth, height: innerHeight };
      setGlance(placeBeside(currentTarget.getBoundingClientRect(), CARD, GAP_PX, view));
    }, REST_MS);
  });

  return (
    <>
      <button
        type="button"
        className={props.className}
        aria-label={props.label}
        aria-haspopup="dialog"
        {...arrival}
        onPointerLeave={leave}
        onClick={(event) => {
          event.stopPropagation();
          leave();
          const anchorRect = event.currentTarget.getBoundingClientRect();
          openProfile({ person, isSelf, onEdit, onMessage, anchorRect });
        }}
      >
        {props.children}
      </button>
      {glance &&
        createPortal(
          // The same is a click away, so screen readers are spared a card that comes and goes.
          <div className={cx('float', styles.glance)} style={glance} aria-hidden>
            <ProfileCardBody person={person} isSelf={isSelf} interactive={false} />
          </div>,
          document.body,
        )}
    </>
  );
}
