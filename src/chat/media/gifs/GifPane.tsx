/*
 * Shows a search field above one section of GIFs per provider. Typing changes the query, and an
 * effect then asks both providers and stores their answers together with the query they belong to.
 * A section shows its answer only while that query is still the one in the field, and reads as
 * loading otherwise.
 */
import { useEffect, useState } from 'react';
import panes from '@/chat/pickers/panes.module.css';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { SearchField } from '@/core/ui/SearchField';
import styles from './GifPane.module.css';
import type { GifResult } from './gifResult';
import { type GifProvider, type ProviderResult, searchAllGifProviders } from './searchGifs';

const TYPING_PAUSE_MS = 350;
const GIFS_PER_PROVIDER = 12;
/**
 * Each id is also the key under which that provider's answer is read from the search results.
 */
const PROVIDERS: readonly { id: GifProvider; name: string }[] = [
  { id: 'giphy', name: 'GIPHY' },
  { id: 'klipy', name: 'KLIPY' },
];

export function GifPane({ onPick }: { onPick: (gif: GifResult) => void }) {
  const [query, setQuery] = useState('');
  // The query is kept beside its results, so old GIFs give way to the loading text in the same
  // render that changes the field, without being cleared.
  const [found, setFound] = useState<{ query: string; results: Record<GifProvider, ProviderResult> }>();

  useEffect(() => {
    // Clearing the timer cannot stop a request already sent, so this flag drops a late answer: a
    // slow one for "ca" must not replace that for "cat".
    let wanted = true;
    const ask = async () => {
      const results = await searchAllGifProviders(query, GIFS_PER_PROVIDER);
      if (wanted) setFound({ query, results });
    };
    // An empty query, as on opening, asks without the pause, while letters typed less than 350 ms
    // apart lead to one request.
    const timer = setTimeout(ask, query ? TYPING_PAUSE_MS : 0);
    return () => {
      wanted = false;
      clearTimeout(timer);
    };
  }, [query]);

  return (
    <div className={styles.pane}>
      <p className={panes.note}>Searches GIPHY and KLIPY</p>
      <SearchField
        label="Search GIFs"
        placeholder="Search KLIPY"
        value={query}
        takesFocus
        onChange={setQuery}
      />
      <div className={panes.scroll}>
        {PROVIDERS.map(({ id, name }) => (
          <section key={id} aria-label={name}>
            <header className={styles.provider}>
              <b>{name}</b>
              <small>Powered by {name}</small>
            </header>
            <ProviderGifs
              name={name}
              result={found?.query === query ? found.results[id] : undefined}
              onPick={onPick}
            />
          </section>
        ))}
      </div>
    </div>
  );
}

interface ProviderGifsProps {
  name: string;
  /** Undefined while loading. */
  result: ProviderResult | undefined;
  onPick: (gif: GifResult) => void;
}

function ProviderGifs({ name, result, onPick }: ProviderGifsProps) {
  if (!result || result.error || result.gifs.length === 0) {
    return (
      <p className={panes.note} role="status">
        {statusText(name, result)}
      </p>
    );
  }
  return (
    <div className={styles.grid}>
      {result.gifs.map((gif) => (
        <button key={gif.id} type="button" title={gif.title} onClick={() => onPick(gif)}>
          <img src={mediaUrl(gif.preview)} alt={gif.title} loading="lazy" decoding="async" />
        </button>
      ))}
    </div>
  );
}

function statusText(name: string, result: ProviderResult | undefined): string {
  // The missing result is checked first, because the lines below read its error. Other errors,
  // such as "Failed to fetch", get the general wording instead of their own.
  if (!result) return `Loading ${name}…`;
  if (result.error === 'rate-limited') return `${name} request limit reached. Try again later.`;
  return result.error ? `${name} is unavailable right now.` : `No ${name} results.`;
}
