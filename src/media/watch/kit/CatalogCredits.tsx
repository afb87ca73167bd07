import { useState } from 'react';
import { TMDB_LOGO_URL, TMDB_URL } from '@/core/config';
import { OutsideLink } from '@/core/ui/OutsideLink';
import styles from './CatalogCredits.module.css';

/** Where what is known of films and series comes from, in the words that its owner asks for. */
export function CatalogCredits() {
  const [broken, setBroken] = useState(false);
  return (
    <details className={styles.credits}>
      <summary>Catalog credits</summary>
      <p>
        <OutsideLink href={TMDB_URL}>
          {broken ? (
            'TMDB'
          ) : (
            <img src={TMDB_LOGO_URL} alt="TMDB" loading="lazy" onError={() => setBroken(true)} />
          )}
        </OutsideLink>
        This product uses the TMDB API but is not endorsed or certified by TMDB.
      </p>
    </details>
  );
}
