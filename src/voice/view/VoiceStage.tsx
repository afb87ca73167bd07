/*
 * Draws the people of a voice channel, either as a grid of equal tiles or as one large tile with
 * the others in a strip that can be hidden. Who is there and who is large comes from `useStage`
 * through the `stage` prop; only whether the strip shows is kept here. Column count and placement
 * come from the functions of `stageGrid`, and go to the stylesheet as custom properties and to the
 * tiles as props.
 */
import { ChevronDown, ChevronUp, UserPlus } from 'lucide-react';
import { type CSSProperties, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import type { PersonSummary } from '@/core/wire/people';
import { GlidingTiles } from '../tiles/GlidingTiles';
import { tileKey } from '../tiles/talkTiles';
import { gridColumnOf, leanOf, stageColumns } from './stageGrid';
import type { Stage } from './useStage';
import styles from './VoiceStage.module.css';
import { VoiceTile } from './VoiceTile';

interface VoiceStageProps {
  stage: Stage;
  usersById: ReadonlyMap<string, PersonSummary>;
  onInvite: () => void;
}

/** Everybody side by side, or one of them large over a strip of the others. */
export function VoiceStage({ stage: { people, large, actions }, usersById, onInvite }: VoiceStageProps) {
  const stage = useRef<HTMLDivElement>(null);
  const isPhone = useMediaQuery();
  // In a low window, as on a phone held sideways, the others would leave the large one next to no height.
  const isLow = useMediaQuery('(max-height: 500px)');
  // Stays undefined until the toggle is first pressed, so up to then the strip follows the
  // window's height: hidden when low, shown otherwise. After a press the person's choice holds,
  // even if the height changes.
  const [isStripShown = !isLow, setStripShown] = useState<boolean>();
  const shown = large && !isStripShown ? [large] : people;
  // This is -1 on an empty stage, so neither the toggle nor the invitation shows there.
  const others = people.length - 1;
  const columns = stageColumns(people.length, isPhone);
  // Becomes another string as soon as the large tile, the column count or the order of the shown
  // tiles changes. With nobody large the first part is empty: ada and ben in two columns give
  // ",2,ada,ben".
  const arrangement = [large?.id, columns, ...shown.map(({ id }) => id)].join();

  return (
    <GlidingTiles stage={stage} arrangement={arrangement}>
      <div
        ref={stage}
        className={cx(styles.stage, large ? styles.spotlit : styles.grid)}
        data-count={people.length}
        data-strip={(others > 0 && isStripShown) || undefined}
        style={{ '--columns': columns, '--rows': Math.ceil(people.length / columns) } as CSSProperties}
      >
        {/* All tiles stay here, wherever they are shown: a picture that moves to another element would go black. */}
        <div className={styles.tiles}>
          {shown.map((tile, index) => (
            <VoiceTile
              key={tileKey(tile)}
              tile={tile}
              usersById={usersById}
              actions={actions}
              size={tile === large ? 'large' : large ? 'small' : 'equal'}
              gridColumn={large ? undefined : gridColumnOf(index, people.length, columns)}
              lean={large ? undefined : leanOf(index, people.length, columns)}
            />
          ))}
        </div>
        {large && others > 0 && (
          <button
            type="button"
            className={styles.toggle}
            title={isStripShown ? 'Hide other participants' : 'Show other participants'}
            aria-expanded={isStripShown}
            onClick={() => setStripShown(!isStripShown)}
          >
            {isStripShown ? 'Hide' : `Show ${others} ${others === 1 ? 'other' : 'others'}`}
            {isStripShown ? (
              <ChevronUp className="s" aria-hidden />
            ) : (
              <ChevronDown className="s" aria-hidden />
            )}
          </button>
        )}
        {!large && others === 0 && (
          <Button className={cx(styles.invite, people[0]?.stream && styles.belowPicture)} onClick={onInvite}>
            <UserPlus className="s" aria-hidden /> Invite friends
          </Button>
        )}
      </div>
    </GlidingTiles>
  );
}
