/*
 * Checks what people send to plan an event or to show interest in one. Fields are cleaned one by
 * one first; the rule about the place runs afterwards on the cleaned record, so an `External`
 * event whose place is only blanks is refused.
 */
import * as v from 'valibot';
import { flag, id, oneOf, record, text, textOrNull, uploadUrlOrNull } from './fields';

/**
 * A failed check ends the pipe before its transform, where `toISOString` would throw on a date
 * that can't be read.
 */
const NO_TIME = 'The start must be a date and time.';

/** What the planner of an event decides. */
export const eventPlan = v.pipe(
  record({
    name: text('Topic', { min: 1, max: 100 }),
    description: v.optional(textOrNull('Description', 1000), null),
    locationType: oneOf('Location', ['Voice', 'External']),
    /** The voice channel of a `Voice` event. */
    channelId: v.optional(v.nullable(id('Channel')), null),
    /** The place, link or text of an `External` event. */
    externalLocation: v.optional(textOrNull('Location', 256), null),
    startTime: v.pipe(
      text('Start', { min: 1, max: 40 }),
      v.check((time) => !Number.isNaN(Date.parse(time)), NO_TIME),
      v.transform((time) => new Date(time).toISOString()),
    ),
    frequency: oneOf('Frequency', ['DoesNotRepeat', 'Weekly', 'Biweekly', 'Monthly']),
    coverImageUrl: v.optional(uploadUrlOrNull('Cover'), null),
  }),
  v.check(
    ({ locationType, externalLocation }) => locationType === 'Voice' || externalLocation !== null,
    'Location is missing.',
  ),
);

/**
 * An update takes the whole plan, not `changes`: an optional field left out becomes null instead
 * of keeping its value.
 */
export const eventsBodies = {
  createEvent: eventPlan,
  updateEvent: eventPlan,
  setEventInterest: record({ interested: flag('Interest') }),
};
