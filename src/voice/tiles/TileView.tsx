/*
 * Draws one tile with an avatar, a video or an offer to watch a screen, and over it the name and a
 * mark for muted or deafened. What the tile is comes in as a prop, while speaking, a lost link and
 * the mark are read live from the store of the talk. A tile without a peer id is the person's own,
 * and its state is then taken from the store itself. A button carries the presses, while the
 * figure around it takes long presses and the context menu.
 */
import { HeadphoneOff, MicOff, MonitorUp } from 'lucide-react';
import type { CSSProperties, ReactNode } from 'react';
import { type StoreApi, useStore } from 'zustand';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { useLongPress } from '@/core/ui/hooks/useLongPress';
import { ClipButton } from '../clips/ClipButton';
import { VideoTile } from '../controls/VideoTile';
import { isHeardSpeaking, isLinkLost } from '../peerLink';
import type { TalkState } from '../session/talkState';
import styles from './TileView.module.css';
import type { TalkTile } from './talkTiles';

/**
 * Just the reading side of a store, which is all that useStore needs.
 */
export type TalkStateApi = Pick<StoreApi<TalkState>, 'getState' | 'getInitialState' | 'subscribe'>;

interface TileViewProps {
  tile: TalkTile;
  /** `useVoiceStore` or `useCallStore`. */
  talk: TalkStateApi;
  /**
   * Not called while the screen waits to be watched; the press then goes to onWatch.
   */
  onClick: () => void;
  /** Asked for by every press on a screen that is not watched yet. */
  onWatch: () => void;
  /** Opens the menu for this person. */
  onMenu?: (x: number, y: number) => void;
  /** Fills the tile, cutting off what does not fit. */
  cover?: boolean;
  /** The one in the spotlight. */
  large?: boolean;
  /** What stands around it shows who speaks. */
  withoutRing?: boolean;
  className?: string;
  /**
   * Applied after the accent colour, so a value for --c given here wins.
   */
  style?: CSSProperties;
  /** Lies over the picture, such as who is watching. */
  children?: ReactNode;
}

/** A person, or what they show, on the stage of a voice channel or call. */
export function TileView(props: TileViewProps) {
  const { tile, talk, onClick, onWatch, onMenu, cover, large, withoutRing, className, style, children } =
    props;
  const { id, peerId, face, kind, stream, watchable, mirror, showsSpeech } = tile;
  // Worked out inside the selector, so the tile renders again only when the outcome changes, not
  // at every change of the talk.
  const speaking = useStore(talk, ({ peers, speaking: isOwnOn }) => {
    const peer = peerId ? peers[peerId] : undefined;
    // Someone whose peer is not in the store has no ring.
    return !withoutRing && showsSpeech && (peerId ? peer && isHeardSpeaking(peer) : isOwnOn);
  });
  // The person's own tile has no link that could be lost.
  const lost = useStore(talk, ({ peers }) => !!peerId && isLinkLost(peers[peerId]));
  // The handlers go on the figure, and the button inside asks fired whether its click only ends a
  // long press.
  const { handlers, fired } = useLongPress(onMenu);
  const isScreen = kind === 'screen';
  // Held back until the person chooses to watch, which also keeps the clip button away.
  const picture = watchable ? undefined : stream;
  // Someone called Ada sees "Ada (you)" on their own tile.
  const name = face.displayName + (peerId ? '' : ' (you)');
  return (
    <figure
      className={cx(
        styles.tile,
        cover && styles.cover,
        speaking && styles.speaking,
        lost && styles.lost,
        className,
      )}
      style={{ '--c': face.accentColor || undefined, ...style } as CSSProperties}
      data-tile={id}
      data-kind={kind ?? 'person'}
      data-large={large || undefined}
      {...handlers}
      onContextMenu={
        onMenu &&
        ((event) => {
          // Keeps the browser's own menu from opening as well.
          event.preventDefault();
          onMenu(event.clientX, event.clientY);
        })
      }
    >
      <button
        type="button"
        className={styles.press}
        aria-label={isScreen ? `${name}: screen` : name}
        onClick={() => {
          // The end of a long press is no click.
          if (fired()) return;
          // The whole tile does the same as the "Watch Now" button.
          if (watchable) onWatch();
          else onClick();
        }}
      />
      {watchable ? (
        <div className={styles.watch}>
          <MonitorUp aria-hidden />
          <b>{face.displayName} is sharing their screen</b>
          <Button variant="primary" size="s" onClick={onWatch}>
            Watch Now
          </Button>
        </div>
      ) : (
        <Avatar name={face.displayName || '?'} url={face.avatarUrl} color={face.accentColor} />
      )}
      {picture && <VideoTile stream={picture} mirror={mirror} muted remote={!!peerId} />}
      <figcaption className={styles.name}>
        <CutOffMark talk={talk} peerId={peerId} />
        {isScreen && <MonitorUp aria-hidden />}
        <span className="cut">{name}</span>
      </figcaption>
      {picture && isScreen && peerId && (
        <span className={styles.clips}>
          <ClipButton stream={picture} name={face.displayName} talk={talk} />
        </span>
      )}
      {children}
    </figure>
  );
}

/**
 * Shows a single mark beside the name, or nothing when the person is neither deafened nor muted.
 */
function CutOffMark({ talk, peerId }: { talk: TalkStateApi; peerId: string | null }) {
  const mark = useStore(talk, (state) => {
    // The state of the talk has the same two flags as a peer, so it can stand in for the person
    // themselves.
    const person = peerId ? state.peers[peerId] : state;
    // Deafened goes first: whoever is both gets only that mark. The result is a plain string, so
    // other changes in the talk do not render the mark again.
    return person?.deafened ? 'Deafened' : person?.muted ? 'Muted' : null;
  });
  if (!mark) return null;
  return (
    <i className={styles.cutOff} role="img" aria-label={mark}>
      {mark === 'Deafened' ? <HeadphoneOff /> : <MicOff />}
    </i>
  );
}
