/*
 * Draws the bar of formatting buttons for a text field. It changes no text itself: a click on a
 * FormatButton runs the matching handler from the props, and the owner of the field does the work.
 * It keeps no state and does not show which formats are active.
 */
import { Code, Eye, Quote } from 'lucide-react';
import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './FormattingToolbar.module.css';

interface FormattingToolbarProps {
  /**
   * The shortcuts named in the titles are only text here; no key is handled in this bar.
   */
  onBold: () => void;
  onItalic: () => void;
  onUnderline: () => void;
  onStrike: () => void;
  onQuote: () => void;
  onCode: () => void;
  onSpoiler: () => void;
}

function FormatButton({
  title,
  onClick,
  children,
}: {
  /**
   * Serves as tooltip and as accessible name, since the content is a bare letter or an icon.
   */
  title: string;
  /**
   * Hangs on the click and not on the mouse press, so Enter and Space on a focused button run it
   * too.
   */
  onClick: () => void;
  children: ReactNode;
}) {
  return (
    <button
      type="button"
      className="ib sm"
      title={title}
      aria-label={title}
      // The field keeps the focus, and with it the selection that the click is about.
      onMouseDown={(event) => event.preventDefault()}
      onClick={onClick}
    >
      {children}
    </button>
  );
}

export function FormattingToolbar(props: FormattingToolbarProps) {
  return (
    <div className={cx('float', styles.toolbar)} role="toolbar" aria-label="Text formatting">
      <FormatButton title="Bold (Ctrl+B)" onClick={props.onBold}>
        <b>B</b>
      </FormatButton>
      <FormatButton title="Italic (Ctrl+I)" onClick={props.onItalic}>
        <i>I</i>
      </FormatButton>
      <FormatButton title="Underline (Ctrl+U)" onClick={props.onUnderline}>
        <u>U</u>
      </FormatButton>
      <FormatButton title="Strikethrough" onClick={props.onStrike}>
        <s>S</s>
      </FormatButton>
      <span className={styles.rule} />
      <FormatButton title="Quote" onClick={props.onQuote}>
        <Quote className="s" />
      </FormatButton>
      <FormatButton title="Code" onClick={props.onCode}>
        <Code className="s" />
      </FormatButton>
      <FormatButton title="Spoiler" onClick={props.onSpoiler}>
        <Eye className="s" />
      </FormatButton>
    </div>
  );
}
