/*
 * Loads what the target points to and shows it as a title or a shared collection. The library, the
 * bookmarks and the saving state are held here and handed down, so the views, the foot and the
 * tracker work from the same data. Once `saving.tracked` is set, the progress tracker takes the
 * dialog's place, unless a share text is open. Closing the tracker brings the dialog back.
 */
import { useCallback, useState } from 'react';
import type { WatchTarget } from '@/core/links/watchLink';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import type { SharedWatchCollection, WatchTitleDetails } from '@/core/wire/watch';
import { WatchModal } from '../kit/WatchModal';
import { WatchShareDialog } from '../kit/WatchShareDialog';
import { WatchProgressTracker } from '../tracker/WatchProgressTracker';
import { useWatchBookmarks, useWatchCollections } from '../useWatchLibrary';
import { watchApi } from '../watchApi';
import { SavingOutcome } from './SavingOutcome';
import { SharedView } from './SharedView';
import { TitleView } from './TitleView';
import { useTitleSaving } from './useTitleSaving';
import { WantButton } from './WantButton';
import styles from './WatchDialog.module.css';

/**
 * Exactly one of the two, told apart by which key is there.
 */
type Shown = { title: WatchTitleDetails } | { shared: SharedWatchCollection; token: string };

/**
 * A failing request rejects, and reaches the person as the `failed` state with a retry.
 */
const load = async (target: WatchTarget): Promise<Shown> =>
  target.type === 'title'
    ? { title: await watchApi.title(target.kind, target.id) }
    : { shared: await watchApi.shared(target.token), token: target.token };

interface WatchDialogProps {
  target: WatchTarget;
  onClose: () => void;
}

/** One title or one shared collection, over every screen. */
export function WatchDialog(props: WatchDialogProps) {
  // Another target is another dialog, with nothing left of the one before.
  return <WatchTargetDialog key={JSON.stringify(props.target)} {...props} />;
}

/**
 * Relies on the key set above: its state belongs to one target and is never reset here.
 */
function WatchTargetDialog({ target, onClose }: WatchDialogProps) {
  // A loader written without `useCallback` would be a new function on each render, and `useLoaded`
  // could not tell that the target is the same.
  const loaded = useLoaded(useCallback(() => load(target), [target]));
  const library = useWatchCollections();
  // Hooks can't be called conditionally, so this one is told instead whether bookmarks are needed;
  // they are for shared collections only.
  const marks = useWatchBookmarks(target.type === 'list');
  // Lives above both the modal and the tracker, so the chosen collection and the typed name
  // outlast a visit to the tracker.
  const saving = useTitleSaving();
  const isPhone = useMediaQuery();
  // Null means that no share dialog is open. The checks are against null, so even an empty text
  // would count as open.
  const [shareText, setShareText] = useState<string | null>(null);
  const { tracked } = saving;

  const shown = loaded.state === 'ready' ? loaded.value : undefined;
  // While loading or after a failure both this and `shared` are undefined, and the modal falls
  // back to the label `Watch`.
  const title = shown && 'title' in shown ? shown.title : undefined;
  const shared = shown && 'shared' in shown ? shown.shared : undefined;

  // What is being written to share the title with stays until it is sent.
  if (tracked && shareText === null) {
    // The modal and the view in it are unmounted here, so state of their own, such as the shared
    // view's filter, starts afresh afterwards. What this component holds stays.
    return (
      <WatchProgressTracker
        key={tracked.entry.id}
        collectionId={tracked.collectionId}
        entry={tracked.entry}
        onSaved={() => void library.reload()}
        onClose={saving.stopTracking}
      />
    );
  }
  return (
    <>
      <WatchModal
        label={title?.title ?? shared?.name ?? 'Watch'}
        onClose={onClose}
        wide
        flush={!!title}
        // The name is out of sight, and not needed, once another collection is chosen.
        unsaved={!saving.collectionId && saving.newName.trim() !== ''}
        foot={
          title &&
          isPhone && (
            <div className={styles.foot}>
              <SavingOutcome saving={saving} />
              <WantButton title={title} saving={saving} />
            </div>
          )
        }
      >
        {library.error && (
          <div className={title ? styles.note : styles.above}>
            <ErrorNote retryLabel="Retry watch status" onRetry={() => void library.reload()}>
              Watch status unavailable: {library.error}
            </ErrorNote>
          </div>
        )}
        {loaded.state === 'failed' && <ErrorNote onRetry={loaded.reload}>{loaded.error}</ErrorNote>}
        {loaded.state === 'loading' && (
          <p className={styles.waiting} role="status">
            Loading Watch...
          </p>
        )}
        {title && (
          <TitleView
            title={title}
            library={library}
            saving={saving}
            onShare={setShareText}
            hideMain={isPhone}
          />
        )}
        {shared && target.type === 'list' && (
          <SharedView
            collection={shared}
            token={target.token}
            marks={marks}
            library={library}
            saving={saving}
            onShare={setShareText}
          />
        )}
      </WatchModal>
      {shareText !== null && <WatchShareDialog content={shareText} onClose={() => setShareText(null)} />}
    </>
  );
}
