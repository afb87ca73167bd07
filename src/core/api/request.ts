import { API_BASE_URL } from '@/core/config';
import type { PathNames } from '@/core/wire/endpoint';
import {
  type AnswerOf,
  type BodyOf,
  type EndpointName,
  endpoints,
  type QueryOf,
} from '@/core/wire/endpoints';
import { refusal } from './apiError';
import { tryRefresh } from './refresh';
import { getAccessToken } from './tokens';

/** A server that has not begun to answer by then will hardly do so, and people want to try again. */
const ANSWER_LIMIT_MS = 15_000;
/** A slow line may need all that time to send more than this. */
const LONG_BODY = 50_000;

interface RequestOptions {
  method?: string;
  headers?: Record<string, string>;
  /** JSON text, or a multipart form. */
  body?: string | FormData;
}

/**
 * Sends one request with the session's token. After a 401 the tokens are renewed and the request
 * repeated once. Fails with `ApiError`, or with the browser's own error when the server is out of reach.
 */
export async function apiRequest<Answer>(
  path: string,
  options: RequestOptions = {},
  retry = true,
): Promise<Answer> {
  const headers = new Headers(options.headers);
  if (typeof options.body === 'string' && !headers.has('Content-Type')) {
    headers.set('Content-Type', 'application/json');
  }
  const token = getAccessToken();
  if (token) headers.set('Authorization', `Bearer ${token}`);

  const response = await fetchInTime(API_BASE_URL + path, { ...options, headers });
  if (response.status === 401 && retry && (await tryRefresh())) return apiRequest(path, options, false);
  if (!response.ok) {
    throw refusal(response.status, await response.text().catch(() => ''));
  }
  return response.status === 204 ? (undefined as Answer) : response.json();
}

/** However long the answer itself then takes is left to the line. */
async function fetchInTime(address: string, options: RequestInit): Promise<Response> {
  const { body } = options;
  if (body && (typeof body !== 'string' || body.length > LONG_BODY)) return fetch(address, options);
  const limit = new AbortController();
  // The same kind of error as for a server out of reach.
  const timer = setTimeout(() => limit.abort(new TypeError('No answer in time')), ANSWER_LIMIT_MS);
  try {
    return await fetch(address, { ...options, signal: limit.signal });
  } finally {
    clearTimeout(timer);
  }
}

type Scalar = string | number | boolean;
type PathOf<N extends EndpointName> = (typeof endpoints)[N]['path'];
/** The values for a path's braces. */
type PathValues<N extends EndpointName> = Record<PathNames<PathOf<N>>, string | number>;

type CallOptions<N extends EndpointName> = (BodyOf<N> extends undefined ? unknown : { body: BodyOf<N> }) &
  (QueryOf<N> extends undefined ? unknown : { query: QueryOf<N> });
type CallArguments<N extends EndpointName> = unknown extends CallOptions<N> ? [] : [options: CallOptions<N>];

/** Refuses a body with fields that the endpoint doesn't take: the server would drop them without a word. */
type NothingElse<N extends EndpointName, Given> = Given extends [{ body: infer Body }]
  ? [{ body: { [Field in Exclude<keyof Body, keyof BodyOf<N>>]: never } }]
  : unknown;

/** Calls an endpoint of the wire's table: path values, body, query and answer are typed by it. */
export async function call<N extends EndpointName, const Given extends CallArguments<N>>(
  name: N,
  values: PathValues<N>,
  ...[options]: Given & NothingElse<N, Given>
): Promise<AnswerOf<N>> {
  const { method, path } = endpoints[name];
  const { body, query } = (options ?? {}) as { body?: unknown; query?: Record<string, Scalar | undefined> };
  return apiRequest(fillPath(path, values) + queryText(query), {
    method,
    body: body === undefined ? undefined : JSON.stringify(body),
  });
}

/** Encodes each value by itself, so that an id from outside can never lead to another endpoint. */
function fillPath(path: string, values: Record<string, string | number>): string {
  return path.replace(/\{(\w+)\}/g, (_, name: string) => {
    const value = String(values[name]);
    // Encoding leaves dots alone, and browsers resolve these two before sending.
    if (value === '.' || value === '..') throw new Error(`"${value}" cannot stand in an address`);
    return encodeURIComponent(value);
  });
}

function queryText(query: Record<string, Scalar | undefined> = {}): string {
  const pairs = Object.entries(query)
    .filter((pair): pair is [string, Scalar] => pair[1] !== undefined)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return pairs.length ? `?${pairs.join('&')}` : '';
}
