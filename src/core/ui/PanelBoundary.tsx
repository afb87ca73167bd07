import { Children, Component, type ErrorInfo, type ReactElement } from 'react';
import { createPortal } from 'react-dom';
import { Button } from './Button';
import { ErrorNote } from './ErrorNote';
import css from './MissingPanelNote.module.css';

interface PanelBoundaryProps {
  children: ReactElement<object>;
  /** Of a window, which has no place of its own on the page: what is said then floats, and can be closed. */
  onClose?: () => void;
}

interface State {
  failed: boolean;
}

/** Keeps a failure to draw one panel from taking the rest of the program with it. */
export class PanelBoundary extends Component<PanelBoundaryProps, State> {
  override state: State = { failed: false };

  static getDerivedStateFromError(): State {
    return { failed: true };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    console.error('[Velmora] A panel could not be drawn:', error, componentStack);
  }

  override componentDidUpdate({ children }: PanelBoundaryProps) {
    // Another channel or title may well be fine.
    if (this.state.failed && showsOther(children.props, this.props.children.props)) this.retry();
  }

  private retry = () => this.setState({ failed: false });

  override render() {
    if (!this.state.failed) return this.props.children;
    const { onClose } = this.props;
    const text = 'Something went wrong here. The rest of Velmora still works.';
    if (!onClose) {
      return (
        <ErrorNote retryLabel="Try again" onRetry={this.retry}>
          {text}
        </ErrorNote>
      );
    }
    return createPortal(
      <div className={`float ${css.note}`} role="alert">
        <span className="grow">{text}</span>
        <Button size="s" onClick={this.retry}>
          Try again
        </Button>
        <Button size="s" variant="quiet" onClick={onClose}>
          Close
        </Button>
      </div>,
      document.body,
    );
  }
}

/** For panels that stand side by side: each child is guarded by itself. */
export function PanelBoundaries({ children }: { children: ReactElement<object>[] }) {
  return Children.map(children, (panel) => <PanelBoundary>{panel}</PanelBoundary>);
}

/** Handlers are often written anew for each drawing, and say nothing about what is shown. */
function showsOther(before: object, now: object): boolean {
  const old = before as Record<string, unknown>;
  return Object.entries(now).some(([name, value]) => typeof value !== 'function' && value !== old[name]);
}
