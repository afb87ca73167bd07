/*
 * Draws one tile of the stage: a place in the grid that carries the person's accent colour and
 * speech marks, and in it a `TileView` with the picture and its badges. The parent decides size
 * and placement and hands in the actions, while the watchers of a screen and the state of a
 * connection are read from the voice store by small components of their own. So a change to those
 * redraws the badge and not the tile around it.
 */
import { Eye, Maximize2, Minimize2 } from 'lucide-react';
import { type CSSProperties, memo } from 'react';
import { Faces } from '@/core/ui/Avatar';
import type { PersonSummary } from '@/core/wire/people';
import { isLinkLost } from '../peerLink';
import { TileView } from '../tiles/TileView';
import type { TalkTile } from '../tiles/talkTiles';
import { useVoiceMarks } from '../voiceMarks';
import { useVoiceStore } from '../voiceStore';
import type { TileActions } from './useStage';
import styles from './VoiceTile.module.css';

const MAX_FACES = 3;
/**
 * One shared array for everybody without watchers. A new `[]` from the selector would count as a
 * changed value each time the store is read, and so cause needless or even endless redraws.
 */
const NOBODY: string[] = [];

interface VoiceTileProps {
  tile: TalkTile;
  usersById: ReadonlyMap<string, PersonSummary>;
  actions: TileActions;
  size: 'equal' | 'large' | 'small';
  gridColumn?: string;
  /** Towards which edge of its cell it stands. */
  lean?: CSSProperties['alignSelf'];
}

/** Someone on the stage, and the light they throw on what is behind while they speak. */
export const VoiceTile = memo(function VoiceTile(props: VoiceTileProps) {
  const { tile, usersById, actions, size, gridColumn, lean } = props;
  // Without a `peerId` there is no connection to tell of, so such a tile gets neither a menu nor
  // the mark for a lost link.
  const { userId, peerId, face, kind } = tile;
  const isScreen = kind === 'screen';
  return (
    <div
      ref={useVoiceMarks(userId)}
      className={styles.place}
      data-size={size}
      data-screen={isScreen || undefined}
      data-shows-speech={tile.showsSpeech || undefined}
      style={{ '--c': face.accentColor || undefined, gridColumn, alignSelf: lean } as CSSProperties}
    >
      <TileView
        tile={tile}
        talk={useVoiceStore}
        withoutRing
        className={styles.tile}
        cover={kind === 'camera' && size !== 'large'}
        onClick={() => actions.toggleSpotlight(tile)}
        onWatch={() => actions.watch(tile)}
        onMenu={peerId ? (x, y) => actions.openMenu(tile, x, y) : undefined}
      >
        {isScreen && <span className={`tag live ${styles.live}`}>LIVE</span>}
        {isScreen && (
          <span className={styles.corner}>
            <Watchers sharerId={userId} usersById={usersById} withFaces={size === 'large'} />
            {!tile.watchable && <SizeMark isLarge={size === 'large'} />}
          </span>
        )}
        {peerId && <LostLink peerId={peerId} />}
      </TileView>
    </div>
  );
});

interface WatchersProps {
  sharerId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
  withFaces: boolean;
}

function Watchers({ sharerId, usersById, withFaces }: WatchersProps) {
  // Follows the list of this one sharer, so watchers of other screens do not redraw it as long as
  // the list stays the same array.
  const ids = useVoiceStore((state) => state.watchers[sharerId] ?? NOBODY);
  if (ids.length === 0) return null;
  const people = ids.map((id) => {
    const person = usersById.get(id);
    // Someone missing from `usersById` still counts and is listed as "Member". With five watchers
    // the large tile shows at most three faces, yet the number and the title cover all five.
    return { id, name: person?.displayName ?? 'Member', url: person?.avatarUrl, color: person?.accentColor };
  });
  return (
    <span className={styles.watchers} title={`Watching: ${people.map(({ name }) => name).join(', ')}`}>
      <Eye className="s" aria-hidden />
      {withFaces && <Faces people={people} max={MAX_FACES} size={20} />}
      <span className="num">{ids.length}</span>
    </span>
  );
}

/** Says what a press on the screen does. The whole tile is the button. */
function SizeMark({ isLarge }: { isLarge: boolean }) {
  return (
    <span className={styles.size} aria-hidden>
      {isLarge ? <Minimize2 /> : <Maximize2 />}
      {!isLarge && <span>Enlarge</span>}
    </span>
  );
}

function LostLink({ peerId }: { peerId: string }) {
  // The question is answered inside the selector, so store changes that leave the answer as it was
  // cause no redraw.
  const isLost = useVoiceStore(({ peers }) => isLinkLost(peers[peerId]));
  return isLost && <span className={styles.lost}>Reconnecting…</span>;
}
