/*
 * Checks new suggestions and the status that is later set on them, turning omitted details, images
 * and notes into empty values.
 */
import * as v from 'valibot';
import { list, record, text, uploadUrl } from './fields';

/**
 * Per suggestion; each image must itself pass uploadUrl.
 */
const MAX_IMAGES = 4;

/** Suggested, planned, in progress, done, declined. */
export const suggestionStatus = v.picklist([0, 1, 2, 3, 4], 'Status must be a whole number from 0 to 4.');

export const suggestionsBodies = {
  createSuggestion: record({
    title: text('Title', { min: 1, max: 80 }),
    body: v.nullish(text('Details', { max: 1000 }), ''),
    images: v.nullish(list('Images', MAX_IMAGES, uploadUrl('Image')), []),
  }),
  setSuggestionStatus: record({
    status: suggestionStatus,
    note: v.nullish(text('Note', { max: 200 }), ''),
  }),
};
