import * as Radix from '@radix-ui/react-dialog';
import { type ReactNode, type RefObject, type SyntheticEvent, useEffect, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { useFocusReturn } from '@/core/ui/focusReturn';
import { isMutedInWords } from '@/core/ui/passOn';
import { useMakesWay } from '@/core/ui/useMakesWay';
import styles from './PickerLayer.module.css';
import type { PickerPlacement, WindowSize } from './pickerPlacement';

interface PickerLayerProps {
  title: string;
  className: string;
  place: (window: WindowSize) => PickerPlacement;
  /** Gets the focus back, in place of what had it before. */
  trigger?: RefObject<HTMLElement | null>;
  onClose?: () => void;
  /** May keep the picker open by preventing the default. */
  onPressOutside: Radix.DialogContentProps['onPointerDownOutside'];
  children: ReactNode;
}

// React passes events on to the component that renders the picker, which may be a clickable row.
const keepInside = (event: SyntheticEvent) => event.stopPropagation();

/**
 * On a phone in a call, there is hardly another place than its pictures for the tap that closes a picker. That does not
 * open the call over what one writes.
 */
function useTapOnCall(onClose?: () => void): void {
  useEffect(() => {
    const onClick = (event: MouseEvent) => {
      const isTap = (event as PointerEvent).pointerType === 'touch';
      const picture = (event.target as Element).closest('figure[data-tile], .call-mini-stage');
      if (!onClose || !isTap || !picture) return;
      event.stopPropagation();
      onClose();
    };
    window.addEventListener('click', onClick, true);
    return () => window.removeEventListener('click', onClick, true);
  }, [onClose]);
}

/** The floating frame of every picker, open for as long as it is rendered. What is behind it stays in use. */
export function PickerLayer(props: PickerLayerProps) {
  const { title, className, place, trigger, onClose, onPressOutside, children } = props;
  const { layer, layerProps, onCloseAutoFocus } = useFocusReturn(trigger);
  const [, redraw] = useState({});
  useMakesWay(() => onClose?.(), layer);
  useTapOnCall(onClose);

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
          className={cx('float', styles.layer, className)}
          style={place({ width: window.innerWidth, height: window.innerHeight })}
          aria-describedby={undefined}
          onClick={keepInside}
          onDoubleClick={keepInside}
          onContextMenu={keepInside}
          onEscapeKeyDown={(event) => event.stopPropagation()}
          onFocusOutside={(event) => event.preventDefault()}
          onPointerDownOutside={(event) => {
            onPressOutside?.(event);
            if (isMutedInWords(layer.current)) event.preventDefault();
          }}
          onCloseAutoFocus={onCloseAutoFocus}
        >
          <Radix.Title className="sr">{title}</Radix.Title>
          {children}
        </Radix.Content>
      </Radix.Portal>
    </Radix.Root>
  );
}
