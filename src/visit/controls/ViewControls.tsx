/*
 * Draws the corner of the room that holds the camera views, the screen controls and the keyboard
 * guide. It keeps no state of its own: a press calls the scene, sets the visit store or toggles
 * the shared menu, and the buttons are lit from what the store says afterwards.
 */
import { Eye, Keyboard, MapIcon, Scan } from 'lucide-react';
import type { ReactNode, RefObject } from 'react';
import { useShallow } from 'zustand/shallow';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import type { PersonSummary } from '@/core/wire/people';
import type { Visit } from '../startVisit';
import { useVisitStore } from '../visitStore';
import glass from './glass.module.css';
import { KeyboardGuide } from './KeyboardGuide';
import { keysToRoom } from './keysToRoom';
import { ScreenControls } from './ScreenControls';
import { toggleMenu } from './toggleMenu';
import styles from './ViewControls.module.css';

/**
 * All three go on to `ScreenControls`; nothing else here reads them.
 */
interface ViewControlsProps {
  visit: RefObject<Visit | null>;
  userId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
}

/** From where the room is seen, what is on its television, and which keys there are. */
export function ViewControls(props: ViewControlsProps) {
  // The selector builds a new object at each call. `useShallow` compares its fields instead, so
  // that a change elsewhere in the store does not count as one here.
  const { scene, view, isSeated, isFirstPerson, tvFocused, menu } = useVisitStore(
    useShallow(({ scene, view, isSeated, isFirstPerson, tvFocused, menu }) => ({
      scene,
      view,
      isSeated,
      isFirstPerson,
      tvFocused,
      menu,
    })),
  );
  // While the television has the focus, neither Focus nor Overview is lit, though `view` keeps its
  // value: `overview` with `tvFocused` true gives false.
  const isOn = (which: typeof view) => view === which && !tvFocused;
  return (
    <div className={cx('lounge-ui room-corner', glass.fades, styles.corner)}>
      {menu === 'keys' && <KeyboardGuide />}
      <ScreenControls {...props} />
      <div className={styles.row}>
        <fieldset className={glass.pod} aria-label="Camera view">
          {isSeated && (
            <>
              <ViewButton icon={<Scan />} isOn={isOn('follow')} onClick={() => scene?.setView('follow')}>
                Focus
              </ViewButton>
              <ViewButton
                icon={<MapIcon />}
                isOn={isOn('overview')}
                onClick={() => scene?.setView('overview')}
              >
                Overview
              </ViewButton>
            </>
          )}
          <ViewButton
            icon={<Eye />}
            title="First person view (V)"
            testId="first-person-toggle"
            isOn={isFirstPerson}
            onClick={() => {
              // Unlike the two views above, this one is set in the store without a call to the
              // scene. The press then gives the keyboard back to the room, unless a text field has
              // it.
              useVisitStore.setState({ isFirstPerson: !isFirstPerson });
              keysToRoom();
            }}
          >
            First person
          </ViewButton>
        </fieldset>
        <div className={glass.pod}>
          <IconButton
            icon={<Keyboard />}
            label="Keyboard guide"
            aria-expanded={menu === 'keys'}
            onClick={() => toggleMenu('keys')}
          />
        </div>
      </div>
    </div>
  );
}

/**
 * `children` is a string and not any node, because it serves as the tooltip too where no `title`
 * is given.
 */
interface ViewButtonProps {
  icon: ReactNode;
  isOn: boolean;
  title?: string;
  testId?: string;
  onClick: () => void;
  children: string;
}

const ViewButton = ({ icon, isOn, title, testId, onClick, children }: ViewButtonProps) => (
  <Button
    variant="quiet"
    size="s"
    className={cx(styles.view, isOn && styles.on)}
    aria-pressed={isOn}
    title={title ?? children}
    data-testid={testId}
    onClick={onClick}
  >
    {icon}
    <span>{children}</span>
  </Button>
);
