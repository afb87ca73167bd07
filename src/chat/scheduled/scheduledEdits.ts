/**
 * What scheduled messages are being changed to, by their ids. It outlives the view, so that leaving a channel in the
 * middle of a change loses nothing.
 */
export const scheduledEdits = new Map<string, string>();
