import * as Radix from '@radix-ui/react-dialog';
import { type SyntheticEvent, useEffect, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { useFocusReturn } from '@/core/ui/focusReturn';
import { EmojiBrowser } from './EmojiBrowser';
import { type PickerAnchor, placePicker } from './pickerPlacement';

interface ReactionPickerProps {
  /** Picking does not close the picker: its owner may want to wait for the server first. */
  onPick: (emoji: string) => void;
  onClose?: () => void;
  anchor?: PickerAnchor;
  className?: string;
}

// React passes events on to the component that renders the picker, which may be a clickable row.
const keepInside = (event: SyntheticEvent) => event.stopPropagation();

function isOn(anchor: PickerAnchor | undefined, { clientX, clientY }: MouseEvent): boolean {
  if (!anchor) return false;
  const { top, bottom, right, left = right } = anchor as PickerAnchor & { left?: number };
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}

/** The popover of emoji that every reaction button opens. It is open for as long as it is rendered. */
export function ReactionPicker({ onPick, onClose, anchor, className }: ReactionPickerProps) {
  const { layerProps, onCloseAutoFocus } = useFocusReturn();
  const [, redraw] = useState({});

  useEffect(() => {
    const onResize = () => redraw({});
    window.addEventListener('resize', onResize);
    return () => window.removeEventListener('resize', onResize);
  }, []);

  return (
    <Radix.Root open modal={false} onOpenChange={(open) => open || onClose?.()}>
      <Radix.Portal>
        <Radix.Content
          {...layerProps}
          className={cx('reaction-picker float', className)}
          style={placePicker(anchor, window.innerWidth, window.innerHeight)}
          aria-describedby={undefined}
          onClick={keepInside}
          onDoubleClick={keepInside}
          onContextMenu={keepInside}
          onEscapeKeyDown={(event) => event.stopPropagation()}
          onFocusOutside={(event) => event.preventDefault()}
          onPointerDownOutside={(event) => {
            if (!onClose || !isOn(anchor, event.detail.originalEvent)) return;
            // Closing at the start of a press on the opening button would let the rest of the press open it again.
            event.preventDefault();
            document.addEventListener('click', () => onClose(), { once: true });
          }}
          onCloseAutoFocus={onCloseAutoFocus}
        >
          <Radix.Title className="sr">Pick an emoji</Radix.Title>
          <EmojiBrowser columns={7} onPick={onPick} emptyText={() => 'No match.'} />
        </Radix.Content>
      </Radix.Portal>
    </Radix.Root>
  );
}
