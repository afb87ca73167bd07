import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { Dialog } from '@/core/ui/Dialog';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { ProfileCardBody, type ProfilePerson } from './ProfileCardBody';
import { placeBeside } from './placeBeside';
import { StatusPicker } from './StatusPicker';

const GAP_PX = 8;

interface ProfileOverlayProps {
  person: ProfilePerson;
  isSelf: boolean;
  /** The element that it belongs to; without one it keeps its place in the stylesheet. */
  anchorRect?: DOMRect | null;
  onEdit?: () => void;
  /** Without it the card offers no way to write. */
  onMessage?: (userId: string) => unknown;
  onClose: () => void;
}

/** A person's profile, with what one can do about them. */
export function ProfileOverlay(props: ProfileOverlayProps) {
  const { person, isSelf, onEdit, onMessage, onClose } = props;
  const isPhone = useMediaQuery();
  const card = useRef<HTMLDivElement>(null);
  const place = usePlace(card, isPhone ? null : props.anchorRect);
  return (
    <Dialog
      title={`Profile of ${person.displayName}`}
      hideHeader
      bare
      mark="profile-overlay"
      onClose={onClose}
    >
      <div ref={card} className={cx('profile profile-card', place && 'anchored')} style={place}>
        <ProfileCardBody
          person={person}
          isSelf={isSelf}
          statusControl={isSelf && <StatusPicker />}
          onEdit={
            onEdit &&
            (() => {
              onClose();
              onEdit();
            })
          }
          onMessage={
            onMessage &&
            ((userId) => {
              onMessage(userId);
              onClose();
            })
          }
        />
      </div>
    </Dialog>
  );
}

/** Keeps the card beside its anchor while either its size or the window's changes. */
function usePlace(card: RefObject<HTMLDivElement | null>, anchor: DOMRect | null | undefined) {
  const [place, setPlace] = useState<{ left: number; top: number }>();
  useLayoutEffect(() => {
    const element = card.current;
    if (!element || !anchor) {
      setPlace(undefined);
      return;
    }
    const update = () => {
      const size = { width: element.offsetWidth, height: element.offsetHeight };
      const next = placeBeside(anchor, size, GAP_PX, { width: innerWidth, height: innerHeight });
      setPlace((old) => (old?.left === next.left && old.top === next.top ? old : next));
    };
    update();
    const observer = new ResizeObserver(update);
    observer.observe(element);
    window.addEventListener('resize', update);
    return () => {
      observer.disconnect();
      window.removeEventListener('resize', update);
    };
  }, [card, anchor]);
  return place;
}
