/** How an endpoint is written down: method, path, and the types of its body, query and answer. */
export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** `Nothing` as an answer is a 204, or JSON that no one reads. */
export type Nothing = undefined;
type NoQuery = Record<string, never>;

export interface Endpoint<Path extends string = string, Body = unknown, Answer = unknown, Query = unknown> {
  readonly method: Method;
  readonly path: Path;
  /** Types only; never present at run time. */
  readonly types?: { body: Body; answer: Answer; query: Query };
}

/** The names in braces of a path. */
export type PathNames<Path extends string> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | PathNames<Rest>
  : never;

export const get =
  <Answer, Query = NoQuery>() =>
  <P extends string>(path: P): Endpoint<P, undefined, Answer, Query> => ({ method: 'GET', path });
export const send =
  <Body = undefined, Answer = Nothing, Query = NoQuery>() =>
  <P extends string>(method: Exclude<Method, 'GET'>, path: P): Endpoint<P, Body, Answer, Query> => ({
    method,
    path,
  });
