/** ISO-8601 text. */
export type IsoTime = string;

/**
 * Records of features whose screens are still to come. They travel untouched;
 * the feature that first reads one gives it its fields here.
 */
export type Untyped = Record<string, unknown>;
