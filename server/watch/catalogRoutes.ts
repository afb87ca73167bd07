/** What can be looked up in the catalogue of films and series, and its pictures. */
import type { FastifyReply, FastifyRequest } from 'fastify';
import type { WatchKind } from '@/core/wire/watch';
import type { Area } from '../area';
import { oneOf, queryNumber, text } from '../checks';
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

const WEEK_SECONDS = 7 * 24 * 60 * 60;

export const kindIn = (value: unknown): WatchKind => oneOf(value, 'Kind', ['movie', 'tv']);
/** Clients use the addresses of pictures as they come. */
export const originOf = ({ protocol, host }: FastifyRequest): string => `${protocol}://${host}`;

export function catalogRoutes({ app, handle, watchCatalog }: Area): void {
  function titleFor(kind: unknown, id: string): CatalogueTitle {
    if (!watchCatalog) throw new Refusal(503, 'This server has no film and series catalogue.');
    const title = titleIn(kindIn(kind), queryNumber(id, 'Title') ?? null);
    if (!title) throw notFound('That title');
    return title;
  }

  handle('watchCatalog', () => ({ configured: watchCatalog }));
  handle('watchGenres', ({ query }) => genresOf(kindIn(query.kind)));
  handle('watchRegions', () => REGIONS);
  handle('watchBrowse', ({ query, request }) => {
    if (!watchCatalog) return { items: [], pages: 0 };
    const { items, pages } = browse({
      kind: kindIn(query.kind),
      query: text(query.q ?? '', 'Search', { max: 100 }),
      sort: text(query.sort ?? '', 'Sort', { max: 50 }),
      page: queryNumber(query.page, 'Page') || 1,
      genre: queryNumber(query.genre, 'Genre'),
      category: text(query.category ?? '', 'Category', { max: 50 }),
    });
    return { items: items.map((title) => summaryOf(title, originOf(request))), pages };
  });
  handle('watchTitle', ({ params, request }) =>
    detailsOf(titleFor(params.kind, params.titleId), originOf(request)),
  );
  handle('watchProviders', ({ params, query, request }) => {
    const region = oneOf(
      query.region,
      'Region',
      REGIONS.map(({ code }) => code),
    );
    return providersOf(titleFor(params.kind, params.titleId), region, originOf(request));
  });
  handle('watchSeasons', ({ params }) => seasonsOf(titleFor('tv', params.titleId)));
  handle('watchEpisodes', ({ params, request }) => {
    const title = titleFor('tv', params.titleId);
    const season = queryNumber(params.season, 'Season') ?? 0;
    if (!title.seasons[season - 1]) throw notFound('That season');
    return { number: season, episodes: episodesOf(title, season, originOf(request)) };
  });

  const sendDrawing = (reply: FastifyReply, drawing: string | undefined) => {
    if (!drawing) throw notFound('That picture');
    return reply
      .type('image/svg+xml')
      .header('Cache-Control', `public, max-age=${WEEK_SECONDS}`)
      .send(drawing);
  };
  app.get<{ Params: { file: string } }>('/api/stand-in/posters/:file', ({ params }, reply) => {
    const [, kind, id] = /^(movie|tv)-(\d+)\.svg$/.exec(params.file) ?? [];
    const title = id ? titleIn(kind as WatchKind, Number(id)) : undefined;
    return sendDrawing(reply, title && picture(title.drawPoster, POSTER_WIDTH, POSTER_HEIGHT));
  });
  app.get<{ Params: { file: string } }>('/api/stand-in/stills/:file', ({ params }, reply) => {
    const scene = Object.entries(scenes).find(([name]) => `${name}.svg` === params.file)?.[1];
    return sendDrawing(reply, scene && picture(scene, SCENE_WIDTH, SCENE_HEIGHT));
  });
  app.get<{ Params: { file: string } }>('/api/stand-in/providers/:file', ({ params }, reply) =>
    sendDrawing(reply, providerLogo(Number.parseInt(params.file, 10))),
  );
}
