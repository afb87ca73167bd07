import { keepTexts, keptText } from '@/core/state/keptTexts';

/** By place. What is over stays as an empty text, or the one of an earlier page would come back. */
const texts = new Map<string, string>();
keepTexts(() => texts);
const placeOf = (id: string) => `scheduled message ${id}`;

/**
 * What scheduled messages are being changed to, by their ids; empty for the others. It outlives the view and the page,
 * so that leaving a channel in the middle of a change loses nothing.
 */
export const scheduledEdits = {
  get: (id: string): string => texts.get(placeOf(id)) ?? keptText(placeOf(id)),
  set(id: string, text: string): void {
    texts.set(placeOf(id), text);
  },
};
