/*
 * Checks the bodies and the search query for managing a server: its channels, categories, roles,
 * members and stickers. Creating uses record and fills in defaults for what was omitted; most
 * edits use changes with the bare field schemas, so no default is written over a value that the
 * client did not mention. The shared name, topic and permissions keep both under the same limits.
 */
import * as v from 'valibot';
import {
  changes,
  colour,
  flag,
  id,
  idList,
  oneOf,
  record,
  text,
  textOrNull,
  uploadUrlOrNull,
  whole,
} from './fields';

export const channelType = oneOf('Type', ['Text', 'Voice']);
export const roomTheme = oneOf('Room', [
  'None',
  'Lounge',
  'NightLounge',
  'Campfire',
  'GameRoom',
  'Cinema',
  'Den',
]);

/**
 * 21,600 seconds.
 */
const MAX_SLOWMODE_SECONDS = 6 * 60 * 60;
/**
 * 40,320 minutes.
 */
const MAX_TIMEOUT_MINUTES = 28 * 24 * 60;

const name = text('Name', { min: 1, max: 64 });
const topic = textOrNull('Topic', 1024);
/**
 * Accepts the bits 0 to 48. The sum of them all is below 2 ** 53, so a number holds it exactly,
 * but JavaScript's bitwise operators cut to 32 bits and would lose the upper ones. A permission at
 * bit 49 needs this limit raised first.
 */
const permissions = whole('Permissions', 0, 2 ** 49 - 1);
const order = idList('Order');

/**
 * For moveChannel the category must be named, with null for none, whereas createChannel treats a
 * missing category as null. A timeout and a slowmode may both be 0.
 */
export const serversBodies = {
  createServer: record({ name, iconColor: v.optional(colour('Colour'), null) }),
  updateServer: changes({
    name,
    iconColor: colour('Colour'),
    iconUrl: uploadUrlOrNull('Icon'),
    bannerUrl: uploadUrlOrNull('Banner'),
  }),
  joinServer: record({ code: text('Invite code', { min: 1, max: 64 }) }),
  createChannel: record({
    name,
    type: channelType,
    topic: v.optional(topic, null),
    categoryId: v.optional(v.nullable(id('Category')), null),
  }),
  updateChannel: changes({ name, topic, roomTheme }),
  setChannelBackground: record({ url: uploadUrlOrNull('Background') }),
  reorderChannels: record({ order }),
  moveChannel: record({ order, categoryId: v.nullable(id('Category')) }),
  createCategory: record({ name }),
  renameCategory: record({ name }),
  reorderCategories: record({ order }),
  createRole: record({ name, color: colour('Colour'), permissions }),
  updateRole: changes({
    name,
    color: colour('Colour'),
    permissions,
    hoist: flag('Hoist'),
    mentionable: flag('Mentionable'),
  }),
  reorderRoles: record({ order }),
  timeoutMember: record({ minutes: whole('Minutes', 0, MAX_TIMEOUT_MINUTES) }),
  banMember: record({ reason: v.optional(textOrNull('Reason', 300), null) }),
  setSlowmode: record({ seconds: whole('Slowmode', 0, MAX_SLOWMODE_SECONDS) }),
  createSticker: record({
    name,
    url: text('Address', { min: 1, max: 500 }),
    type: text('Type', { max: 127 }),
  }),
};

/**
 * A query string carries text, hence the word 'true' instead of a boolean. 'false' is refused; a
 * search without that condition leaves the field out.
 */
export const serversQueries = {
  searchMessages: changes({
    q: text('Search', { max: 200 }),
    channelId: id('Channel'),
    from: text('Author', { max: 100 }),
    hasAttachment: v.literal('true', 'Attachment must be true or left out.'),
  }),
};
