/*
 * Puts people on a drawn stage and lays a named button for each over it, so that they can be
 * reached by keyboard and screen reader. useStage opens the stage in the scene element and reports
 * the stage or a problem. Until it is there a short note shows, and on a problem the children take
 * its place with a button to try again. Effects then pass the people on and make the first one
 * wave from time to time.
 */
import { type CSSProperties, type ReactNode, useEffect, useMemo, useRef } from 'react';
import type { StagePerson } from '@/characters/stage/createSidebarStage';
import { useStage } from '@/characters/stage/useStage';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import styles from './HangingOutStage.module.css';

const WAVE_EVERY_MS = 28_000;

interface HangingOutStageProps {
  people: (StagePerson & { displayName: string })[];
  active: boolean;
  onPerson: (id: string) => void;
  /** Names the group for assistive technology. */
  label: string;
  /** Stands in for the characters where they can't be drawn. */
  children: ReactNode;
}

/**
 * Stands outside the component so that it stays the same function between renders. The drawing
 * code is imported when a stage is first opened, not with the page.
 */
const openStage = async (host: HTMLElement, onProblem: (text: string) => void) => {
  const { createSidebarStage } = await import('@/characters/stage/createSidebarStage');
  return createSidebarStage(host, onProblem);
};

/** A few people as their characters, side by side. */
export function HangingOutStage({ people, active, onPerson, label, children }: HangingOutStageProps) {
  const scene = useRef<HTMLDivElement>(null);
  const { stage, problem, retry } = useStage(scene, openStage, active);
  // A stage may exist and still report a problem; the buttons then give way to the children.
  const isReady = !!stage && !problem;

  // Members come as new records whenever anything changes about any of them.
  const row = JSON.stringify(people.map(({ id, appearance }) => ({ id, appearance })));
  // Parsed from the text so that the array stays the same object while ids and appearances do.
  // setPeople thus isn't called again for a changed name or status.
  const standing = useMemo(() => JSON.parse(row) as StagePerson[], [row]);
  // Runs again when a stage arrives, so one that opens late or after a retry still gets its
  // people.
  useEffect(() => stage?.setPeople(standing), [stage, standing]);

  const first = people[0]?.id;
  // The timer runs only with a stage that is active, and starts over when the first person
  // changes. The cleanup keeps old timers from adding waves.
  useEffect(() => {
    if (!stage || !active) return;
    const timer = setInterval(() => stage.wave(first), WAVE_EVERY_MS);
    return () => clearInterval(timer);
  }, [stage, active, first]);

  return (
    <div
      className={styles.stage}
      data-ready={isReady || undefined}
      onPointerEnter={() => stage?.wave()}
      style={{ '--people': people.length } as CSSProperties}
    >
      <div ref={scene} className={cx(styles.scene, isReady && styles.ready)} />
      {problem ? (
        <div className={styles.flat}>
          {children}
          <p>
            Character scene unavailable
            <Button size="s" title={problem} onClick={retry}>
              Try again
            </Button>
          </p>
        </div>
      ) : (
        !stage && (
          <p className={styles.note} role="status">
            Getting comfy...
          </p>
        )
      )}
      {isReady && (
        // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms
        <div className={styles.people} role="group" aria-label={label}>
          {people.map(({ id, displayName, appearance }) => (
            <button
              key={id}
              type="button"
              className={cx(appearance.pet > 0 && styles.wide)}
              title={`View ${displayName}'s profile`}
              aria-label={`View ${displayName}'s profile`}
              onFocus={() => stage.wave(id)}
              onClick={() => {
                stage.wave(id);
                onPerson(id);
              }}
            >
              <span className="cut">{displayName}</span>
              <span aria-hidden> ↗</span>
            </button>
          ))}
        </div>
      )}
    </div>
  );
}
