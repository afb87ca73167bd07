/** What can be looked up in the catalogue of films and series, and its pictures. */
import type { FastifyReply, FastifyRequest } from 'fastify';
import { queryNumber } from '@/core/wire/input/fields';
import { watchKind } from '@/core/wire/input/watch';
import type { WatchKind } from '@/core/wire/watch';
import type { Area } from '../area';
import { admit } from '../door';
import { notFound, Refusal } from '../refusal';
import {
  browse,
  type CatalogueTitle,
  detailsOf,
  genresOf,
  seasonsOf,
  summaryOf,
  titleIn,
} from './catalogue/catalogue';
import { episodesOf } from './catalogue/episodes';
import { providerLogo, providersOf, REGIONS } from './catalogue/providers';
import { POSTER_HEIGHT, POSTER_WIDTH, picture } from './posters/drawing';
import { SCENE_HEIGHT, SCENE_WIDTH, scenes } from './posters/scenes';

/**
 * Answers questions about films and series, and draws their pictures as SVG. Handlers for a single
 * title find it through titleFor, which refuses when the catalogue is switched off, and most pass
 * it on with the request's origin, from which full picture addresses are built. The addresses of
 * posters and stills lead back to the plain routes at the end, which find the drawing by the file
 * name in the path.
 */
const WEEK_SECONDS = 7 * 24 * 60 * 60;

const titleNumber = queryNumber('Title');
const seasonNumber = queryNumber('Season');
/** The title that an address names. */
export const titleKey = ({ kind, titleId }: { kind: string; titleId: string }) => ({
  kind: admit(watchKind, kind),
  tmdbId: admit(titleNumber, titleId) ?? null,
});
/** Clients use the addresses of pictures as they come. */
export const originOf = ({ protocol, host }: FastifyRequest): string => `${protocol}://${host}`;

export function catalogRoutes({ app, handle, watchCatalog }: Area): void {
  // The setting is checked before the address is read, so without a catalogue even a malformed
  // address gets the 503. An id that is null or beyond the table ends as not found.
  function titleFor(params: { kind: string; titleId: string }): CatalogueTitle {
    if (!watchCatalog) throw new Refusal(503, 'This server has no film and series catalogue.');
    const { kind, tmdbId } = titleKey(params);
    const title = titleIn(kind, tmdbId);
    if (!title) throw notFound('That title');
    return title;
  }

  handle('watchCatalog', () => ({ configured: watchCatalog }));
  handle('watchGenres', ({ query }) => genresOf(query.kind));
  handle('watchRegions', () => REGIONS);
  handle('watchBrowse', ({ query: { q: query, page, ...wishes }, request }) => {
    if (!watchCatalog) return { items: [], pages: 0 };
    // Pages count from 1. A missing page or a 0 becomes the first one, as page 0 would cut out an
    // empty slice.
    const { items, pages } = browse({ ...wishes, query, page: page || 1 });
    return { items: items.map((title) => summaryOf(title, originOf(request))), pages };
  });
  handle('watchTitle', ({ params, request }) => detailsOf(titleFor(params), originOf(request)));
  handle('watchProviders', ({ params, query, request }) => {
    const region = REGIONS.find(({ code }) => code === query.region);
    if (!region) throw notFound('That region');
    return providersOf(titleFor(params), region.code, originOf(request));
  });
  // The kind is fixed because only series have seasons. A film's id finds nothing here: 1001 would
  // be row -4000 of the series.
  handle('watchSeasons', ({ params }) => seasonsOf(titleFor({ ...params, kind: 'tv' })));
  handle('watchEpisodes', ({ params, request }) => {
    const title = titleFor({ ...params, kind: 'tv' });
    const season = admit(seasonNumber, params.season) ?? 0;
    // Seasons count from 1 and the list from 0. A missing number has become 0, which looks at
    // index -1, finds undefined and is refused like a season past the last.
    if (!title.seasons[season - 1]) throw notFound('That season');
    return { number: season, episodes: episodesOf(title, season, originOf(request)) };
  });

  const sendDrawing = (reply: FastifyReply, drawing: string | undefined) => {
    // Thrown before any header is set, so that a missing picture isn't sent with a week of
    // caching.
    if (!drawing) throw notFound('That picture');
    return reply
      .type('image/svg+xml')
      .header('Cache-Control', `public, max-age=${WEEK_SECONDS}`)
      .send(drawing);
  };
  app.get<{ Params: { file: string } }>('/api/stand-in/posters/:file', ({ params }, reply) => {
    // Only names like movie-1001.svg match. Otherwise kind and id stay undefined and no lookup
    // happens, which is what makes the cast of kind below hold.
    const [, kind, id] = /^(movie|tv)-(\d+)\.svg$/.exec(params.file) ?? [];
    const title = id ? titleIn(kind as WatchKind, Number(id)) : undefined;
    return sendDrawing(reply, title && picture(title.drawPoster, POSTER_WIDTH, POSTER_HEIGHT));
  });
  app.get<{ Params: { file: string } }>('/api/stand-in/stills/:file', ({ params }, reply) => {
    // Compares with the scenes' own names instead of indexing by the path, so an inherited
    // property such as constructor is never taken for a scene.
    const scene = Object.entries(scenes).find(([name]) => `${name}.svg` === params.file)?.[1];
    return sendDrawing(reply, scene && picture(scene, SCENE_WIDTH, SCENE_HEIGHT));
  });
  // parseInt stops at the first character that isn't a digit, so 8.svg gives 8.
  app.get<{ Params: { file: string } }>('/api/stand-in/providers/:file', ({ params }, reply) =>
    sendDrawing(reply, providerLogo(Number.parseInt(params.file, 10))),
  );
}
