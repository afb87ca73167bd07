/*
 * Draws the call at full size, docked or over the window: header, status lines, stage and
 * controls. The parent owns which tile is in focus; here `focusedTile` turns that into the large
 * tile, and presses on the stage go back up through `onFocus`. Kept here are the immersive mode,
 * the open menu and the passing hint. Idle time and immersive mode both hide the system bar on a
 * phone, so taps must tell waking the controls from switching modes.
 */
import { Maximize, Maximize2, Minimize, PanelBottom } from 'lucide-react';
import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { canShareScreen } from '@/core/api/platform';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { isTextField } from '@/core/ui/keepFocus';
import { keepsKeys } from '@/core/ui/window/keepsKeys';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '../callStore';
import { EnableSoundButton } from '../controls/EnableSoundButton';
import { toggleFullscreen, useIsFullscreen } from '../controls/fullscreen';
import { ChannelHearsToo } from '../controls/OtherTalkLine';
import { useCallShortcuts } from '../controls/useCallShortcuts';
import { useHideSystemBar } from '../controls/useHideSystemBar';
import { useHint } from '../controls/useHint';
import { useIdleHide } from '../controls/useIdleHide';
import { CallFocusSource } from '../pip/CallFocusSource';
import type { TalkTile } from '../tiles/talkTiles';
import { UserMenu } from '../userMenu/UserMenu';
import { CallControls } from './CallControls';
import { CallLink } from './CallLink';
import styles from './CallMain.module.css';
import { CallStage } from './CallStage';
import { CallStatusLine } from './CallStatusLine';
import { type Focus, focusedTile } from './focusedTile';
import { SpeechLight } from './SpeechLight';
import { useIsScreenSized } from './useIsScreenSized';

// After a tap, a touch screen leaves whatever was tapped hovered.
const HOVERED = matchMedia('(hover: hover)').matches
  ? '.cv-main :is(.cv-controls, .cv-corner-actions, .cv-strip-btns, .cv-top):hover, '
  : '';
/**
 * Handed to `useIdleHide` as what keeps the controls up. Whatever is expanded counts on every
 * device, hovering only where the pointer can hover.
 */
const KEEPS_CONTROLS = `${HOVERED}.cv-main [aria-expanded="true"]`;

interface CallMainProps {
  tiles: TalkTile[];
  other: PersonSummary;
  isPhone: boolean;
  isDocked: boolean;
  focus: Focus;
  onFocus: (focus: Focus) => void;
}

/** Over the whole window, the call has the keyboard, unless half a sentence is covered: its rest may be on the way. */
function useFocusOverWindow(view: RefObject<HTMLElement | null>, fillsWindow: boolean): void {
  // A layout effect moves the focus before the browser paints. It runs again when a docked call is
  // popped out, since `fillsWindow` changes then.
  useLayoutEffect(() => {
    // A field that holds "See you" keeps the keyboard, while an empty one gives it up, as nothing
    // would be lost.
    const { activeElement: active } = document;
    const isWriting = isTextField(active) && !!(active as HTMLInputElement).value;
    // What floats over the call keeps its keys; a 3D room behind it, with its panels, takes none.
    const keepsFocus = keepsKeys(active) && !active?.closest('[inert]');
    // Focus that is already somewhere inside the call stays where it is.
    if (fillsWindow && !isWriting && !keepsFocus && !view.current?.contains(active))
      view.current?.focus({ preventScroll: true });
  }, [view, fillsWindow]);
}

/** The call at its full size, docked or over the whole window. */
export function CallMain({ tiles, other, isPhone, isDocked, focus, onFocus }: CallMainProps) {
  const view = useRef<HTMLElement>(null);
  const [isImmersive, setImmersive] = useState(false);
  const [menu, setMenu] = useState<{ x: number; y: number }>();
  const [hint, showHint] = useHint();
  // Reduced to a boolean, so that a second picture beside the first does not render the call
  // again.
  const hasVideo = useCallStore(
    ({ selfVideo, selfScreen, videoStreams, screenStreams }) =>
      !!(selfVideo || selfScreen || Object.keys({ ...videoStreams, ...screenStreams }).length),
  );
  const hasPeer = useCallStore(({ peers }) => Object.keys(peers).length > 0);
  // Controls hide only while there is a picture to uncover, and never in a docked call on a phone.
  const isIdle = useIdleHide(hasVideo && !(isPhone && isDocked), KEEPS_CONTROLS);
  // A ref, since it only carries a fact from the pointer going down to the click that follows, and
  // nothing drawn depends on it.
  const pressWoke = useRef(false);
  const large = focusedTile(tiles, focus, isPhone);
  const { toggleMute, toggleCamera, toggleScreen, setDocked } = useCallStore.getState();

  useHideSystemBar(isPhone && !isDocked && (isIdle || isImmersive));
  useFocusOverWindow(view, !isDocked);
  useCallShortcuts(view, true, useCallStore.getState, {
    m: toggleMute,
    v: () => void toggleCamera(),
    s: canShareScreen ? () => void toggleScreen() : undefined,
    Escape: isImmersive ? () => setImmersive(false) : undefined,
  });

  // Another choice of tile ends the immersive mode. On a phone, picking a tile in a docked call
  // also pops the call out; passing null, to show all, leaves it docked.
  function focusOn(tileId: string | null) {
    onFocus(tileId);
    setImmersive(false);
    if (isPhone && isDocked && tileId) setDocked(false);
  }
  // On a desktop a press on the large tile returns to all side by side. On a phone the first press
  // pops a docked call out, and later ones switch the immersive mode.
  function pressLarge() {
    if (!isPhone) onFocus(null);
    else if (isDocked) setDocked(false);
    // A tap that brings the controls back does nothing else.
    else if (!pressWoke.current) setImmersive(!isImmersive);
  }
  function toggleFull() {
    // The whole page: menus and dialogs stand beside the call, not in it.
    if (toggleFullscreen(document.documentElement)) return;
    // Reached when `toggleFullscreen` reports that it did nothing; the immersive mode then takes
    // its place. On the way in, with no tile large, the first one that belongs to a peer is
    // chosen, so that there is something to fill the space.
    if (!isImmersive && !large) onFocus(tiles.find(({ peerId }) => peerId)?.id);
    setImmersive(!isImmersive);
  }

  return (
    <section
      ref={view}
      data-closable
      tabIndex={-1}
      className={cx(
        'cv-main',
        isDocked ? styles.docked : cx('cv-full panel main', styles.full),
        isPhone && 'cv-phone',
        isIdle && 'cv-idle',
        isImmersive && 'cv-immersive',
      )}
      aria-label={`Call with ${other.displayName}`}
      onPointerDownCapture={() => {
        // Noted in the capture phase, before any handler inside the call. By the time of the click
        // the controls may be back and `isIdle` false, and `pressLarge` could no longer tell that
        // this tap woke them.
        pressWoke.current = isIdle;
      }}
    >
      <CallFocusSource
        session="direct"
        stream={(large?.peerId && !large.watchable && large.stream) || null}
      />
      <SpeechLight color={other.accentColor} />
      <header className={cx('cv-top', styles.top)}>
        {!isDocked && <h1 className="cut">{other.displayName}</h1>}
        <CallLink />
        <span className="grow" />
        <div className={cx('cv-corner-actions', styles.corner)}>
          {isDocked ? (
            <IconButton label="Pop out (full window)" icon={<Maximize2 />} onClick={() => setDocked(false)} />
          ) : (
            <WindowButtons onToggleFull={toggleFull} />
          )}
        </div>
      </header>
      <div className={styles.lines}>
        <CallStatusLine name={other.displayName} />
        {hint && <p role="status">{hint}</p>}
        <ChannelHearsToo />
        <EnableSoundButton show={hasPeer} />
      </div>
      <CallStage
        tiles={tiles}
        large={large}
        isPhone={isPhone}
        onLargeClick={pressLarge}
        onFocus={focusOn}
        onMenu={(x, y) => setMenu({ x, y })}
      />
      {menu && <OtherMenu {...menu} other={other} onClose={() => setMenu(undefined)} />}
      <CallControls
        isPhone={isPhone}
        isDocked={isDocked}
        onHint={showHint}
        onUnwatched={() => large?.peerId && large.kind === 'screen' && onFocus(null)}
      />
    </section>
  );
}

function OtherMenu({
  x,
  y,
  other,
  onClose,
}: {
  x: number;
  y: number;
  other: PersonSummary;
  onClose: () => void;
}) {
  // Tells the menu whether the other person shares a screen at the moment.
  const hasStream = useCallStore(({ screenStreams }) => Object.keys(screenStreams).length > 0);
  const { setUserVolume, refreshUserAudio } = useCallStore.getState();
  return (
    <UserMenu
      target={{ x, y, userId: other.id, name: other.displayName, hasStream }}
      onClose={onClose}
      setUserVolume={setUserVolume}
      refreshUserAudio={refreshUserAudio}
    />
  );
}

function WindowButtons({ onToggleFull }: { onToggleFull: () => void }) {
  // In full screen docking is not offered, just the way out. Outside it, the full screen button is
  // left out when the window already has the size of the screen.
  const isFullscreen = useIsFullscreen();
  const isScreenSized = useIsScreenSized();
  return (
    <>
      {!isFullscreen && (
        <IconButton
          label="Dock to conversation"
          icon={<PanelBottom />}
          onClick={() => useCallStore.getState().setDocked(true)}
        />
      )}
      {(isFullscreen || !isScreenSized) && (
        <IconButton
          label={isFullscreen ? 'Exit full screen' : 'Full screen'}
          icon={isFullscreen ? <Minimize /> : <Maximize />}
          onClick={onToggleFull}
        />
      )}
    </>
  );
}
