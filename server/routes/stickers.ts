/** The pictures that a server's members have made into stickers. */
import { Permission } from '@/core/wire/permissions';
import { may, serverFor } from '../access';
import type { Area } from '../area';
import { badRequest, forbidden, notFound } from '../refusal';
import { newId } from '../state';
import { UPLOAD_PATH } from '../uploads';

const MAX_STICKERS = 200;

/**
 * Each handler takes the server's id from `serverFor` or from the stored sticker, and asks `may`
 * about that same id.
 */
export function stickerRoutes({ handle, world }: Area): void {
  const stickersOf = (serverId: string) =>
    [...world.stickers.values()].filter((sticker) => sticker.serverId === serverId);

  handle('listStickers', ({ user, params }) =>
    stickersOf(serverFor(world, user, params.serverId).id).map(({ serverId: _, ...sticker }) => sticker),
  );

  handle('createSticker', ({ user, params, body }) => {
    const { id: serverId } = serverFor(world, user, params.serverId);
    if (!may(world, user.id, serverId, Permission.CreateExpressions)) {
      throw forbidden('You are not allowed to add stickers here.');
    }
    // Counted before adding: with 199 stickers one more fits, with 200 the request is refused.
    if (stickersOf(serverId).length >= MAX_STICKERS) throw badRequest('This server has enough stickers.');
    const { name, url } = body;
    // The slice drops as many characters as the upload path and its slash have, whatever they are.
    // The `startsWith` below is what ties the address to an upload here.
    const picture = world.uploads.get(url.slice(UPLOAD_PATH.length + 1));
    if (!picture?.type.startsWith('image/') || !url.startsWith(`${UPLOAD_PATH}/`)) {
      throw badRequest('A sticker needs an uploaded image.');
    }
    const id = newId();
    // The type comes from the upload's record, not from the request.
    world.stickers.set(id, { id, serverId, name, url, type: picture.type, createdById: user.id });
  });

  handle('deleteSticker', ({ user, params }) => {
    const sticker = world.stickers.get(params.stickerId);
    if (!sticker) throw notFound('That sticker');
    // The result goes unused: the call is there for what it refuses.
    serverFor(world, user, sticker.serverId);
    const manages = may(world, user.id, sticker.serverId, Permission.ManageExpressions);
    // Whoever made a sticker may delete it without the permission to manage.
    if (sticker.createdById !== user.id && !manages) throw forbidden();
    world.stickers.delete(sticker.id);
  });
}
