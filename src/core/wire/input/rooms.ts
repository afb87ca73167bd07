/*
 * Checks the bodies for furnishing a Den, its photos and notes, room links and memories, plus one
 * hub call without arguments. Field schemas judge each value alone; where two fields depend on
 * each other, a check on the finished record follows.
 */
import * as v from 'valibot';
import { GUESTBOOK_GIFTS } from '@/core/den/guestbookGifts';
import type { RoomsMethods } from '../rooms';
import type { CallShapes } from './calls';
import { denLayout } from './den';
import { oneOf, record, text, uploadUrl } from './fields';

/**
 * Also the limit for a memory's text once a photo is attached, so both captions stay equally long.
 */
const MAX_CAPTION = 80;
/** A photo may hang without words. */
const caption = v.optional(text('Caption', { max: MAX_CAPTION }), '');
const note = text('Note', { min: 1, max: 200 });
const photo = uploadUrl('Photo');

/**
 * A guestbook note needs words or a gift, and a memory needs words or a photo. A memory of 120
 * characters passes without a photo but is refused with one, because the words then count as a
 * caption. The checks rename `text` to `words` to keep the imported `text` function from being
 * shadowed.
 */
export const roomsBodies = {
  saveDen: denLayout,
  addDenPhoto: record({ imageUrl: photo, caption }),
  updateDenPhoto: record({ caption }),
  addDenNote: v.pipe(
    record({
      text: v.optional(text('Note', { max: 140 }), ''),
      gift: v.optional(v.nullable(oneOf('Gift', GUESTBOOK_GIFTS)), null),
    }),
    v.check(({ text: words, gift }) => !!words || !!gift, 'Note is missing.'),
  ),
  joinRoomLink: record({ token: text('Link', { min: 1, max: 200 }) }),
  addMemory: v.pipe(
    record({
      imageUrl: v.optional(v.nullable(photo), null),
      text: v.optional(text('Note', { max: 200 }), ''),
    }),
    v.check(({ imageUrl, text: words }) => !!imageUrl || !!words, 'Note is missing.'),
    v.check(
      ({ imageUrl, text: words }) => !imageUrl || words.length <= MAX_CAPTION,
      `Caption may have at most ${MAX_CAPTION} characters.`,
    ),
  ),
  updateMemory: record({ text: note }),
};

/**
 * Required turns a RoomsMethods entry that is missing here into a type error.
 */
export const roomsCalls: Required<CallShapes<RoomsMethods>> = { RequestDenPresence: [] };
