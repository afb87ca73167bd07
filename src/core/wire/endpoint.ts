/** How an endpoint is written down: method, path, and the type of its answer. What it takes is described in input/. */
export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** `Nothing` as an answer is a 204, or JSON that no one reads. */
export type Nothing = undefined;

export interface Endpoint<Path extends string = string, Answer = unknown> {
  readonly method: Method;
  readonly path: Path;
  /** Types only; never present at run time. */
  readonly types?: { answer: Answer };
}

/** The names in braces of a path. */
export type PathNames<Path extends string> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | PathNames<Rest>
  : never;

export const get =
  <Answer>() =>
  <P extends string>(path: P): Endpoint<P, Answer> => ({ method: 'GET', path });
export const send =
  <Answer = Nothing>() =>
  <P extends string>(method: Exclude<Method, 'GET'>, path: P): Endpoint<P, Answer> => ({ method, path });
