/*
 * Holds the watch area together: it keeps the chosen section, loads the library and the catalog
 * setup, and draws what belongs to that section. One library object feeds the continue card,
 * Discover, the collections and the history, so a reload from one of them reaches the others; the
 * saved section loads its own bookmarks. Moves between sections go through go, which also says
 * what the collections section should open at.
 */
import { Clapperboard } from 'lucide-react';
import { useState } from 'react';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { Segmented } from '@/core/ui/Segmented';
import { ContinueCard, continuePick } from './ContinueCard';
import { CollectionsView, type Opening } from './collections/CollectionsView';
import { DiscoverBrowser, TileBones } from './discover/DiscoverBrowser';
import { CatalogCredits } from './kit/CatalogCredits';
import { SavedCollections } from './SavedCollections';
import { useWatchCollections } from './useWatchLibrary';
import { WatchedHistory } from './WatchedHistory';
import styles from './WatchPanel.module.css';
import { watchApi } from './watchApi';

/**
 * The "as const" keeps each value as a literal type, from which Section is derived. A section
 * added here also needs its own branch in WatchPanel, or its tab shows nothing.
 */
const SECTIONS = [
  { value: 'discover', label: 'Discover' },
  { value: 'collections', label: 'My collections' },
  { value: 'saved', label: 'Saved' },
  { value: 'watched', label: 'Watched' },
] as const;
type Section = (typeof SECTIONS)[number]['value'];

/** Films and series: what there is, what the person keeps, and what they have seen. */
export function WatchPanel() {
  const [section, setSection] = useState<Section>('discover');
  const [opening, setOpening] = useState<Opening | null>(null);
  /** Raised to come back to the start of a section that is open already. */
  const [visit, setVisit] = useState(0);
  // The function is handed over as it is and not wrapped, so it stays the same from render to
  // render.
  const catalog = useLoaded(watchApi.configured, 'The catalog could not be loaded.');
  const library = useWatchCollections();
  // Worked out from the library on each render, so a reload moves on to the next title or takes
  // the card away. Outside Discover there is no pick and hence no card.
  const pick = section === 'discover' ? continuePick(library.collections) : undefined;

  // Without a second argument the opening is reset to null, so a plain change of tab does not jump
  // to the entry tracked before. The three updates land in one render. If "collections" is open
  // already, visit going from 0 to 1 changes the key of CollectionsView, which mounts it afresh.
  function go(next: Section, to: Opening | null = null) {
    setSection(next);
    setOpening(to);
    setVisit((count) => count + 1);
  }

  return (
    <div className={`scroll ${styles.panel}`}>
      <Segmented
        label="Watch sections"
        className={styles.tabs}
        options={SECTIONS}
        value={section}
        onChange={(next) => go(next)}
      />
      {pick && (
        <ContinueCard
          pick={pick}
          reload={library.reload}
          onTrack={() => go('collections', { collectionId: pick.collection.id, entryId: pick.entry.id })}
        />
      )}
      {catalog.state === 'failed' && (
        <ErrorNote className={styles.note} retryLabel="Retry catalog setup" onRetry={catalog.reload}>
          {catalog.error}
        </ErrorNote>
      )}
      {library.error && (
        <ErrorNote className={styles.note} retryLabel="Retry library" onRetry={() => void library.reload()}>
          Your saved titles could not be refreshed: {library.error}
        </ErrorNote>
      )}
      {section === 'discover' &&
        (catalog.state === 'ready' && catalog.value.configured ? (
          <DiscoverBrowser library={library} />
        ) : (
          <NoCatalog state={catalog.state} onStart={() => go('collections')} />
        ))}
      {section === 'collections' && (
        <CollectionsView key={visit} library={library} opening={opening} onDiscover={() => go('discover')} />
      )}
      {section === 'saved' && <SavedCollections />}
      {section === 'watched' && <WatchedHistory library={library} />}
      <CatalogCredits />
    </div>
  );
}

interface NoCatalogProps {
  state: 'failed' | 'loading' | 'ready';
  onStart: () => void;
}

function NoCatalog({ state, onStart }: NoCatalogProps) {
  // The panel comes here with "ready" only when the answer was that no catalog is configured, so
  // here "ready" means missing. A failed load gets a title without text or button, as the retry
  // stands in the error note further up.
  const isMissing = state === 'ready';
  if (state === 'loading') return <TileBones>Loading catalog...</TileBones>;
  return (
    <EmptyState
      art={<Clapperboard className={styles.art} aria-hidden />}
      title={isMissing ? 'Set up discovery' : 'Catalog unavailable'}
      text={
        isMissing &&
        'Movie and TV discovery needs a TMDB API token configured by your server owner. You can already keep collections and add titles manually.'
      }
      action={isMissing && <Button onClick={onStart}>Start my collection</Button>}
    />
  );
}
