/**
 * Turns atob's one character per byte into bytes; malformed input throws.
 */
export function bytesFromBase64(base64: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
}
