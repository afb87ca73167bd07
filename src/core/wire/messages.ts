/** Characters of a message. */
export const MAX_MESSAGE_LENGTH = 4000;
/** The attachment type of the line that a buzz leaves in its conversation. */
export const BUZZ_TYPE = 'application/velmora.buzz';
/** Messages of a full page of history; a shorter one reaches the beginning. */
export const HISTORY_PAGE_SIZE = 50;
