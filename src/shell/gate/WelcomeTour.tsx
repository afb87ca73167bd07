/*
 * Shows the steps of TOUR_STEPS one at a time in a modal dialog and calls onDone when the visitor
 * finishes, skips, closes it or presses Escape. The one piece of state is the index; the step, the
 * progress and the button labels follow from it at every render. Buttons and keys share the same
 * next and back, so both obey the same limits.
 */
import { Sparkles, X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { TOUR_STEPS } from './tourSteps';
import styles from './WelcomeTour.module.css';

/** The first-run introduction. It ends once, however it ends. */
export function WelcomeTour({ onDone }: { onDone: () => void }) {
  // With || an empty display name falls back to 'You' as well as a missing user.
  const name = useAuthStore((state) => state.user?.displayName || 'You');
  const [index, setIndex] = useState(0);
  const nextButton = useRef<HTMLButtonElement>(null);
  const total = TOUR_STEPS.length;
  const isLast = index === total - 1;
  const step = TOUR_STEPS[index];

  // The last step ends the tour instead of counting on, so index stays below total.
  const next = () => (isLast ? onDone() : setIndex(index + 1));
  // ArrowLeft still arrives on the first step, where the Back button is disabled; the floor of 0
  // holds it there.
  const back = () => setIndex(Math.max(0, index - 1));

  useEffect(() => nextButton.current?.focus(), []);

  // Without a dependency list this runs after each render, so the listener has the next and back
  // of the current index. With an empty list, ArrowRight would go from step 1 to step 2 and no
  // further.
  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      // A film that a friend's link opened lies above, and has the keys.
      if (document.querySelector('[data-layer]')) return;
      const step = { ArrowRight: next, Enter: next, ArrowLeft: back, Escape: onDone }[event.key];
      if (!step || event.ctrlKey || event.metaKey || event.altKey) return;
      // A focused button answers Enter itself; a second answer here would skip a step. A held key counts once.
      const buttonAnswers = event.key === 'Enter' && event.target instanceof HTMLButtonElement;
      // A repeated Enter goes on to preventDefault below, or holding the key would press the
      // focused button again and again.
      if (buttonAnswers && !event.repeat) return;
      event.preventDefault();
      if (!event.repeat) step();
    }
    // First of all, while whatever closes by the same key is still there.
    window.addEventListener('keydown', onKeyDown, true);
    // The capture flag has to match the one used for adding, or the old listener would stay.
    return () => window.removeEventListener('keydown', onKeyDown, true);
  });

  // Reached when TOUR_STEPS is empty: total is 0 and there is no step to draw.
  if (!step) return null;
  return (
    <div className={styles.tour} role="dialog" aria-modal="true" aria-labelledby="tour-heading">
      <div className={styles.card}>
        <header>
          <Sparkles aria-hidden />
          <h1 id="tour-heading" className="grow">
            Welcome to Velmora
          </h1>
          <IconButton label="Close the tour" icon={<X aria-hidden />} onClick={onDone} />
        </header>
        <div className={styles.picture} key={index} aria-hidden="true">
          <step.Picture name={name} />
        </div>
        <p className={cx(styles.count, 'num')}>
          Step {index + 1} of {total}
        </p>
        <div className={styles.words} aria-live="polite">
          <h2>{step.title}</h2>
          <p>{step.body}</p>
        </div>
        <div
          className={styles.progress}
          role="progressbar"
          aria-label="Tour progress"
          aria-valuemin={0}
          aria-valuemax={total}
          aria-valuenow={index + 1}
        >
          <i style={{ transform: `scaleX(${(index + 1) / total})` }} />
        </div>
        <footer>
          <Button variant="quiet" onClick={onDone}>
            Skip tour
          </Button>
          <span className="grow" />
          <Button disabled={index === 0} onClick={back}>
            Back
          </Button>
          <Button ref={nextButton} variant="primary" onClick={next}>
            {isLast ? 'Enter Velmora' : 'Next'}
          </Button>
        </footer>
      </div>
    </div>
  );
}
