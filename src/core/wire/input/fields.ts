/**
 * The kinds of fields that people's input is made of. Each turns what came into what the program keeps, or refuses
 * it in words for the person who sent it. What a record doesn't name is dropped, however deep it goes.
 */
import * as v from 'valibot';

/** What checks a value and gives it back as `Output`. */
export type Shape<Output> = v.GenericSchema<unknown, Output>;

/** Changes to a record: whatever is left out stays as it is. */
export const changes = <const Entries extends v.ObjectEntries>(entries: Entries) =>
  v.partial(v.object(entries));

/** A record whose missing fields are refused in the words of the field, as wrong ones are. */
export function record<const Entries extends v.ObjectEntries>(entries: Entries) {
  return v.object(entries, ({ path }) => {
    const field = path?.at(-1)?.key;
    const shape = typeof field === 'string' && Object.hasOwn(entries, field) && entries[field];
    const [missing] = (shape && v.safeParse(shape as v.GenericSchema, undefined).issues) || [];
    return missing?.message ?? 'That can’t be read.';
  });
}

interface TextRule {
  min?: number;
  max: number;
  /** Passwords are taken exactly as typed. */
  trim?: boolean;
}

export const text = (label: string, { min = 0, max, trim = true }: TextRule) =>
  v.pipe(
    v.string(`${label} must be text.`),
    v.transform((value) => (trim ? value.trim() : value)),
    v.minLength(min, min === 1 ? `${label} is missing.` : `${label} needs at least ${min} characters.`),
    v.maxLength(max, `${label} may have at most ${max} characters.`),
  );

/** Text, or null when there is none or nothing but blanks. */
export const textOrNull = (label: string, max: number) =>
  v.nullable(
    v.pipe(
      text(label, { max }),
      v.transform((value) => value || null),
    ),
  );

/** Text that may be missing; blanks count as nothing. */
export const optionalText = (label: string, max: number) =>
  v.optional(
    v.pipe(
      textOrNull(label, max),
      v.transform((value) => value ?? undefined),
    ),
  );

export const whole = (label: string, min = 0, max = Number.MAX_SAFE_INTEGER) => {
  const message = `${label} must be a whole number from ${min} to ${max}.`;
  return v.pipe(
    v.number(message),
    v.safeInteger(message),
    v.minValue(min, message),
    v.maxValue(max, message),
  );
};

export const finite = (label: string) => {
  const message = `${label} must be a number.`;
  return v.pipe(v.number(message), v.finite(message));
};

export const flag = (label: string) => v.boolean(`${label} must be true or false.`);

export const oneOf = <const Choices extends readonly string[]>(label: string, choices: Choices) =>
  v.picklist(choices, `${label} must be one of: ${choices.join(', ')}.`);

export const list = <Item extends v.GenericSchema>(label: string, max: number, item: Item) =>
  v.pipe(
    v.array(item, `${label} must be a list.`),
    v.maxLength(max, `${label} may have at most ${max} entries.`),
  );

export const id = (label = 'Id') => text(label, { min: 1, max: 100 });

const unique = <Item>(items: Item[]): Item[] => [...new Set(items)];
export const idList = (label: string, max = 1000) =>
  v.pipe(list(label, max, id()), v.transform(unique<string>));
export const messageIds = list('Message ids', 100, whole('Message id'));

/** A number in the query of an address, where it travels as text. */
export const queryNumber = (label: string) => {
  const message = `${label} must be a number.`;
  return v.optional(
    v.pipe(
      v.union([v.number(), v.string()], message),
      v.transform(String),
      v.regex(/^\d{0,15}$/, message),
      v.transform((digits) => (digits ? Number(digits) : undefined)),
    ),
  );
};

export const colour = (label: string) =>
  v.pipe(
    textOrNull(label, 9),
    v.check((value) => !value || /^#[0-9a-f]{3,8}$/i.test(value), `${label} must look like #ff8855.`),
  );

/**
 * A picture that every client shows unasked. It must have been uploaded here: an address elsewhere would tell
 * its owner who looks, and when.
 */
export const uploadUrl = (label: string) =>
  v.pipe(
    text(label, { min: 1, max: 200 }),
    v.regex(/^\/api\/uploads\/[\w-]+(\.\w+)?$/, `${label} must be a file that was uploaded here.`),
  );

export const uploadUrlOrNull = (label: string) => {
  const picture = uploadUrl(label);
  return v.nullable(
    v.union(
      [
        v.pipe(
          v.literal(''),
          v.transform(() => null),
        ),
        picture,
      ],
      `${label} must be a file that was uploaded here.`,
    ),
  );
};
