import { Eye } from 'lucide-react';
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
const NOBODY: string[] = [];

interface VoiceTileProps {
  tile: TalkTile;
  usersById: ReadonlyMap<string, PersonSummary>;
  actions: TileActions;
  size: 'equal' | 'large' | 'small';
  gridColumn?: string;
}

/** Someone on the stage, and the light they throw on what is behind while they speak. */
export const VoiceTile = memo(function VoiceTile(props: VoiceTileProps) {
  const { tile, usersById, actions, size, gridColumn } = props;
  const { userId, peerId, face, kind } = tile;
  const isScreen = kind === 'screen';
  return (
    <div
      ref={useVoiceMarks(userId)}
      className={styles.place}
      data-size={size}
      data-screen={isScreen || undefined}
      style={{ '--c': face.accentColor || undefined, gridColumn } as CSSProperties}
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
        {isScreen && <Watchers sharerId={userId} usersById={usersById} withFaces={size === 'large'} />}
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
  const ids = useVoiceStore((state) => state.watchers[sharerId] ?? NOBODY);
  if (ids.length === 0) return null;
  const people = ids.map((id) => {
    const person = usersById.get(id);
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

function LostLink({ peerId }: { peerId: string }) {
  const isLost = useVoiceStore(({ peers }) => isLinkLost(peers[peerId]));
  return isLost && <span className={styles.lost}>Reconnecting…</span>;
}
