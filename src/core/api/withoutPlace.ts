/** Cameras write the details of a picture at its beginning. */
const HEAD_BYTES = 256 * 1024;
const MARK = 'Exif\0\0';
const PLACE_TAG = 0x8825;
/** Of one value, by its type. */
const VALUE_BYTES = [0, 1, 1, 2, 4, 8, 1, 1, 2, 4, 8, 4, 8];

/** The same picture without where it was taken, which nobody sees in it and everybody could read there. */
export async function withoutPlace(file: File): Promise<File> {
  const head = await file.slice(0, HEAD_BYTES).arrayBuffer();
  const marked = new TextDecoder('latin1').decode(head).indexOf(MARK);
  if (marked < 0 || !blankPlace(new DataView(head, marked + MARK.length))) return file;
  const { name, type, lastModified } = file;
  return new File([head, file.slice(HEAD_BYTES)], name, { type, lastModified });
}

/** Tells whether there was any. Throws where the details are not what they should be. */
function blankPlace(details: DataView<ArrayBuffer>): boolean {
  const isLittleEndian = details.getUint8(0) === 'I'.charCodeAt(0);
  const short = (at: number) => details.getUint16(at, isLittleEndian);
  const long = (at: number) => details.getUint32(at, isLittleEndian);
  const entriesOf = (list: number) => Array.from({ length: short(list) }, (_, n) => list + 2 + 12 * n);
  const blank = (at: number, length: number) =>
    new Uint8Array(details.buffer, details.byteOffset + at, length).fill(0);

  const link = entriesOf(long(4)).find((entry) => short(entry) === PLACE_TAG);
  if (!link) return false;
  const place = long(link + 8);
  const entries = entriesOf(place);
  for (const entry of entries) {
    const length = (VALUE_BYTES[short(entry + 2)] ?? 0) * long(entry + 4);
    // Shorter ones stand in the entry itself.
    if (length > 4) blank(long(entry + 8), length);
  }
  blank(place, 2 + 12 * entries.length);
  return true;
}
