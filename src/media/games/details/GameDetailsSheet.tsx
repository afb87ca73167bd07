/*
 * Builds the dialog for one game from the store's answer and from what the opener already knew.
 * The load state and app id come from useStoreDetails; title, website and media list are derived
 * from the answer on each render. The position in that media list is the one piece of state here:
 * the hero's trailer button and the strip set it, the viewer shows while it is set, moves it and
 * clears it on closing. The players' section stands outside the store part, so it shows whatever
 * the store answers.
 */
import { Play, Store, X } from 'lucide-react';
import { useState } from 'react';
import { openSteamStore } from '@/core/activity/gamePings';
import { YOUTUBE_URL } from '@/core/config';
import { Button } from '@/core/ui/Button';
import { Dialog } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useHidesPage } from '@/core/ui/hooks/useCoversPage';
import { PHONE_LAYOUT } from '@/core/ui/hooks/useMediaQuery';
import { IconButton } from '@/core/ui/IconButton';
import { openExternal } from '@/core/ui/openExternal';
import { safeHttpUrl } from '@/core/ui/safeHttpUrl';
import styles from './GameDetailsSheet.module.css';
import { GameFacts } from './GameFacts';
import { GameHero } from './GameHero';
import { GameMediaStrip } from './GameMediaStrip';
import { GameMediaViewer } from './GameMediaViewer';
import { GamePlayers } from './GamePlayers';
import { gameMedia } from './gameMedia';
import { useStoreDetails } from './useStoreDetails';

interface GameDetailsSheetProps {
  /**
   * The name used for looking up art, activity and the app id. It also serves as the title until
   * the store gives its own.
   */
  game: string;
  /** What the place that opened it knows of the game already. */
  openedId: number | null;
  /**
   * The hero takes this when the store has no header image to offer, for example while details are
   * loading. With null it goes on to the art found by name.
   */
  openedImage: string | null;
  onClose: () => void;
}

/** What the store tells of a game, and who plays it. */
export function GameDetailsSheet({ game, openedId, openedImage, onClose }: GameDetailsSheetProps) {
  useHidesPage(PHONE_LAYOUT);
  // The app id does not depend on the details being ready, so the footer can offer the Steam page
  // even when the store request failed. An id from the opener wins over one looked up by name.
  const { details, appId } = useStoreDetails(game, openedId);
  // Undefined means that the viewer is closed. Zero is a real position, the first item, so a check
  // for truthiness would keep that one from opening.
  const [position, setPosition] = useState<number>();
  // Null stands for three cases: still loading, failed, and an answer that has no page for the
  // game. The markup tells them apart by details.state.
  const store = details.state === 'ready' ? details.value : null;
  // Trailers come first in this list, so if the first item is no trailer there is none, and the
  // hero's button can simply open position 0. Strip and viewer must get the same list, or a picked
  // position would open another item.
  const media = store ? gameMedia(store) : [];
  // An empty name from the store falls back to the given one too, which ?? would not do.
  const name = store?.name || game;
  const website = safeHttpUrl(store?.website);
  // The name is encoded because characters such as & would end the query early: "A & B" becomes
  // "A%20%26%20B" before the rest. The footer uses this, and so does the viewer when a trailer
  // can't play.
  const searchTrailer = () =>
    openExternal(`${YOUTUBE_URL}/results?search_query=${encodeURIComponent(`${name} official trailer`)}`);

  return (
    <Dialog
      title={name}
      label={`${game} details`}
      hideHeader
      bare
      mark="game-overlay"
      // The focus is on the sheet: whoever is still writing as it opens would search YouTube with the next space.
      closeLabel="Close"
      className={styles.sheet}
      onClose={onClose}
    >
      <div className={styles.body}>
        <GameHero
          game={game}
          store={store}
          openedImage={openedImage}
          onTrailer={media[0]?.kind === 'trailer' ? () => setPosition(0) : undefined}
        />
        <div className={styles.text}>
          {details.state === 'loading' && (
            <div className={styles.bones} role="status" aria-label="Loading game info…">
              <p>Loading game info…</p>
              <span className="bone" />
              <span className="bone" />
              <span className="bone" />
              <span className="bone" />
            </div>
          )}
          {details.state === 'failed' && (
            <ErrorNote onRetry={details.reload}>
              Steam did not answer, so there are no store details right now.
            </ErrorNote>
          )}
          {details.state === 'ready' && !store && (
            <p className={styles.dim}>No store page for this one. It is probably not on Steam.</p>
          )}
          {store && (
            <>
              {store.shortDescription && <p>{store.shortDescription}</p>}
              <div className={styles.tags}>
                {store.genres.map((genre) => (
                  <span key={genre} className="pill">
                    {genre}
                  </span>
                ))}
                {store.features.map((feature) => (
                  <span key={feature} className={`pill ${styles.feature}`}>
                    {feature}
                  </span>
                ))}
              </div>
              {media.length > 0 && (
                <GameMediaStrip
                  className={styles.strip}
                  items={media}
                  labelOf={(item) =>
                    item.kind === 'trailer'
                      ? `Play trailer: ${item.name}`
                      : `Open ${item.label.toLowerCase()}`
                  }
                  onPick={setPosition}
                />
              )}
              <GameFacts store={store} />
            </>
          )}
          <GamePlayers game={game} />
        </div>
      </div>
      <footer className={styles.foot}>
        {website && (
          <Button variant="quiet" onClick={() => openExternal(website)}>
            Website
          </Button>
        )}
        <Button variant="quiet" onClick={searchTrailer}>
          <Play className="s" aria-hidden />
          Search YouTube
        </Button>
        {appId && (
          <Button variant="primary" className="num" onClick={() => openSteamStore(appId)}>
            <Store size={17} aria-hidden />
            View on Steam{store && !store.isFree && store.price && ` · ${store.price}`}
          </Button>
        )}
      </footer>
      <IconButton label="Close" icon={<X />} className={styles.close} onClick={onClose} />
      {store && position !== undefined && (
        <GameMediaViewer
          name={name}
          items={media}
          position={position}
          onMove={setPosition}
          onClose={() => setPosition(undefined)}
          onYouTube={searchTrailer}
        />
      )}
    </Dialog>
  );
}
