/** ISO-8601 text. */
export type IsoTime = string;
