import type { Shape } from './fields';

/** A shape for each argument of each method of a hub, held against the method's own signature. */
export type CallShapes<Methods> = {
  readonly [M in keyof Methods]: Methods[M] extends (...args: infer A) => unknown
    ? { readonly [I in keyof A]-?: Shape<A[I]> }
    : never;
};
