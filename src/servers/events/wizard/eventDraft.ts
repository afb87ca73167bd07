/*
 * Turns an event into form fields and back, and decides whether each step may be left. `draftOf`
 * fills the fields, `PROBLEMS` checks them and `planOf` builds what is saved. The entries of
 * `PROBLEMS` are looked up by step number, so their order must match the wizard's steps.
 */
import type { EventFrequency, EventPlan, ServerEvent } from '@/core/wire/events';
import { defaultEventStart, startedOverAMinuteAgo, toEventIso, toLocalFields } from '../eventTimes';

export const FREQUENCIES: readonly (readonly [EventFrequency, string])[] = [
  ['DoesNotRepeat', 'Does not repeat'],
  ['Weekly', 'Weekly'],
  ['Biweekly', 'Every other week'],
  ['Monthly', 'Monthly'],
];

/** An event as the fields hold it. */
export interface EventDraft {
  locationType: EventPlan['locationType'];
  /**
   * Empty when none is chosen; otherwise it may name a channel that no longer exists.
   */
  channelId: string;
  /**
   * Kept as typed, even while a voice channel is the chosen place.
   */
  externalLocation: string;
  name: string;
  date: string;
  time: string;
  frequency: EventFrequency;
  description: string;
  coverImageUrl: string | null;
}

export interface VoiceChannel {
  id: string;
  name: string;
}

/**
 * A new event starts with the first channel, if there is one. An existing event without a channel
 * gets '' instead, so none is picked for it silently.
 */
export function draftOf(event: ServerEvent | undefined, channels: VoiceChannel[]): EventDraft {
  return {
    locationType: event?.locationType ?? 'Voice',
    channelId: (event ? event.channelId : channels[0]?.id) ?? '',
    externalLocation: event?.externalLocation ?? '',
    name: event?.name ?? '',
    ...(event ? toLocalFields(new Date(event.startTime)) : defaultEventStart()),
    frequency: event?.frequency ?? 'DoesNotRepeat',
    description: event?.description ?? '',
    coverImageUrl: event?.coverImageUrl ?? null,
  };
}

/** The chosen channel, unless it is gone by now. */
export const channelOf = (draft: EventDraft, channels: VoiceChannel[]): VoiceChannel | undefined =>
  channels.find(({ id }) => id === draft.channelId);

/**
 * Gives a nullish or empty result when the fields make no valid start, which the second step's
 * check relies on.
 */
export const startOf = ({ date, time }: EventDraft) => toEventIso(date, time);

/** What keeps each step from being left, worded for people. */
export const PROBLEMS: readonly ((draft: EventDraft, channels: VoiceChannel[]) => string | null)[] = [
  (draft, channels) => {
    if (draft.locationType === 'Voice') {
      if (channelOf(draft, channels)) return null;
      // An id that finds nothing means the channel has gone; an empty one means none was ever
      // chosen.
      return draft.channelId
        ? 'The voice channel of this event is gone. Select another one.'
        : 'Select a voice channel for this event.';
    }
    return draft.externalLocation.trim() ? null : 'Enter a location, link or something.';
  },
  (draft) => {
    if (!draft.name.trim()) return 'Give your event a name.';
    return startOf(draft) ? null : 'A start date and time is required.';
  },
  (draft) => (startedOverAMinuteAgo(startOf(draft)) ? 'Cannot schedule event in the past.' : null),
];

/**
 * Keeps only the place that applies: an External draft with channel 'attic' and location ' Here '
 * gives a null `channelId` and 'Here'. A blank description becomes null.
 */
export function planOf(draft: EventDraft, channels: VoiceChannel[]): EventPlan {
  const isVoice = draft.locationType === 'Voice';
  return {
    name: draft.name.trim(),
    description: draft.description.trim() || null,
    locationType: draft.locationType,
    channelId: (isVoice && channelOf(draft, channels)?.id) || null,
    externalLocation: isVoice ? null : draft.externalLocation.trim(),
    startTime: startOf(draft) ?? '',
    frequency: draft.frequency,
    coverImageUrl: draft.coverImageUrl,
  };
}
