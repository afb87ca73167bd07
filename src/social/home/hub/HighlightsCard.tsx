/*
 * Shows what friends did lately, from the highlights in the home news store, joined with the
 * friends in the social store. The card picks one of four states: rows, nothing new, failed, or
 * still loading. Each row then picks its text and buttons by the kind of highlight and the data
 * that comes with it.
 */
import { Sofa } from 'lucide-react';
import { densAvailable } from '@/core/rooms/roomStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import type { WatchActivityRecord } from '@/core/wire/activity';
import type { PersonSummary } from '@/core/wire/people';
import type { Highlight } from '@/core/wire/social';
import { useDenVisitStore } from '@/den/denVisitStore';
import { openWatchTitle } from '@/media/watchTarget';
import { GameIcon } from '@/people/GameIcon';
import { GameLink } from '@/people/GameLink';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import { SteamStoreButton } from '@/people/SteamStoreButton';
import { WatchActivityArt } from '@/social/activity/WatchActivityArt';
import { watchedSummary } from '@/social/activity/watchedSummary';
import { formatAgoCompact } from './formatSince';
import { HubCard, HubEmptyState, HubRows, HubSkeleton } from './HubCard';
import { loadHighlights, useHomeNews } from './homeNews';
import styles from './hubRow.module.css';

const MAX_HIGHLIGHTS = 6;

/** What friends did lately. */
export function HighlightsCard({ onMessage }: { onMessage: (userId: string) => unknown }) {
  // Undefined until a first load has succeeded, while an empty list means that there is nothing
  // new. The branches below rest on that difference.
  const items = useHomeNews((state) => state.highlights?.items);
  // A failure with items at hand keeps them on screen and offers the retry in the card's header;
  // without items, the retry takes the place of the rows.
  const hasFailed = useHomeNews((state) => state.highlightsFailed);
  const friends = useSocialStore((state) => state.friends);
  const retry = () => void loadHighlights();
  return (
    <HubCard
      title="Friend highlights"
      count={items?.length}
      index={7}
      onRetry={hasFailed && items ? retry : undefined}
    >
      {items?.length ? (
        <HubRows>
          {items.slice(0, MAX_HIGHLIGHTS).map((item) => {
            // A highlight carries only the user's id; name, avatar and colour come from the
            // friends list. With no friend found, the `&&` below renders nothing for that item.
            const friend = friends.find(({ id }) => id === item.userId);
            // One friend can have several highlights, so the user's id alone would not be a unique
            // key.
            const key = `${item.kind} ${item.userId} ${item.at}`;
            return friend && <HighlightRow key={key} item={item} friend={friend} onMessage={onMessage} />;
          })}
        </HubRows>
      ) : items ? (
        <HubEmptyState
          emoji="✨"
          text="Nothing new yet. Friends' rooms, games and watched activity show up here."
        />
      ) : hasFailed ? (
        <HubEmptyState emoji="🌧️" text="Could not load friend highlights.">
          <Button onClick={retry}>Retry</Button>
        </HubEmptyState>
      ) : (
        <HubSkeleton rows={2} />
      )}
    </HubCard>
  );
}

interface HighlightRowProps {
  item: Highlight;
  friend: PersonSummary;
  onMessage: (userId: string) => unknown;
}

function HighlightRow({ item, friend, onMessage }: HighlightRowProps) {
  // The text is chosen in this order: a `room` kind first, then anything with a `watch` record,
  // and the rest as a game. The game's store button and icon need both the `game` kind and a name,
  // and the visit button appears only where dens are available.
  const { kind, at, watch, game } = item;
  const { id, displayName } = friend;
  return (
    <li className="person">
      <ProfileTrigger
        person={friend}
        isSelf={false}
        onMessage={onMessage}
        className={styles.face}
        label={`Profile of ${displayName}`}
      >
        <Avatar name={displayName} url={friend.avatarUrl} color={friend.accentColor} />
      </ProfileTrigger>
      <span className={styles.words}>
        <b className={styles.name}>
          <span className="cut">{displayName}</span>
          <time dateTime={at}>{formatAgoCompact(at)}</time>
        </b>
        <small className="cut">
          {kind === 'room' ? (
            '🛋️ Redecorated their room'
          ) : watch ? (
            <span title={watchedSummary(watch)}>{watchedSummary(watch)}</span>
          ) : (
            <span className={styles.played}>
              🎮 Played
              <GameLink game={game ?? ''} className="cut">
                {game}
              </GameLink>
            </span>
          )}
        </small>
      </span>
      {watch && <WatchButton watch={watch} />}
      {kind === 'game' && game && (
        <>
          <SteamStoreButton game={game} iconOnly />
          <GameIcon game={game} size={32} />
        </>
      )}
      {kind === 'room' && densAvailable && (
        <IconButton
          size="s"
          label={`Visit ${displayName}'s room`}
          icon={<Sofa />}
          onClick={() => useDenVisitStore.getState().visit(id, displayName)}
        />
      )}
    </li>
  );
}

function WatchButton({ watch }: { watch: WatchActivityRecord }) {
  // Built once for both outcomes: it stands alone, or becomes the content of the button.
  const art = <WatchActivityArt activity={watch} />;
  // Without an id there is no title to open, so the picture stays plain and cannot be clicked.
  if (!watch.tmdbId) return art;
  return (
    <button type="button" title={`View ${watch.title}`} onClick={() => openWatchTitle(watch)}>
      {art}
    </button>
  );
}
