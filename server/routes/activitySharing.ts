/** What people play and hear: who may see it, and how it is drawn. */
import { SPOTIFY_IMAGE_DOMAIN } from '@/core/config';
import type { ActivitySharing, SpotifyActivity } from '@/core/wire/activity';
import { sharingOf } from '../activity/activities';
import type { Area } from '../area';
import { flag, idList, optionalText, text } from '../checks';
import { badRequest } from '../refusal';

const MAX_NAME_LENGTH = 200;
const MAX_ADDRESS_LENGTH = 2000;

/** Everybody's client loads it unasked, so it has to come from where the music does. */
function isArtwork(value: unknown): value is string {
  if (typeof value !== 'string' || value.length > MAX_ADDRESS_LENGTH || !URL.canParse(value)) return false;
  const { protocol, hostname } = new URL(value);
  return protocol === 'https:' && hostname.endsWith(`.${SPOTIFY_IMAGE_DOMAIN}`);
}

export function activitySharingRoutes({ method, hub, activities }: Area): void {
  method('SetActivity', ({ user }, game) =>
    activities.set(user.id, { game: optionalText(game ?? null, 'Game', MAX_NAME_LENGTH) }),
  );
  method('SetSpotifyActivity', ({ user }, track) => {
    if (!track) return activities.set(user.id, { music: null });
    const { title, artist, album, artwork } = track as Partial<Record<keyof SpotifyActivity, unknown>>;
    const music: SpotifyActivity = { title: text(title, 'Title', { min: 1, max: MAX_NAME_LENGTH }) };
    if (artist) music.artist = text(artist, 'Artist', { max: MAX_NAME_LENGTH });
    if (album) music.album = text(album, 'Album', { max: MAX_NAME_LENGTH });
    if (isArtwork(artwork)) music.artwork = artwork;
    activities.set(user.id, { music });
  });

  method('GetActivitySharing', ({ user }) => sharingOf(user));
  method('SetActivitySharing', ({ user }, sharing) => {
    if (typeof sharing !== 'object' || !sharing) throw badRequest('The sharing choice is missing.');
    const given = sharing as Partial<Record<keyof ActivitySharing, unknown>>;
    user.activitySharing = {
      enabled: flag(given.enabled, 'Sharing'),
      friends: flag(given.friends, 'Friends'),
      serverIds: idList(given.serverIds, 'Servers'),
    };
    activities.changed(user.id);
    // The person's other devices show the same switches.
    hub.send(hub.of(user.id), 'ActivitySharingChanged', user.activitySharing);
    return user.activitySharing;
  });
}
