import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from './Button';
import { cx } from './cx';
import { IconButton } from './IconButton';
import { leaveWindows } from './leaveWindows';
import styles from './NoticeCard.module.css';
import { settleNotice } from './settleMoved';

interface NoticeCardProps {
  icon: ReactNode;
  title: string;
  text: string;
  /** Long ones are otherwise cut. */
  isWhole?: boolean;
  /** Leads to what it is about. */
  open?: { label: string; go: () => void };
  dismissLabel: string;
  onDismiss: () => void;
  /** Stands below the text. */
  children?: ReactNode;
}

/** Something to read over whatever is shown, until it is opened or dismissed. */
export function NoticeCard(props: NoticeCardProps) {
  const { icon, title, text, isWhole, open, dismissLabel, onDismiss, children } = props;
  return (
    <div
      ref={settleNotice}
      className={`float ${styles.notice}`}
      role="status"
      // Whoever presses its words while writing goes on with that. Long ones may be worth copying.
      onMouseDown={(event) => isWhole || event.preventDefault()}
    >
      {icon}
      <div className="grow">
        <b>{title}</b>
        <p className={cx(isWhole && styles.whole)}>{text}</p>
        {children}
        {open && (
          <Button
            size="s"
            className="sudden"
            onClick={() =>
              leaveWindows(() => {
                open.go();
                onDismiss();
              })
            }
          >
            {open.label}
          </Button>
        )}
      </div>
      <IconButton
        size="s"
        className="sudden"
        label={dismissLabel}
        icon={<X className="s" />}
        onClick={onDismiss}
      />
    </div>
  );
}
