/**
 * The kinds of fields of answers whose contents come from services outside. What is missing or odd counts as not
 * given; only an answer without what it is about is unusable.
 */
import * as v from 'valibot';

/** Text, empty when there is none. */
export const word = v.fallback(v.string(), '');
export const wordOrNull = v.fallback(v.nullable(v.string()), null);
export const count = v.fallback(v.number(), 0);
export const countOrNull = v.fallback(v.nullable(v.number()), null);
export const yes = v.fallback(v.boolean(), false);

/** The usable ones of a list. */
export const listOf = <Output>(item: v.GenericSchema<unknown, Output>) =>
  v.pipe(
    v.array(v.unknown()),
    v.transform((given) =>
      given.flatMap((one) => {
        const { success, output } = v.safeParse(item, one);
        return success ? [output] : [];
      }),
    ),
  );

/** The same, empty when there is none. */
export const anyOf = <Output>(item: v.GenericSchema<unknown, Output>) => v.fallback(listOf(item), []);
