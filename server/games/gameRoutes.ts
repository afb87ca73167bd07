/** The store's catalogue, and the pictures and films that it leads to. */
import type { FastifyRequest } from 'fastify';
import type { Area } from '../area';
import { badRequest, notFound } from '../refusal';
import { HEIGHT, paint, WIDTH } from './ink';
import { paintScreenshot, SCREENSHOTS } from './screenshots';
import {
  detailsOf,
  featuredGames,
  findGames,
  gameNamed,
  gameWithId,
  type NumberedGame,
  type PictureOf,
} from './storeFront';
import { hasTrailer, TRAILER_PLAYLIST, trailerPieces } from './trailers';

/**
 * Shared by the file route and the addresses in the answers, so the two can't drift apart.
 */
const BASE = '/api/stand-in/games';
/**
 * Becomes part of file names, so it has to fit the width and height pattern in the file route.
 */
const SMALL = '600x338';
const MAX_AGE = 'public, max-age=86400';

export function gameRoutes({ handle, app }: Area): void {
  /** Stores name their pictures by full addresses. */
  const folderOf = (request: FastifyRequest, { appId }: NumberedGame) =>
    `${request.protocol}://${request.host}${BASE}/${appId}`;
  // Takes the request first because full addresses need its protocol and host; the search
  // functions then call the result per game.
  const pictureOf =
    (request: FastifyRequest): PictureOf =>
    (game) =>
      `${folderOf(request, game)}/header.jpg`;

  // An unknown name is answered with nulls, not refused as in gameFor.
  handle('gameArt', ({ query, request }) => {
    const game = gameNamed(query.name);
    // Without the title, of which an icon would show the middle.
    return game
      ? { appId: game.appId, image: `${folderOf(request, game)}/0.${SMALL}.jpg` }
      : { appId: null, image: null };
  });
  handle('gameSearch', ({ query, request }) =>
    findGames({ words: query.q, region: query.region }, pictureOf(request)),
  );
  handle('gameBrowse', ({ query, request }) =>
    findGames(
      {
        words: query.q,
        region: query.region,
        tag: query.genre,
        price: query.price,
        order: query.sort,
      },
      pictureOf(request),
    ),
  );
  handle('gameFeatured', ({ query, request }) => featuredGames(query.region, pictureOf(request)));
  // Screenshot files are numbered from 1, since 0 is the cover without its title. The file route
  // reads a single digit, so SCREENSHOTS must not exceed 9.
  handle('gameDetails', ({ query, request }) => {
    const game = gameFor(query.appId);
    const folder = folderOf(request, game);
    return detailsOf(game, query.region, {
      headerImage: pictureOf(request)(game),
      trailers: hasTrailer(game)
        ? [
            {
              name: 'Launch trailer',
              thumbnail: `${folder}/0.${SMALL}.jpg`,
              hls: `${folder}/trailer.m3u8`,
            },
          ]
        : [],
      screenshots: Array.from({ length: SCREENSHOTS }, (_, index) => `${folder}/${index + 1}.${SMALL}.jpg`),
    });
  });

  // Handlers above may use this constant because they run only after gameRoutes has finished.
  const gameFor = (appId: unknown): NumberedGame => {
    const game = gameWithId(Number(appId));
    if (!game) throw notFound('That game');
    return game;
  };

  // The game is looked up before any header is set, so a refusal for an unknown id doesn't carry
  // the day-long caching.
  app.get(`${BASE}/:appId/:file`, (request, reply) => {
    const { appId, file } = request.params as { appId: string; file: string };
    const game = gameFor(appId);
    reply.headers({ 'Cache-Control': MAX_AGE, 'Access-Control-Allow-Origin': '*' });
    if (file === 'trailer.m3u8') return reply.type('application/vnd.apple.mpegurl').send(TRAILER_PLAYLIST);
    const [, piece] = /^piece-([01])\.mp4$/.exec(file) ?? [];
    if (piece && hasTrailer(game)) return reply.type('video/mp4').send(trailerPieces(game)[Number(piece)]);

    // Pictures are SVG despite their .jpg names; browsers go by this type. "2.600x338.jpg" paints
    // the screenshot at index 1 in that size, while shot 0 ignores the requested size and uses
    // twice WIDTH by HEIGHT.
    reply.type('image/svg+xml');
    if (file === 'header.jpg') return reply.send(paint(game.draw));
    const [, shot, width, height] = /^(\d)\.(\d{3,4})x(\d{3,4})\.jpg$/.exec(file) ?? [];
    if (!shot) throw badRequest('The store has no such picture.');
    return reply.send(
      shot === '0'
        ? paint(game.draw, { bare: true, size: [WIDTH * 2, HEIGHT * 2] })
        : paintScreenshot(game, Number(shot) - 1, [Number(width), Number(height)]),
    );
  });
}
