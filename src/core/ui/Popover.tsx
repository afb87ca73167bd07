import * as Radix from '@radix-ui/react-popover';
import { type ReactNode, type RefObject, useMemo, useRef } from 'react';
import { cx } from './cx';
import { useFocusReturn } from './focusReturn';
import { usePortalHost } from './hooks/usePortalHost';
import type { OverlayMark } from './overlays';
import { isMutedInWords } from './passOn';
import { settlePlace } from './settleMoved';
import { useMakesWay } from './useMakesWay';

const WINDOW_MARGIN_PX = 8;

export interface PopoverProps {
  /**
   * The control it belongs to, or a point of the window. A press on that control does not count as outside, so the
   * control can toggle the popover.
   */
  anchor: RefObject<HTMLElement | null> | HTMLElement | { x: number; y: number };
  label: string;
  onClose: () => void;
  children: ReactNode;
  mark?: OverlayMark;
  side?: 'top' | 'right' | 'bottom' | 'left';
  align?: 'start' | 'center' | 'end';
  /** Pixels between the control and the popover. */
  gap?: number;
  className?: string;
  /**
   * False gives the popover itself the focus: a space of somebody who was writing would press its first control, which
   * is not what they opened it for.
   */
  focusFirst?: boolean;
}

/**
 * What others do may move the control, and the panel with it, such as a soundboard as music begins below. A press just
 * then was meant for what stood there before.
 */
function settleShifted(panel: HTMLElement): void {
  const holder = panel.parentElement;
  if (!holder) return;
  let before = holder.getBoundingClientRect();
  const watcher = new MutationObserver(() => {
    const former = before;
    const now = holder.getBoundingClientRect();
    before = now;
    // Until it has its first place, it waits above the window. One that only grows belongs to what it loads.
    const isMoved = former.bottom > 0 && (now.x !== former.x || now.y !== former.y);
    if (!isMoved || now.width !== former.width || now.height !== former.height) return;
    settlePlace(former);
    settlePlace(now);
  });
  watcher.observe(holder, { attributeFilter: ['style'] });
}

/** A floating panel beside a control, open for as long as it is rendered. */
export function Popover({ anchor, label, onClose, children, focusFirst = true, ...props }: PopoverProps) {
  const { layer, layerProps, onCloseAutoFocus } = useFocusReturn();
  const portalHost = usePortalHost();
  useMakesWay(onClose, layer);
  const x = 'x' in anchor && !(anchor instanceof HTMLElement) ? anchor.x : 0;
  const y = 'y' in anchor && !(anchor instanceof HTMLElement) ? anchor.y : 0;
  const element = anchor instanceof HTMLElement || 'current' in anchor ? anchor : undefined;

  const virtualRef = useMemo(() => {
    if (element && 'current' in element) return element as RefObject<HTMLElement>;
    // Beyond the edge of a window made smaller, it would keep the keyboard unseen.
    const inWindow = () => new DOMRect(Math.min(x, window.innerWidth), Math.min(y, window.innerHeight));
    return { current: element ?? { getBoundingClientRect: inWindow } };
  }, [element, x, y]);

  // A finger that opened it by resting ends its press on the backdrop, and is not to close what it has opened.
  const isPressedBeside = useRef(false);
  /** What closes it, if at all, once the press has ended. */
  function closesByClick(target: Element, { button }: PointerEvent) {
    const control = element && 'current' in element ? element.current : element;
    // A right press is no click, and opens the menu of whoever is below.
    return control?.contains(target) || (button !== 2 && target.matches('.sheet-backdrop'));
  }

  return (
    <Radix.Root open onOpenChange={(open) => open || onClose()}>
      <Radix.Anchor virtualRef={virtualRef} />
      <Radix.Portal container={portalHost}>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: a backdrop; Escape does the same from the keyboard */}
        <div
          role="presentation"
          className="menu-backdrop sheet-backdrop"
          onPointerDown={() => {
            isPressedBeside.current = true;
          }}
          onClick={() => isPressedBeside.current && onClose()}
        />
      </Radix.Portal>
      <Radix.Portal container={portalHost}>
        <Radix.Content
          {...layerProps}
          className={cx('float popover', props.mark, props.className)}
          aria-label={label}
          side={props.side}
          align={props.align}
          sideOffset={props.gap ?? 6}
          collisionPadding={WINDOW_MARGIN_PX}
          onOpenAutoFocus={(event) => {
            const panel = event.currentTarget as HTMLElement;
            settleShifted(panel);
            if (focusFirst) return;
            event.preventDefault();
            panel.focus();
          }}
          onCloseAutoFocus={(event) => onCloseAutoFocus(event, virtualRef.current === null)}
          onPointerDownOutside={(event) => {
            const { originalEvent } = event.detail;
            const isKept = closesByClick(event.target as Element, originalEvent);
            if (isKept || isMutedInWords(layer.current)) event.preventDefault();
          }}
          // Choosing something often moves focus to a text field; only a press outside closes.
          onFocusOutside={(event) => event.preventDefault()}
        >
          {children}
        </Radix.Content>
      </Radix.Portal>
    </Radix.Root>
  );
}
