import {
  memo,
  type ReactNode,
  type Ref,
  type RefObject,
  useCallback,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import { positionOf } from '@/core/messages/messageLists';
import { cx } from '@/core/ui/cx';
import { isTextField, returnPaths } from '@/core/ui/keepFocus';
import styles from './MessageList.module.css';
import { RowHeights, type Span } from './rowHeights';
import { moveByKeys, useOneStop } from './rowKeys';
import { ListMemory, RowId } from './rowState';
import { rowsInUse } from './rowsInUse';
import { ScrollKeeper } from './ScrollKeeper';

/** Drawn beyond the edges, so that rows are there before they are scrolled to and their pictures have loaded. */
const BEYOND_PX = 1100;
/** Space left above a message that the list is opened at. */
const TOP_SPACE_PX = 12;

export interface MessageListHandle {
  /** Brings a row into view; it stays there until the person scrolls. */
  show: (id: number, at: 'top' | 'centre', smooth?: boolean) => void;
  showEnd: (smooth?: boolean) => void;
}

interface MessageListProps<Row extends { id: number }> {
  ref: Ref<MessageListHandle>;
  /** In ascending order of ids. */
  rows: readonly Row[];
  /** Draws a row. The same function has to draw the same thing, so that the list can rest while nothing changes. */
  renderRow: (row: Row, index: number, rows: readonly Row[]) => ReactNode;
  label: string;
  /** Stands above the first row. */
  header?: ReactNode;
  /** The element that scrolls. */
  scroller: RefObject<HTMLElement | null>;
  onAtEnd: (atEnd: boolean) => void;
  onReachTop: () => void;
  /** The person is done with the list and wants to write. */
  onLeave: () => void;
}

/**
 * A list of any length that opens at its end. Only the rows near the visible part are drawn, with gaps as high as
 * the others in their place, so a long history costs no more than a short one.
 */
export const MessageList = memo(function MessageList<Row extends { id: number }>({
  rows,
  renderRow,
  label,
  header,
  scroller,
  ...props
}: MessageListProps<Row>) {
  const content = useRef<HTMLDivElement>(null);
  const keeper = useRef<ScrollKeeper>(null);
  const [heights] = useState(() => new RowHeights());
  const [memory] = useState(() => new Map<string, unknown>());
  const [, redraw] = useState<unknown>();
  const [inUse, setInUse] = useState<readonly number[]>([]);

  const lookForUse = useCallback(() => {
    if (!content.current) return;
    const now = rowsInUse(content.current);
    setInUse((before) => (now.join() === before.join() ? before : now));
  }, []);

  /** What has the focus and belongs to a row, yet is drawn elsewhere: it gives that back to whoever was writing. */
  const layer = useRef<Element>(null);

  const latest = useRef({ rows, ...props });
  latest.current = { rows, ...props };

  useLayoutEffect(() => {
    if (!scroller.current || !content.current) return;
    const kept = new ScrollKeeper(scroller.current, content.current, {
      // React refuses to draw at once while it is at work on a change, but not right after it.
      redraw: () =>
        queueMicrotask(() =>
          flushSync(() => {
            // What had the focus may have gone without a word.
            lookForUse();
            redraw({});
          }),
        ),
      rowInGap: (gap, px) => {
        const { rows } = latest.current;
        const [start = 0, end = 0] = (gap.dataset.gap ?? '').split('-').map(Number);
        return rows[heights.at(rows, { start, end }, px)]?.id;
      },
      measured: (id, height) => heights.set(id, height),
      atEnd: (atEnd) => latest.current.onAtEnd(atEnd),
      reachTop: () => latest.current.onReachTop(),
    });
    keeper.current = kept;
    return () => kept.stop();
  }, [heights, scroller, lookForUse]);

  useOneStop(scroller);

  useLayoutEffect(() => {
    keeper.current?.settle();
    // A row that was deleted has taken the focus along, and keys would lead nowhere.
    const gone = inUse.find((id) => rows[positionOf(rows as Row[], id)]?.id !== id);
    if (document.activeElement !== document.body || gone === undefined) return;
    if (layer.current && isTextField(returnPaths.get(layer.current)?.[0])) return;
    const next = rows[Math.min(positionOf(rows as Row[], gone), rows.length - 1)];
    const message = content.current?.querySelector<HTMLElement>(`[data-row="${next?.id}"] > article`);
    (message ?? scroller.current)?.focus({ preventScroll: true });
  });

  useImperativeHandle(
    props.ref,
    () => ({
      show(id, at, smooth = false) {
        const centred = ((scroller.current?.clientHeight ?? 0) - heights.of(id)) / 2;
        const offset = at === 'top' ? TOP_SPACE_PX : Math.max(TOP_SPACE_PX, centred);
        keeper.current?.show({ id, offset }, smooth);
      },
      showEnd: (smooth = false) => keeper.current?.show('end', smooth),
    }),
    [heights, scroller],
  );

  const height = scroller.current?.clientHeight || window.innerHeight;
  const place = keeper.current?.place;
  const span = place
    ? heights.around(
        rows,
        positionOf(rows as Row[], place.id),
        place.offset + BEYOND_PX,
        height - place.offset + BEYOND_PX,
      )
    : heights.around(rows, rows.length, height + BEYOND_PX, 0);

  return (
    <section
      className={cx('scroll', styles.list)}
      ref={scroller}
      aria-label={label}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls has to be reachable by keyboard.
      tabIndex={0}
      onKeyDown={(event) => {
        // Menus are drawn elsewhere, yet their keys come by here.
        if (event.defaultPrevented || !event.currentTarget.contains(event.target as Node)) return;
        if (event.key === 'Escape') {
          event.stopPropagation();
          props.onLeave();
        } else moveByKeys(event);
      }}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only watches what happens inside its rows. */}
      <div
        ref={content}
        onFocus={({ target }) => {
          layer.current = content.current?.contains(target) ? null : target.closest('[data-layer]');
          lookForUse();
        }}
        onBlur={lookForUse}
        onPlayCapture={lookForUse}
        onPauseCapture={lookForUse}
        onLoadCapture={({ target }) => target instanceof HTMLIFrameElement && lookForUse()}
      >
        <ListMemory value={memory}>
          {header}
          {drawnSpans(rows, span, inUse).flatMap((drawn, n, spans) => {
            const gap = { start: spans[n - 1]?.end ?? 0, end: drawn.start };
            // Named after the row below it, a gap never changes places with a row: an embedded film that is moved on the
            // page begins anew.
            const below = `gap${rows[gap.end]?.id}`;
            return [
              gap.end > gap.start && <Gap key={below} span={gap} height={heights.sum(rows, gap)} />,
              ...rows.slice(drawn.start, drawn.end).map((row, i) => (
                <div key={row.id} className={styles.row} data-row={row.id}>
                  <RowId value={row.id}>{renderRow(row, drawn.start + i, rows)}</RowId>
                </div>
              )),
            ];
          })}
        </ListMemory>
      </div>
    </section>
  );
}) as <Row extends { id: number }>(props: MessageListProps<Row>) => ReactNode;

function Gap({ span, height }: { span: Span; height: number }) {
  return <div data-gap={`${span.start}-${span.end}`} style={{ height }} />;
}

/** The span on screen with the rows in use around it, and an empty span at the end to close the last gap. */
function drawnSpans(rows: readonly { id: number }[], span: Span, inUse: readonly number[]): Span[] {
  const alone = inUse
    .map((id) => positionOf(rows as { id: number }[], id))
    .filter((at, n) => rows[at]?.id === inUse[n] && (at < span.start || at >= span.end))
    .map((at) => ({ start: at, end: at + 1 }));
  return [...alone, span, { start: rows.length, end: rows.length }].sort((a, b) => a.start - b.start);
}
