import { createPortal } from 'react-dom';
import { Button } from './Button';
import css from './MissingPanelNote.module.css';
import { restartUnlessUnsaved } from './restartApp';

/**
 * Answers the press that should have opened a panel. A server with a newer version no longer has the code that an
 * open page asks for, and only a restart helps.
 */
export function MissingPanelNote() {
  return createPortal(
    <div className={`float ${css.note}`} role="alert">
      <span className="grow">This part of Velmora could not be loaded. There may be a newer version.</span>
      <Button size="s" onClick={restartUnlessUnsaved}>
        Restart app
      </Button>
    </div>,
    document.body,
  );
}
