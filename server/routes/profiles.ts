/** What people put on their profiles beyond the account itself, and their 3D character. */
import type { ProfileExtras } from '@/core/wire/social';
import { areFriends } from '../access';
import type { Area } from '../area';
import { changesIn, type FieldChecks, oneOf, optionalText } from '../checks';
import { badRequest, notFound } from '../refusal';

const MAX_CHARACTER_LENGTH = 20_000;

const EXTRAS: FieldChecks<ProfileExtras> = {
  bannerPreset: (value) => optionalText(value, 'Banner', 40),
  themeSongUrl: (value) => {
    const url = optionalText(value, 'Theme song link', 500);
    if (url && !url.startsWith('https://'))
      throw badRequest('The theme song needs a link starting with https://.');
    return url;
  },
  themeSongTitle: (value) => optionalText(value, 'Theme song title', 80),
  nowType: (value) =>
    value === null ? null : oneOf(value, 'Type', ['reading', 'playing', 'watching', 'listening']),
  nowText: (value) => optionalText(value, 'Text', 80),
  mood: (value) => optionalText(value, 'Mood', 40),
};

export function profileRoutes({ handle, world, hub }: Area): void {
  handle('profileExtras', ({ params }) => {
    const user = world.users.get(params.userId);
    if (!user) throw notFound('That person');
    return user.extras;
  });

  handle('saveProfileExtras', ({ user, body }) => {
    user.extras = { ...user.extras, ...changesIn(body, EXTRAS) };
    return user.extras;
  });

  handle('friendsNow', ({ user }) =>
    [...world.users.values()]
      .filter(({ id }) => id === user.id || areFriends(world, id, user.id))
      .map(({ id, extras: { mood, nowType, nowText } }) => ({ userId: id, mood, nowType, nowText })),
  );

  handle('character', ({ user }) => user.character ?? {});
  handle('saveCharacter', ({ user, body }) => {
    if (JSON.stringify(body).length > MAX_CHARACTER_LENGTH) throw badRequest('That character is too large.');
    user.character = { ...body };
    hub.toAll('CharacterChanged', user.id);
    return user.character;
  });
}
