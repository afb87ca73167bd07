/*
 * Heads the room with its name, the state of the connection, the theme, the number of people and
 * the way out. The voice store says whether the user is still in this channel, and the visit store
 * who is there and which menu is open. The list of people hangs below the header while `people` is
 * that menu.
 */
import { Armchair, Sofa, Users, X } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { useVoiceStore } from '@/voice/voiceStore';
import type { VisitProps } from '../Visit';
import { useVisitStore } from '../visitStore';
import glass from './glass.module.css';
import { PeopleList } from './PeopleList';
import { ThemeControl } from './ThemeControl';
import { toggleMenu } from './toggleMenu';
import styles from './VisitHeader.module.css';

/**
 * Here it is no more than the second number on the button, as in `3 / 12`.
 */
const CAPACITY = 12;

export function VisitHeader(props: VisitProps) {
  const { channelId, channelName, roomTheme, headerExtras, onClose } = props;
  // Selects the number and not the list, so the header is not drawn anew when people change but
  // their count does not.
  const count = useVisitStore((state) => state.people.length);
  // One field holds the open menu, so opening another one folds this list away.
  const isListed = useVisitStore((state) => state.menu === 'people');
  // Who furnishes a Den may stay after that, for their unsaved changes.
  const hasLeft = useVoiceStore((state) => state.channelId !== channelId);
  const isDen = roomTheme === 'Den';
  // Having left comes first: with three people still listed it says Disconnected. After that the
  // count decides, so 0 reads as Connecting and 1 as Connected.
  return (
    <header className={cx('lounge-ui on-picture', glass.fades, styles.header, isListed && styles.listed)}>
      <div className={glass.pod}>
        <span className={styles.mark}>{isDen ? <Sofa aria-hidden /> : <Armchair aria-hidden />}</span>
        <div className={styles.title}>
          <h2>
            {isDen ? 'Den' : 'Lounge'} <span className="tag">ROOM</span>
          </h2>
          <p className="cut">
            {channelName} · {hasLeft ? 'Disconnected' : count ? 'Connected' : 'Connecting'}
          </p>
        </div>
      </div>
      <ThemeControl channelId={channelId} roomTheme={roomTheme} />
      <span className="grow" />
      {headerExtras && <div className={cx(glass.pod, styles.extras)}>{headerExtras}</div>}
      <div className={glass.pod}>
        <Button
          variant="quiet"
          size="s"
          data-testid="lounge-people"
          aria-label="Who is in this room"
          aria-expanded={isListed}
          onClick={() => toggleMenu('people')}
        >
          <Users className="s" aria-hidden />
          <span className="num">
            {count} / {CAPACITY}
          </span>
        </Button>
        <IconButton
          icon={<X />}
          label="Close lounge"
          title="Return to regular voice view (release the mouse first with Escape)"
          onClick={onClose}
        />
      </div>
      {isListed && <PeopleList {...props} />}
    </header>
  );
}
