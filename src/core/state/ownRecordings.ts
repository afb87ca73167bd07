/**
 * The microphones of voice messages under way. What is said then is for their readers: a call or voice channel beside
 * it sends none.
 */
export const ownRecordings = new Set<MediaStream>();
