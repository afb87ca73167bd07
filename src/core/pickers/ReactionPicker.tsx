import { cx } from '@/core/ui/cx';
import { EmojiBrowser } from './EmojiBrowser';
import { PickerLayer } from './PickerLayer';
import { type PickerAnchor, placeReactionPicker } from './pickerPlacement';

interface ReactionPickerProps {
  /** Picking does not close the picker: its owner may want to wait for the server first. */
  onPick: (emoji: string) => void;
  onClose?: () => void;
  anchor?: PickerAnchor;
  className?: string;
}

function isOn(anchor: PickerAnchor | undefined, { clientX, clientY }: MouseEvent): boolean {
  if (!anchor) return false;
  const { top, bottom, right, left = right } = anchor;
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}

/** The popover of emoji that every reaction button opens. */
export function ReactionPicker({ onPick, onClose, anchor, className }: ReactionPickerProps) {
  return (
    <PickerLayer
      title="Pick an emoji"
      className={cx('reaction-picker', className)}
      place={(window) => placeReactionPicker(anchor, window)}
      onClose={onClose}
      onPressOutside={(event) => {
        if (!onClose || !isOn(anchor, event.detail.originalEvent)) return;
        // Closing at the start of a press on the opening button would let the rest of the press open it again.
        event.preventDefault();
        document.addEventListener('click', () => onClose(), { once: true });
      }}
    >
      {/* The layer gives its search box the focus. Any sooner, a dialog below would take that back, and select all that is
          in the field where somebody writes: the next letter would replace it. */}
      <EmojiBrowser columns={7} onPick={onPick} emptyText={() => 'No match.'} />
    </PickerLayer>
  );
}
