/*
 * Turns the store's details into a list of names and values, dropping each row whose value comes
 * out empty.
 */
import type { GameStoreDetails } from '@/core/wire/media';
import styles from './GameFacts.module.css';

/** The few hard facts, each only if the store knows it. */
export function GameFacts({ store }: { store: GameStoreDetails }) {
  // Platforms the game lacks leave a falsy entry, filtered out before joining: Windows and Linux
  // without Mac give "Windows · Linux".
  const platforms = [store.windows && 'Windows', store.mac && 'Mac', store.linux && 'Linux'];
  // Empty lists join to an empty string and lose their row, while zero reviews become the text
  // "0", which is truthy and stays.
  const facts = [
    ['Release', store.releaseDate],
    ['Developer', store.developers.join(', ')],
    ['Publisher', store.publishers.join(', ')],
    ['Platforms', platforms.filter(Boolean).join(' · ')],
    ['Steam reviews', store.reviews?.toLocaleString()],
  ];
  return (
    <dl className={styles.facts}>
      {facts.map(
        ([name, value]) =>
          value && (
            <div key={name}>
              <dt>{name}</dt>
              <dd className="num">{value}</dd>
            </div>
          ),
      )}
    </dl>
  );
}
