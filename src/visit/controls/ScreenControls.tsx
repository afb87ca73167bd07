/*
 * Lets the person choose among the shared screens, put one on the television, take it off and
 * focus on it. The lists and what is shown come from the visit store, while showing and stopping
 * go through the visit's ref and focusing through the scene. Only the choice in the box is kept
 * here.
 */
import { Users } from 'lucide-react';
import { type RefObject, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { SelectBox } from '@/core/ui/SelectBox';
import type { PersonSummary } from '@/core/wire/people';
import { useVoiceStore } from '@/voice/voiceStore';
import type { Visit } from '../startVisit';
import { useVisitStore } from '../visitStore';
import glass from './glass.module.css';
import styles from './ScreenControls.module.css';

interface ScreenControlsProps {
  visit: RefObject<Visit | null>;
  userId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
}

/** Which shared screen is on the television. */
export function ScreenControls({ visit, userId, usersById }: ScreenControlsProps) {
  const screens = useVisitStore((state) => state.screens);
  const shown = useVisitStore((state) => state.shownScreen);
  const scene = useVisitStore((state) => state.scene);
  const tvFocused = useVisitStore((state) => state.tvFocused);
  const [pickedId, setPickedId] = useState<string>();
  // The picked screen counts while it is still shared. Once its stream is gone the search finds
  // nothing, and the choice falls back to what is on the television, then to the first screen.
  const chosen = screens.find(({ stream }) => stream.id === pickedId) ?? shown ?? screens[0];
  // Watchers are listed by the sharer's user id, not by stream. The hook must run before the early
  // return, as hooks need the same order on every render, so it copes with no chosen screen and
  // gives 0.
  const watching = useVoiceStore((state) => (chosen && state.watchers[chosen.userId]?.length) ?? 0);
  if (!chosen) return null;
  // Streams are compared by id, so a new object for the same stream still counts as shown.
  const isShown = shown?.stream.id === chosen.stream.id;

  // Somebody else who isn't in the map reads as 'Screen · Member'.
  function nameOf(id: string) {
    const name = usersById.get(id)?.displayName ?? (id === userId ? 'You' : 'Member');
    return `Screen · ${name}${id === userId ? ' (you)' : ''}`;
  }
  // If A is on the television, picking B shows B at once. With the television off, picking B only
  // changes the choice that the button then acts on.
  function pick(id: string) {
    setPickedId(id);
    const next = screens.find(({ stream }) => stream.id === id);
    // Another choice replaces what is on; with nothing on, it waits for the button.
    if (next && shown) visit.current?.screens.show(next);
  }
  return (
    <section className={cx(glass.pod, styles.screens)} aria-label="Room screen controls">
      <SelectBox
        label="Choose room screen"
        options={screens.map(({ stream, userId: id }) => [stream.id, nameOf(id)] as const)}
        value={chosen.stream.id}
        onChange={pick}
      />
      <Button
        size="s"
        onClick={() => (isShown ? visit.current?.screens.stop() : visit.current?.screens.show(chosen))}
      >
        {isShown ? 'Stop watching' : 'Watch on TV'}
      </Button>
      {isShown && (
        <>
          <Button size="s" aria-pressed={tvFocused} onClick={() => scene?.setScreenFocus(!tvFocused)}>
            {tvFocused ? 'Return to room' : 'Focus screen'}
          </Button>
          <span className={styles.count} title="Watching this screen">
            <Users className="s" aria-hidden />
            <span className="num">{watching}</span>
          </span>
        </>
      )}
    </section>
  );
}
