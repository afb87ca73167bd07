/*
 * Shows a person's profile in a dialog, as a card with two tabs. The card stands beside the anchor
 * rectangle, or where the stylesheet puts it on a phone or without an anchor. Its measured size
 * and the anchor go through placeCard into state and come back as an inline style, so the card is
 * placed anew whenever its size or the window's changes. The chosen tab decides what is mounted:
 * the card body with its ways to write, edit and call, or the activity sheet.
 */
import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { Dialog } from '@/core/ui/Dialog';
import { useHidesPage } from '@/core/ui/hooks/useCoversPage';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { moveAmongTabs } from '@/core/ui/moveByArrows';
import { isOwnDoing, settlePlace } from '@/core/ui/settleMoved';
import { ProfileCardBody, type ProfilePerson } from './ProfileCardBody';
import styles from './ProfileOverlay.module.css';
import { ProfileSheet } from './ProfileSheet';
import { placeCard } from './placeBeside';
import { useKnownProfileExtras } from './profileExtras';
import { profileParts } from './profileParts';
import { StatusPicker } from './StatusPicker';

const GAP_PX = 8;
const TABS = ['Profile', 'Activity'] as const;
type Tab = (typeof TABS)[number];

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
  // On a phone, it lies over the newest messages.
  useHidesPage(isPhone && 'all');
  const card = useRef<HTMLDivElement>(null);
  // The effect behind this compares the rectangle by identity, so a new DOMRect on every render
  // would set up the observer anew each time.
  const place = usePlace(card, isPhone ? null : props.anchorRect);
  // The tab outlasts a change of person while the overlay stays mounted, whereas Activity is keyed
  // by the person's id and then starts afresh.
  const [tab, setTab] = useState<Tab>('Profile');
  return (
    <Dialog
      title={`Profile of ${person.displayName}`}
      hideHeader
      bare
      mark="profile-overlay"
      className={styles.frame}
      onClose={onClose}
    >
      <div
        ref={card}
        className={cx(styles.card, place && styles.anchored)}
        style={place}
        data-beside={place && ''}
      >
        <div className={cx('seg', styles.tabs)} role="tablist" onKeyDown={moveAmongTabs}>
          {TABS.map((name) => (
            <button
              key={name}
              type="button"
              role="tab"
              aria-selected={name === tab}
              tabIndex={name === tab ? 0 : -1}
              className={cx(name === tab && 'on')}
              onClick={() => setTab(name)}
            >
              {name}
            </button>
          ))}
        </div>
        {tab === 'Activity' ? (
          <Activity key={person.id} person={person} onClose={onClose} />
        ) : (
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
                // The result is not awaited, so the card closes at once even if a promise is still
                // pending.
                onMessage(userId);
                onClose();
              })
            }
            onCalled={onClose}
          />
        )}
      </div>
    </Dialog>
  );
}

/**
 * Reads only the extras that are already known and starts no loading for them. Without a
 * registered ActivityTab the sheet shows its cover above an empty body.
 */
function Activity({ person, onClose }: Pick<ProfileOverlayProps, 'person' | 'onClose'>) {
  const { ActivityTab } = profileParts;
  return (
    <ProfileSheet
      person={person}
      extras={useKnownProfileExtras(person.id)}
      interactive
      className={styles.history}
    >
      {ActivityTab && <ActivityTab userId={person.id} onClose={onClose} />}
    </ProfileSheet>
  );
}

/** Keeps the card beside its anchor while either its size or the window's changes. */
function usePlace(card: RefObject<HTMLDivElement | null>, anchor: DOMRect | null | undefined) {
  const [place, setPlace] = useState<{ left: number; top: number }>();
  useLayoutEffect(() => {
    const element = card.current;
    // When the anchor goes, as when the window narrows to a phone's width, the old place is
    // cleared so that the stylesheet applies again.
    if (!element || !anchor) {
      setPlace(undefined);
      return;
    }
    // Undefined until the first placing, which therefore does not count as a move.
    let top: number | undefined;
    const update = () => {
      const size = { width: element.offsetWidth, height: element.offsetHeight };
      // With an anchor at left 900 and top 600, a card of 320 by 400 and a window of 1280 by 800,
      // left is 900 - 320 - 8 = 572. The card would end at 1000, below 792, so it goes above: 600
      // - 400 - 8 = 192. Grown to a height of 500, it moves up to 92.
      const next = placeCard(anchor, size, GAP_PX, { width: innerWidth, height: innerHeight });
      // As it grows by what it has loaded, it moves up: "Call" and "Video" come where "Profile" and "Activity" were.
      if (top !== undefined && top !== next.top && !isOwnDoing())
        settlePlace(element.getBoundingClientRect());
      top = next.top;
      // Handing back the old object when nothing moved lets React skip the render.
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
