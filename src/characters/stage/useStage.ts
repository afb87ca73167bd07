import { type RefObject, useEffect, useRef, useState } from 'react';
import { whenIdle } from '@/core/state/whenIdle';
import { usePageCovered } from '@/core/ui/hooks/useCoversPage';
import { useDocumentVisible } from '@/core/ui/hooks/useDocumentVisible';
import { useOnScreen } from '@/core/ui/hooks/useOnScreen';

interface Stage {
  setPaused(paused: boolean): void;
  dispose(): void;
}

/** Loads the stage's code and opens it in the element. It may report later that it had to stop. */
type OpenStage<Opened> = (host: HTMLElement, onProblem: (text: string) => void) => Promise<Opened>;

/**
 * Keeps a stage in an element. It opens when somebody can see the place and the page has nothing better to do, and
 * rests whenever nobody can see it.
 */
export function useStage<Opened extends Stage>(
  host: RefObject<HTMLElement | null>,
  open: OpenStage<Opened>,
  active = true,
) {
  const isCovered = usePageCovered();
  const isShown = useOnScreen(host) && active && !isCovered;
  const isPageVisible = useDocumentVisible();
  const [isWanted, setIsWanted] = useState(false);
  const [attempt, setAttempt] = useState(0);
  const [stage, setStage] = useState<Opened | null>(null);
  const [problem, setProblem] = useState('');
  const opener = useRef(open);
  opener.current = open;
  if (isShown && isPageVisible && !isWanted) setIsWanted(true);

  useEffect(() => {
    const element = host.current;
    if (!isWanted || !element) return;
    let isGone = false;
    let opened: Opened | undefined;

    async function start(element: HTMLElement) {
      const report = (text: string) => isGone || setProblem(text);
      try {
        const made = await opener.current(element, report);
        if (isGone) return made.dispose();
        opened = made;
        setStage(() => made);
      } catch (error) {
        report((error instanceof Error && error.message) || 'Could not load character scene.');
      }
    }
    const callOff = whenIdle(() => void start(element));

    return () => {
      isGone = true;
      callOff();
      opened?.dispose();
      setStage(null);
    };
  }, [host, isWanted, attempt]);

  useEffect(() => stage?.setPaused(!isShown), [stage, isShown]);

  return {
    /** Null until it has opened. */
    stage,
    /** Empty while all is well. */
    problem,
    retry() {
      setProblem('');
      setAttempt((count) => count + 1);
    },
  };
}
