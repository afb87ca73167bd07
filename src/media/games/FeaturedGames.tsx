/*
 * Shows the store's own lists for a region, each in a section that can be folded. Bones stand in
 * while they load, and an error with a retry appears when loading fails or the answer has no lists
 * in it. A single list without games is just left out.
 */
import { useCallback } from 'react';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import type { FeaturedGames as FeaturedLists, StoreRegion } from '@/core/wire/media';
import { CollapsibleGameSection } from './CollapsibleGameSection';
import styles from './FeaturedGames.module.css';
import { GameBones, GameGrid } from './GameGrid';
import { gameStore } from './gameStore';

/**
 * Sets the order on the page, whatever the order of the answer. Each key picks a list and is also
 * the id under which its folding is remembered, so a renamed key starts unfolded.
 */
const LISTS: readonly { key: keyof FeaturedLists; title: string; note: string }[] = [
  { key: 'topSellers', title: 'Popular on Steam', note: 'Best sellers right now' },
  { key: 'specials', title: 'On sale', note: 'Discounted today' },
  { key: 'newReleases', title: 'New releases', note: 'Just out' },
];

/** What the store itself puts in its window. */
export function FeaturedGames({ region }: { region: StoreRegion }) {
  // The loader changes only with the region, so a render for another reason passes the same
  // function.
  const lists = useLoaded(useCallback(() => gameStore.featured(region), [region]));
  if (lists.state === 'loading') {
    return (
      <section className={styles.loading} role="status">
        <p>Loading Steam's lists…</p>
        <GameBones count={10} />
      </section>
    );
  }
  // A store that gave nothing answers without any list.
  if (lists.state === 'failed' || Object.keys(lists.value).length === 0) {
    return (
      <ErrorNote className={styles.failed} onRetry={lists.reload}>
        Steam's lists are not available right now. Search still works.
      </ErrorNote>
    );
  }
  return LISTS.map(({ key, title, note }) => {
    // A list may be missing while others have come, so it is treated like an empty one.
    const cards = lists.value[key] ?? [];
    if (!cards.length) return null;
    return (
      <CollapsibleGameSection key={key} id={key} title={title} note={note} count={cards.length} label={title}>
        <GameGrid cards={cards} />
      </CollapsibleGameSection>
    );
  });
}
