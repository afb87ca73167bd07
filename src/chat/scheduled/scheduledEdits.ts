import { keepTexts, keptText, store } from '@/core/state/keptTexts';
import type { ScheduledMessage, ScheduleTarget } from '@/core/wire/messages';

interface ScheduledEdit {
  message: ScheduledMessage;
  text: string;
}

/** By place. What is over stays as an empty text, or the one of an earlier page would come back. */
const texts = new Map<string, string>();
keepTexts(() => texts);
const placeOf = (target: ScheduleTarget) => `scheduled in ${JSON.stringify(target)}`;

/**
 * What the messages scheduled for a place are being changed to. It outlives the view and the page, so that leaving a
 * channel in the middle of a change loses nothing, and has the messages themselves: one that is posted meanwhile is
 * in no list any more.
 */
export const scheduledEdits = {
  in(target: ScheduleTarget): ScheduledEdit[] {
    const place = placeOf(target);
    return JSON.parse((texts.get(place) ?? keptText(place)) || '[]');
  },
  /** No text ends the change. */
  set(target: ScheduleTarget, message: ScheduledMessage, text: string): void {
    const edits = scheduledEdits.in(target).filter((edit) => edit.message.id !== message.id);
    if (text) edits.push({ message, text });
    texts.set(placeOf(target), edits.length > 0 ? JSON.stringify(edits) : '');
    // A copy of this tab, or the page after a crash, would go on with it.
    if (!text) store();
  },
};
