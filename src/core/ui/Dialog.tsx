import * as Radix from '@radix-ui/react-dialog';
import { X } from 'lucide-react';
import {
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { onPageEvent } from '../pageEvents';
import { Button } from './Button';
import { cx } from './cx';
import { useFocusReturn } from './focusReturn';
import { IconButton } from './IconButton';
import { isVideoFull } from './isVideoFull';
import { DialogAroundContext } from './leaveDialog';
import { useOpenWindow } from './leaveWindows';
import type { OverlayMark } from './overlays';
import { dropSecondClick, isSecondClick } from './secondPress';
import { guardWork } from './unsavedWork';

interface DialogProps {
  /** The heading, and the accessible name unless `label` gives another. */
  title: ReactNode;
  label?: string;
  /** Shown under the heading. */
  note?: ReactNode;
  mark: OverlayMark;
  /** Asked for by Escape and by a press beside the dialog; the owner then stops rendering it. */
  onClose: () => void;
  /** While true the dialog cannot be closed, so that the outcome of what runs is seen. */
  busy?: boolean;
  /**
   * While it holds changes of any kind that are not saved yet, Escape and a press beside it do nothing, and buttons that
   * only lead away ask first. "Cancel" says by itself that nothing is kept.
   */
  unsaved?: boolean | (() => boolean);
  /** As `useStaysOpen` in it says, for what it holds elsewhere. */
  needed?: () => boolean;
  children: ReactNode;
  className?: string;
  wide?: boolean;
  /** Keeps the title for screen readers only. */
  hideHeader?: boolean;
  /** Shows a close button with this name in the header. */
  closeLabel?: string;
  /** Leaves out the card: the children draw a window of their own. */
  bare?: boolean;
  /** `alertdialog` for a question that must be answered. */
  role?: 'alertdialog';
  /** Gets focus on opening, in place of the first control. */
  initialFocus?: RefObject<HTMLElement | null>;
}

/**
 * Presses of Escape for the dialog that has the focus. Just after one has opened, the layers have yet to agree on which
 * of them is on top, and the one below would take what was meant for it.
 */
const leftToFocus = new WeakSet<Event>();

const layerOf = (target: EventTarget | null) =>
  target instanceof Element ? target.closest('[data-layer]') : null;

/** A modal dialog over the whole window. It is open for as long as it is rendered. */
export function Dialog(props: DialogProps) {
  const { isThere } = useContext(DialogAroundContext);
  // Of two that open in the same moment, the page would get the inner one first, and the outer one would cover it.
  const [mayOpen, setMayOpen] = useState(() => isThere() && !isVideoFull());
  useLayoutEffect(() => {
    const open = () => setMayOpen(true);
    // It would hide the dialog, and keep the keyboard from it.
    if (isVideoFull()) document.exitFullscreen().then(open, open);
    else open();
  }, []);
  return mayOpen && <OpenDialog {...props} />;
}

function OpenDialog(props: DialogProps) {
  const { title, label, note, mark, onClose, busy, children, hideHeader, closeLabel, initialFocus } = props;
  const { layer, layerProps, onCloseAutoFocus } = useFocusReturn(
    undefined,
    useContext(DialogAroundContext).layer,
  );
  // Selecting text may end outside the card: only a press that also began on the scrim closes.
  const pressBeganInside = useRef(false);
  const isTouched = useRef(false);
  const [unsavedForms] = useState(() => new Set<object>());
  const [neededForms] = useState(() => new Set<object>());

  /** What goes on once the person has agreed to lose something. */
  const [onDiscard, setOnDiscard] = useState<{ go: () => void } | null>(null);

  function holdsUnsaved(): boolean {
    const unsaved = typeof props.unsaved === 'function' ? props.unsaved() : props.unsaved;
    return !!unsaved || unsavedForms.size > 0;
  }
  const check = useRef(holdsUnsaved);
  check.current = holdsUnsaved;
  useEffect(() => guardWork(() => check.current()), []);

  /** By a button that leads away, or by one that saves and leaves: by then, there may be nothing left to lose. */
  const leave = (go = onClose, isUnsaved = check.current()) => {
    if (busy) return;
    if (isUnsaved) setOnDiscard({ go });
    else go();
  };

  useOpenWindow({
    isUnsaved: () => busy || holdsUnsaved() || neededForms.size > 0 || !!props.needed?.(),
    ask: (go) => (busy ? nudge(layer.current) : setOnDiscard({ go })),
    close: onClose,
  });

  /** By Escape or a press beside it, either of which may happen by mistake. */
  function dismiss() {
    if (holdsUnsaved()) nudge(layer.current);
    else leave();
  }

  return (
    <Radix.Root open onOpenChange={(open) => open || dismiss()}>
      <Radix.Portal>
        <Radix.Overlay
          className={cx('scrim', mark)}
          onPointerDown={(event) => {
            pressBeganInside.current = event.target !== event.currentTarget;
            isTouched.current = event.pointerType === 'touch';
          }}
          onMouseDown={(event) => {
            // Where the dialog stays, so does the keyboard. A phone's covers half of it, and goes by a tap beside it.
            if (event.target === event.currentTarget && !isTouched.current) event.preventDefault();
          }}
          onClick={(event) => {
            // React passes events on to the component that renders the dialog, which may be a clickable row.
            event.stopPropagation();
            // After the first half of a double click has opened it, the second comes down here, perhaps slowly.
            const isUnmeant = pressBeganInside.current || event.detail === 2 || isSecondClick();
            if (event.target === event.currentTarget && !isUnmeant) dismiss();
          }}
          onContextMenu={(event) => event.stopPropagation()}
        >
          <Radix.Content
            {...layerProps}
            {...(props.role && { role: props.role })}
            className={cx(props.bare ? 'dialog-bare' : 'dialog', props.wide && 'wide', props.className)}
            // The heading would otherwise go before it.
            {...(label && { 'aria-label': label, 'aria-labelledby': undefined })}
            aria-describedby={undefined}
            aria-busy={busy || undefined}
            // On phones, what deletes or calls may come up under the finger that has opened it.
            onClickCapture={dropSecondClick}
            onOpenAutoFocus={(event) => {
              // The first control would be the close button, which is not what anyone opened the dialog for.
              const first =
                initialFocus?.current ?? (closeLabel ? (event.currentTarget as HTMLElement) : null);
              if (!first) return;
              event.preventDefault();
              first.focus();
            }}
            onCloseAutoFocus={onCloseAutoFocus}
            onInteractOutside={(event) => event.preventDefault()}
            onEscapeKeyDown={(event) => {
              const focused = layerOf(event.target);
              if (!focused || focused === layer.current) return;
              event.preventDefault();
              leftToFocus.add(event);
            }}
            onKeyDown={(event) => {
              if (event.key !== 'Escape' || event.nativeEvent.isComposing) return;
              if (event.defaultPrevented && !leftToFocus.has(event.nativeEvent)) return;
              if (layerOf(event.target) === event.currentTarget) dismiss();
            }}
          >
            <DialogAroundContext
              value={{ isThere: () => !!layer.current, layer, leave, unsavedForms, neededForms }}
            >
              {hideHeader ? (
                <Radix.Title className="sr">{title}</Radix.Title>
              ) : (
                <header className="dialog-head">
                  <div className="grow">
                    <Radix.Title>{title}</Radix.Title>
                    {note && <p className="dialog-note">{note}</p>}
                  </div>
                  {closeLabel && <IconButton label={closeLabel} icon={<X />} onClick={() => leave()} />}
                </header>
              )}
              {children}
            </DialogAroundContext>
            {onDiscard && (
              <DiscardQuestion
                onStay={() => setOnDiscard(null)}
                onDiscard={() => {
                  setOnDiscard(null);
                  onDiscard.go();
                }}
              />
            )}
          </Radix.Content>
        </Radix.Overlay>
      </Radix.Portal>
    </Radix.Root>
  );
}

/** Shows that the dialog has heard, and stays. */
function nudge(layer: HTMLElement | null): void {
  if (document.documentElement.dataset.motion === 'reduce') return;
  layer?.animate?.({ translate: ['0', '-5px', '5px', '0'] }, 180);
}

interface DiscardQuestionProps {
  onStay: () => void;
  onDiscard: () => void;
}

/** Also for a way out that is no dialog's own. */
export function DiscardQuestion({ onStay, onDiscard }: DiscardQuestionProps) {
  const stay = useRef<HTMLButtonElement>(null);
  // Whoever takes a call stays: "Discard" must not lead them into the voice channel that they were on the way to.
  useEffect(() => onPageEvent('velmora:talk-begins', (talk) => talk === 'call' && onStay()), [onStay]);
  return (
    <Dialog
      title="You have unsaved changes"
      note="Your changes will be lost if you leave now."
      mark="prompt-overlay"
      role="alertdialog"
      initialFocus={stay}
      onClose={onStay}
    >
      <DialogActions>
        <Button variant="danger" onClick={onDiscard}>
          Discard
        </Button>
        <Button ref={stay} variant="primary" onClick={onStay}>
          Keep editing
        </Button>
      </DialogActions>
    </Dialog>
  );
}

/** The buttons at a dialog's foot, the main one last. */
export function DialogActions({ children }: { children: ReactNode }) {
  return <footer>{children}</footer>;
}
