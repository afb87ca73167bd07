/*
 * Places up to two buttons over the picture at the points the store's prompt gives: one to sit,
 * lie or get up, one to use a thing nearby. Both call the scene and then keysToRoom.
 */
import { cx } from '@/core/ui/cx';
import { useVisitStore } from '../visitStore';
import { keysToRoom } from './keysToRoom';
import styles from './Prompts.module.css';

/**
 * The action 'none' has no words here and must be ruled out before the lookup.
 */
const WORDS = { sit: 'Sit here', lie: 'Lie down', stand: 'Get up' };

/** What can be done where the person stands, at the thing itself. */
export function Prompts() {
  const prompt = useVisitStore((state) => state.prompt);
  const scene = useVisitStore((state) => state.scene);
  // Both handlers call the scene, so without one no button is offered.
  if (!prompt || !scene) return null;
  const { action, x, y, use } = prompt;
  return (
    <>
      {action !== 'none' && (
        <button
          type="button"
          className={cx('room-prompt', styles.prompt)}
          style={{ left: x, top: y }}
          onClick={() => {
            scene.sitOrStand();
            keysToRoom();
          }}
        >
          <kbd>E</kbd>
          {WORDS[action]}
        </button>
      )}
      {use && (
        <button
          type="button"
          className={cx('room-prompt', styles.prompt)}
          data-testid="use-prompt"
          style={{ left: use.x, top: use.y }}
          onClick={() => {
            scene.interact();
            keysToRoom();
          }}
        >
          <kbd>{use.key}</kbd>
          {use.label}
        </button>
      )}
    </>
  );
}
