import * as v from 'valibot';
import { SPOTIFY_IMAGE_DOMAIN } from '@/core/config';
import type { ActivityMethods } from '../activity';
import type { CallShapes } from './calls';
import { flag, idList, optionalText, record, text, textOrNull } from './fields';

const MAX_NAME_LENGTH = 200;
const MAX_ADDRESS_LENGTH = 2000;

/** Everybody's client loads it unasked, so it has to come from where the music does. */
function isArtwork(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const { protocol, hostname } = new URL(address);
  return protocol === 'https:' && hostname.endsWith(`.${SPOTIFY_IMAGE_DOMAIN}`);
}

export const spotifyActivity = record({
  title: text('Title', { min: 1, max: MAX_NAME_LENGTH }),
  artist: optionalText('Artist', MAX_NAME_LENGTH),
  album: optionalText('Album', MAX_NAME_LENGTH),
  /** A picture from elsewhere is left out; the music counts all the same. */
  artwork: v.fallback(
    v.optional(v.pipe(v.string(), v.maxLength(MAX_ADDRESS_LENGTH), v.check(isArtwork))),
    undefined,
  ),
});

export const activitySharing = record({
  enabled: flag('Sharing'),
  friends: flag('Friends'),
  serverIds: idList('Servers'),
});

export const activityCalls: CallShapes<ActivityMethods> = {
  GetActivitySharing: [],
  SetActivitySharing: [activitySharing],
  SetActivity: [v.optional(textOrNull('Game', MAX_NAME_LENGTH), null)],
  SetSpotifyActivity: [v.nullish(spotifyActivity, null)],
};
