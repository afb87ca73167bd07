import {
  type ComponentProps,
  type CSSProperties,
  type KeyboardEvent,
  type PointerEvent,
  type ReactNode,
  useRef,
  useState,
} from 'react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { SidePanel } from '@/core/settings/userSettings';
import { cx } from '@/core/ui/cx';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import styles from './ResizableSidePanel.module.css';
import { useMaxWidth } from './useMaxWidth';

const DEFAULT_WIDTH_PX = 360;
const MIN_WIDTH_PX = 240;
/** Windows in which the members would leave a stage or a conversation too little. */
const CRAMPED = '(max-width: 1280px)';
const STEP_PX = 10;
const LARGE_STEP_PX = 40;

interface ResizableSidePanelProps extends ComponentProps<'aside'> {
  userId: string;
  panel: SidePanel;
  side?: 'left' | 'right';
}

/**
 * A column whose inner edge can be dragged; each person's width is kept. It gives way when the window is narrow, and
 * has nothing to drag where it can only be at its narrowest.
 */
export function ResizableSidePanel({ userId, panel, side = 'right', ...props }: ResizableSidePanelProps) {
  const stored = useSettingsStore(({ sidebarWidths }) => sidebarWidths[userId]?.[panel]);
  const [dragged, setDragged] = useState<number>();
  const element = useRef<HTMLElement>(null);
  const start = useRef<{ x: number; width: number }>(undefined);
  const room = useMaxWidth(element);
  const isCramped = useMediaQuery(CRAMPED) && panel === 'members';
  const max = isCramped ? Math.min(room, MIN_WIDTH_PX) : room;
  const min = Math.min(MIN_WIDTH_PX, max);
  const clamp = (wanted: number) => Math.round(Math.max(min, Math.min(wanted, max)));
  const width = clamp(dragged ?? (Number.isFinite(stored) ? Number(stored) : DEFAULT_WIDTH_PX));
  /** Which way the pointer widens the panel. */
  const direction = side === 'right' ? -1 : 1;

  function save(next: number) {
    if (!userId) return;
    const { sidebarWidths, update } = useSettingsStore.getState();
    const own = { ...sidebarWidths[userId], [panel]: next };
    update({ sidebarWidths: { ...sidebarWidths, [userId]: own } });
  }

  function onPointerDown(event: PointerEvent) {
    if (event.button !== 0) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    // What is seen may be less than what was wished for.
    start.current = { x: event.clientX, width: element.current?.offsetWidth ?? width };
  }
  function onPointerMove(event: PointerEvent) {
    if (start.current) setDragged(start.current.width + (event.clientX - start.current.x) * direction);
  }
  function onPointerUp() {
    if (dragged !== undefined) save(width);
  }

  function onKeyDown(event: KeyboardEvent) {
    const step = (event.shiftKey ? LARGE_STEP_PX : STEP_PX) * direction;
    const next = { ArrowRight: width + step, ArrowLeft: width - step, Home: DEFAULT_WIDTH_PX }[event.key];
    if (next === undefined) return;
    event.preventDefault();
    save(event.key === 'Home' ? next : clamp(next));
  }

  return (
    <aside
      {...props}
      ref={element}
      className={cx(styles.panel, dragged !== undefined && styles.resizing, props.className)}
      style={{ ...props.style, '--sidebar-width': `${width}px` } as CSSProperties}
    >
      {props.children}
      {!isCramped && (
        // biome-ignore lint/a11y/useSemanticElements: a rule cannot be dragged
        <div
          className={cx('desk', styles.handle, styles[side])}
          role="separator"
          tabIndex={0}
          aria-orientation="vertical"
          aria-label={`Resize ${panel} panel`}
          aria-valuemin={min}
          aria-valuemax={max}
          aria-valuenow={width}
          title="Drag to resize, use arrow keys, or double-click to reset"
          onPointerDown={onPointerDown}
          onPointerMove={onPointerMove}
          onPointerUp={onPointerUp}
          onLostPointerCapture={() => {
            start.current = undefined;
            setDragged(undefined);
          }}
          onDoubleClick={() => save(DEFAULT_WIDTH_PX)}
          onKeyDown={onKeyDown}
        />
      )}
    </aside>
  );
}

export const SidePanelHead = ({ children }: { children: ReactNode }) => (
  <header className={styles.head}>{children}</header>
);
