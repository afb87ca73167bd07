/*
 * Shows what a collection is, with its posters, sharing state and counts, and offers the actions
 * on it as a whole. It keeps no state and does no work itself: the numbers are derived from the
 * entries on each render, and a press calls one of the functions in actions. The less common tools
 * are described once as a list, which is drawn as a menu on a phone and as a row of buttons
 * elsewhere.
 */
import { Ellipsis, Link, Link2Off, Pencil, Plus, Share2, Sparkles, Trash2 } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { MenuButton, MenuItem } from '@/core/ui/ContextMenu';
import { cx } from '@/core/ui/cx';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { IconButton } from '@/core/ui/IconButton';
import type { WatchCollection, WatchStatus } from '@/core/wire/watch';
import styles from './CollectionHead.module.css';
import { PosterFan } from './PosterFan';

interface CollectionHeadProps {
  collection: WatchCollection;
  busy: boolean;
  /**
   * The parent has to supply all eight, even though some are not on offer at a given moment:
   * "share" and "endSharing" need a shared collection, "enableSharing" one that is not.
   */
  actions: Record<
    'add' | 'discover' | 'pick' | 'edit' | 'share' | 'enableSharing' | 'endSharing' | 'remove',
    () => void
  >;
}

const FAN_SIZE = 3;

/** What a collection is, and what can be done with it as a whole. */
export function CollectionHead({ collection, busy, actions }: CollectionHeadProps) {
  const { name, description, shared, entries } = collection;
  const isPhone = useMediaQuery();
  // Both layouts draw from this list, so a tool added here turns up in either. Labels serve as
  // React keys and must stay distinct.
  const tools = [
    { label: 'Edit collection', Icon: Pencil, onSelect: actions.edit },
    ...(shared
      ? [
          { label: 'Share collection', Icon: Share2, onSelect: actions.share },
          { label: 'Revoke shared link', Icon: Link2Off, onSelect: actions.endSharing },
        ]
      : [{ label: 'Enable shared link', Icon: Link, onSelect: actions.enableSharing }]),
    { label: 'Delete collection', Icon: Trash2, onSelect: actions.remove, danger: true },
  ];
  // Of five entries with two finished, one being watched and two planned, the metrics read 5, 2
  // and 1. Planned ones count just in the total, but having at least one brings up the button to
  // pick tonight's watch.
  const withStatus = (status: WatchStatus) => entries.filter((entry) => entry.status === status).length;
  // Filters before it cuts, so that entries without a poster take up no place: with posters none,
  // A, B, C, D the fan gets A, B and C. Cutting first would leave two. Without any poster the fan
  // is left out.
  const fan = entries.filter(({ poster }) => poster).slice(0, FAN_SIZE);
  const metric = (count: number, what: string) => (
    <span>
      <b className="num">{count}</b> {what}
    </span>
  );
  return (
    <>
      <header className={styles.head}>
        {fan.length > 0 && <PosterFan entries={fan} small />}
        <div className="grow">
          <span className={styles.eyebrow}>{shared ? 'SHARED COLLECTION' : 'PRIVATE COLLECTION'}</span>
          <h2>{name}</h2>
          {description && <p>{description}</p>}
          <small>
            {shared
              ? 'Anyone signed in with the link can view titles, progress and ratings.'
              : 'Only you can view this collection.'}{' '}
            Private notes stay private.
          </small>
          <div className={styles.metrics}>
            {metric(entries.length, 'titles')}
            {metric(withStatus('finished'), 'watched')}
            {metric(withStatus('watching'), 'in progress')}
          </div>
        </div>
        <div className={styles.main}>
          {withStatus('planned') > 0 && (
            <Button variant="primary" aria-disabled={busy} onClick={actions.pick}>
              <Sparkles className="s" aria-hidden />
              Pick tonight's watch
            </Button>
          )}
          <Button onClick={actions.add}>
            <Plus className="s" aria-hidden />
            Add title
          </Button>
          <Button variant="quiet" onClick={actions.discover}>
            Browse Discover
          </Button>
          {isPhone && (
            <MenuButton trigger={<IconButton label="More" icon={<Ellipsis />} />}>
              {tools.map(({ label, Icon, danger, onSelect }) => (
                <MenuItem key={label} icon={<Icon />} danger={danger} disabled={busy} onSelect={onSelect}>
                  {label}
                </MenuItem>
              ))}
            </MenuButton>
          )}
        </div>
      </header>
      {!isPhone && (
        <div className={styles.tools}>
          {tools.map(({ label, Icon, danger, onSelect }) => (
            <Button
              key={label}
              size="s"
              variant="quiet"
              className={cx(danger && styles.danger)}
              aria-disabled={busy}
              onClick={onSelect}
            >
              <Icon className="s" aria-hidden />
              {label}
            </Button>
          ))}
        </div>
      )}
    </>
  );
}
