/** What Dens look like, and the pictures and songs that their owners bring. */
import { randomUUID } from 'node:crypto';
import { join } from 'node:path';
import { MAX_ITEMS, validateDen } from '@/core/den/validateDen';
import type { DenLayout } from '@/core/wire/den';
import type { Area } from '../area';
import type { PhotoChange } from '../lounge/memories';
import type { Rooms } from '../lounge/rooms';
import { secondsOf } from '../music/recording';
import { badRequest, gameRuns, notFound, Refusal } from '../refusal';
import type { DenRecord } from '../state';
import { UPLOAD_PATH } from '../uploads';
import { captionPhoto, pinPhoto, unpinPhoto } from './boardPins';
import { denOf } from './denRoom';
import { requireGuest } from './guests';
import { pictureType, songType } from './mediaTypes';

const MB = 1024 ** 2;
/** Documents of Dens know no other ones. */
const ENDINGS: Record<string, string> = { 'image/jpeg': 'jpg', 'image/png': 'png', 'image/webp': 'webp' };
const MAX_PICTURE_BYTES = 100 * MB;
const MAX_SONG_BYTES = 40 * MB;
const MAX_SONGS = 30;
const MAX_TITLE = 120;

/** Returns what is to be done with the photos that people leave; it tells whether the photo then hangs on a board. */
export function denRoutes(area: Area, rooms: Rooms) {
  const { handle, world, receiveUpload, roomsInPlay, uploadFolder } = area;
  const recordOf = (ownerId: string): DenRecord =>
    world.dens.get(ownerId) ?? world.dens.add({ id: ownerId, layout: null, tracks: [] });

  // The revision goes one above the stored one, whatever number the layout brings: a Den never
  // saved counts as 0 and becomes 1. The layout is replaced as a whole and people inside get it at
  // once; refreshing the rooms is left to saveDen.
  function keep(ownerId: string, layout: DenLayout): DenLayout {
    const den = { ...layout, revision: denOf(world, ownerId).revision + 1 };
    recordOf(ownerId).layout = den;
    rooms.byId(ownerId)?.toAll('DenChanged', den);
    return den;
  }

  handle('den', ({ user, params }) => {
    requireGuest(world, user.id, params.ownerId);
    return denOf(world, params.ownerId);
  });

  handle('saveDen', ({ user, body: den }) => {
    // Comes first, because the steps after it read items and pictures as if they were well formed.
    const wrong = validateDen(den);
    if (wrong.length > 0) throw badRequest(`This Den can’t be saved: ${wrong.join(', ')}.`);
    if (roomsInPlay.has(user.id)) throw gameRuns();
    const before = denOf(world, user.id);
    // A layout without a revision passes. One that was loaded at 0 fails after a photo has been
    // pinned, since that raised the stored number to 1.
    if ((den.revision ?? before.revision) !== before.revision) {
      throw new Refusal(409, 'Your room was changed elsewhere. Please try again.');
    }
    // A room that is fuller already may be furnished on, as long as it doesn't grow.
    if (den.items.length > Math.max(MAX_ITEMS, before.items.length)) {
      throw badRequest(`A room holds up to ${MAX_ITEMS} pieces.`);
    }
    // Pictures that the Den holds already pass without a look at the uploads; new ones need an
    // entry there.
    const known = new Set(picturesIn(before));
    const isUpload = (url: string) => world.uploads.has(url.slice(UPLOAD_PATH.length + 1));
    if (!picturesIn(den).every((url) => known.has(url) || isUpload(url))) {
      throw badRequest('A picture of this Den was never uploaded.');
    }
    const kept = keep(user.id, den);
    recordOf(user.id).furnishedAt = new Date().toISOString();
    // Has to follow keep, since denRoom reads the stored layout when a room is renewed.
    rooms.refresh();
    return kept;
  });

  handle('uploadWallArt', ({ user, request }) =>
    receiveUpload(request, user.id, {
      maxBytes: MAX_PICTURE_BYTES,
      typeOf: pictureType,
      // The ending follows the type that was found, not the name the sender gave: a PNG called
      // Beach.JPEG is stored as .png. A type added to pictureType needs an entry in ENDINGS too.
      nameOf: (random, type) => `${random}_${randomUUID().replaceAll('-', '')}.${ENDINGS[type]}`,
    }),
  );

  const tracksChanged = (ownerId: string) => rooms.byId(ownerId)?.toAll('DenTracksChanged');
  handle('denTracks', ({ user, params }) => {
    requireGuest(world, user.id, params.ownerId);
    return (world.dens.get(params.ownerId)?.tracks ?? []).map(({ title }) => ({ title }));
  });
  handle('uploadDenTrack', async ({ user, request }) => {
    const full = () => badRequest(`A room holds up to ${MAX_SONGS} tracks.`);
    // Refuses before megabytes are received. The same check follows the awaits, because two
    // uploads started at 29 tracks would both pass here.
    if (recordOf(user.id).tracks.length >= MAX_SONGS) throw full();
    const rule = { maxBytes: MAX_SONG_BYTES, typeOf: songType };
    const file = await receiveUpload(request, user.id, rule);
    const stored = world.uploads.get(file.url.slice(UPLOAD_PATH.length + 1));
    const seconds = stored && (await secondsOf(join(uploadFolder, stored.id), stored.type));
    const { tracks } = recordOf(user.id);
    // Others may have arrived while this one was on its way.
    if (tracks.length >= MAX_SONGS) throw full();
    // "Slow Boat.mp3" becomes "Slow Boat"; a name of nothing but an ending, such as ".mp3", leaves
    // an empty text and becomes "Track".
    const title = file.name.replace(/\.\w{1,5}$/, '').slice(0, MAX_TITLE) || 'Track';
    // An unknown or zero length leaves seconds out of the track.
    tracks.push({ title, url: file.url, ...(seconds && { seconds }) });
    tracksChanged(user.id);
    return file;
  });
  handle('deleteDenTrack', ({ user, params }) => {
    const { tracks } = recordOf(user.id);
    // Number('') is 0, so without the pattern an empty index would mean the first track.
    if (!/^\d{1,3}$/.test(params.index) || !tracks[Number(params.index)]) throw notFound('That track');
    tracks.splice(Number(params.index), 1);
    tracksChanged(user.id);
  });

  return function hangPhoto(
    ownerId: string,
    { imageUrl, text }: { imageUrl: string; text: string },
    change: PhotoChange,
  ): boolean {
    if (!world.users.has(ownerId)) return false;
    const den = denOf(world, ownerId);
    const pin = { imageUrl, caption: text || null };
    const hung = { added: pinPhoto, reworded: captionPhoto, removed: unpinPhoto }[change](den, pin);
    // The board functions return the same object when nothing changed; then no revision is used up
    // and nobody inside is told.
    if (hung !== den) keep(ownerId, hung);
    return picturesIn(hung).includes(imageUrl);
  };
}

/**
 * Gathers an item's own picture, its pins and its slots. Empty slots and items without a picture
 * yield null or undefined, which the filter drops.
 */
const picturesIn = ({ items }: DenLayout): string[] =>
  items
    .flatMap(({ imageUrl, pins, slots }) => [
      imageUrl,
      ...(pins ?? []).map((pin) => pin.imageUrl),
      ...(slots ?? []).map((slot) => slot?.imageUrl),
    ])
    .filter((url) => url != null);
