import {
  HeadphoneOff,
  Headphones,
  Maximize2,
  MessageSquare,
  Mic,
  MicOff,
  MonitorUp,
  Phone,
} from 'lucide-react';
import { type CSSProperties, type PointerEvent, type Ref, useRef } from 'react';
import { sendPageEvent } from '@/core/pageEvents';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import { useFocusTakeover } from '@/core/ui/focusReturn';
import { IconButton } from '@/core/ui/IconButton';
import { keepFocus } from '@/core/ui/keepFocus';
import { goOnInRoom } from '@/core/ui/keepFocusIn';
import { dropSecondClick } from '@/core/ui/secondPress';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '../callStore';
import { VideoTile } from '../controls/VideoTile';
import { CallPipButton } from '../pip/CallPipButton';
import type { TalkTile } from '../tiles/talkTiles';
import styles from './MiniCall.module.css';
import { MINI_EDGES, type MiniBox, type MiniEdge, movedBox, resizedBox } from './miniBox';
import { startDrag } from './startDrag';

const DRAG_AFTER_PX = 5;

interface MiniCallProps {
  tiles: TalkTile[];
  other: PersonSummary;
  isPhone: boolean;
  /** Where the person has put it; null for its own place. */
  box: MiniBox | null;
  onBox: (box: MiniBox) => void;
}

/** The call in a small window over whatever else one does. */
export function MiniCall({ tiles, other, isPhone, box, onBox }: MiniCallProps) {
  const mini = useRef<HTMLElement>(null);
  const bar = useRef<HTMLDivElement>(null);
  useFocusTakeover(bar);
  // A 3D room behind it has buttons of its own, which say that camera and screen are off: for the room, they are.
  const isSeen = useCallStore(
    ({ cameraOn, screenOn, peers }) => (cameraOn || screenOn) && Object.keys(peers).length > 0,
  );
  const otherLeft = useCallStore((state) => state.otherLeft);
  const shown =
    tiles.find(({ peerId, kind }) => peerId && kind === 'screen') ?? tiles.find(({ peerId }) => peerId);

  function start(event: PointerEvent, change: (from: MiniBox, dx: number, dy: number) => MiniBox): void {
    const rect = mini.current?.getBoundingClientRect();
    if (!rect) return;
    const from = { left: rect.left, top: rect.top, width: rect.width, height: rect.height };
    startDrag(event, { afterPx: DRAG_AFTER_PX, onMove: (dx, dy) => onBox(change(from, dx, dy)) });
  }
  function startMoving(event: PointerEvent): void {
    if ((event.target as Element).closest('button:not(.call-mini-stage)')) return;
    // Above a phone's windows, it is a low bar, and would stay as low once they are closed.
    if (isPhone && document.querySelector('body > .scrim')) return;
    start(event, (from, dx, dy) => movedBox(from, dx, dy, viewport()));
  }
  function startResizing(event: PointerEvent, edge: MiniEdge): void {
    event.stopPropagation();
    start(event, (from, dx, dy) => resizedBox(from, edge, dx, dy, viewport()));
  }

  return (
    <aside
      ref={mini}
      data-closable
      className={cx(styles.mini, isPhone && styles.phone, box && 'moved')}
      style={box ? placeOf(box) : undefined}
      aria-label={`Call with ${other.displayName}`}
      onKeyDown={goOnInRoom}
      // On a phone, it comes down under the finger that chooses a channel with buttons above.
      onClickCapture={dropSecondClick}
      onPointerDown={startMoving}
      onPointerMove={hold}
      onPointerLeave={({ currentTarget }) => currentTarget.style.removeProperty('--held')}
    >
      <button
        type="button"
        className={cx('call-mini-stage', styles.stage)}
        title="Click to expand · drag to move"
        onClick={expand}
      >
        {shown?.stream && !shown.watchable ? (
          <VideoTile stream={shown.stream} muted remote />
        ) : (
          <Avatar name={other.displayName} url={other.avatarUrl} color={other.accentColor} size={72} />
        )}
        <b>
          <span className="cut">{other.displayName}</span>
          {otherLeft ? ' left' : isSeen && ' sees you'}
        </b>
      </button>
      {shown?.watchable && <WatchButton name={other.displayName} streamId={shown.stream?.id} />}
      <MiniBar ref={bar} />
      {MINI_EDGES.map((edge) => (
        <i
          key={edge}
          className={styles.handle}
          data-edge={edge}
          onPointerDown={(event) => startResizing(event, edge)}
        />
      ))}
    </aside>
  );
}

/**
 * It stands on the message field, which becomes lower as soon as a file has gone out. "Mute" and "Leave call" stay
 * where the mouse rests.
 */
function hold({ currentTarget }: PointerEvent<HTMLElement>): void {
  currentTarget.style.setProperty('--held', getComputedStyle(currentTarget).bottom);
}

/** To where it was minimized from, else to the full window: here there is no conversation to dock in. */
function expand(): void {
  const { minimized, toggleMinimize, setDocked } = useCallStore.getState();
  if (minimized) toggleMinimize();
  else setDocked(false);
}

const viewport = () => ({ width: window.innerWidth, height: window.innerHeight });

/** The browser's window may become smaller, also while the call is shown elsewhere, and must not leave it outside. */
const placeOf = ({ left, top, width, height }: MiniBox): CSSProperties => ({
  width,
  height,
  left: `clamp(0px, ${left}px, 100vw - ${width}px)`,
  top: `clamp(0px, ${top}px, var(--lowest, 100dvh) - ${height}px)`,
});

function WatchButton({ name, streamId }: { name: string; streamId?: string }) {
  function watch() {
    const { watchScreenAudio, setDocked } = useCallStore.getState();
    if (streamId) watchScreenAudio(streamId);
    setDocked(false);
  }
  return (
    <button type="button" className={cx('btn primary sm', styles.watch)} onClick={watch}>
      <MonitorUp aria-hidden /> Watch {name}'s screen
    </button>
  );
}

/** On a phone, for a call at its full size: an open window hides its own buttons, and these stand above that. */
export function CallAboveWindows({ other }: Pick<MiniCallProps, 'other'>) {
  return (
    <aside
      data-closable
      className={cx(styles.mini, styles.phone, styles.spare)}
      aria-label={`Call with ${other.displayName}`}
    >
      <MiniBar />
    </aside>
  );
}

function MiniBar({ ref }: { ref?: Ref<HTMLDivElement> }) {
  const muted = useCallStore((state) => state.muted);
  const deafened = useCallStore((state) => state.deafened);
  const conversationId = useCallStore((state) => state.conversationId);
  const { toggleMute, toggleDeafen, setDocked, endCall } = useCallStore.getState();
  return (
    <div
      ref={ref}
      className={styles.bar}
      role="toolbar"
      aria-label="Call controls"
      tabIndex={-1}
      // Whoever goes on with a game beside it would unmute themselves with the next space.
      onMouseDown={keepFocus}
    >
      <IconButton
        size="s"
        label={muted ? 'Unmute' : 'Mute'}
        icon={muted ? <MicOff /> : <Mic />}
        danger={muted}
        onClick={toggleMute}
      />
      <IconButton
        size="s"
        label={deafened ? 'Undeafen' : 'Deafen'}
        icon={deafened ? <HeadphoneOff /> : <Headphones />}
        danger={deafened}
        onClick={toggleDeafen}
      />
      {conversationId && (
        <IconButton
          size="s"
          label="Open direct message"
          icon={<MessageSquare />}
          onClick={() => {
            setDocked(true);
            sendPageEvent('velmora:open-dm', conversationId);
          }}
        />
      )}
      <IconButton size="s" label="Expand call" icon={<Maximize2 />} onClick={() => setDocked(false)} />
      {/* It comes and goes with the other's picture, and moves none of the rest from under a press. */}
      <CallPipButton session="direct" className="sm" />
      <span className="grow" />
      <IconButton
        size="s"
        label="Leave call"
        icon={<Phone />}
        className={styles.hang}
        // On a phone, it comes up under the finger that opens a window.
        onClickCapture={dropSecondClick}
        onClick={() => void endCall()}
      />
    </div>
  );
}
