/*
 * Checks an answer holding video ids; entries that aren't text drop out, but a missing list fails.
 */
import * as v from 'valibot';
import { listOf } from './fields';

export const playlist = v.object({ videoIds: listOf(v.string()) });
