// @vitest-environment node
import { expect, it } from 'vitest';
import { withoutPlace } from './withoutPlace';

/**
 * Three fractions, each a numerator and a denominator: 52/1, 22/1 and 30/1, which take 3 × 8 = 24
 * bytes.
 */
const LATITUDE = [52, 1, 22, 1, 30, 1];

/** The beginning of a photo: which way up it is, and where it was taken. */
function photo(isLittleEndian: boolean): File {
  const details = new DataView(new ArrayBuffer(80));
  const short = (at: number, value: number) => details.setUint16(at, value, isLittleEndian);
  const long = (at: number, value: number) => details.setUint32(at, value, isLittleEndian);
  const entry = (at: number, tag: number, type: number, count: number, value: number) => {
    short(at, tag);
    short(at + 2, type);
    long(at + 4, count);
    long(at + 8, value);
  };
  // Both bytes are equal, so this mark reads the same in either byte order.
  details.setUint16(0, isLittleEndian ? 0x4949 : 0x4d4d);
  short(2, 42);
  long(4, 8);
  short(8, 2);
  entry(10, 0x112, 4, 1, 6);
  // Points to the place list at 38, whose one entry points on to the fractions at 56.
  entry(22, 0x8825, 4, 1, 38);
  short(38, 1);
  entry(40, 2, 5, 3, 56);
  for (const [n, value] of LATITUDE.entries()) long(56 + 4 * n, value);
  // The first character becomes two bytes in a file, so the details are found only if the search
  // counts bytes, not UTF-8 characters.
  return new File(['\xff', 'Exif\0\0', details, 'the picture'], 'lake.jpg', { type: 'image/jpeg' });
}

it.each([true, false])('takes out where a photo was taken, and nothing else (%s)', async (isLittleEndian) => {
  const before = new Uint8Array(await photo(isLittleEndian).arrayBuffer());
  const sent = await withoutPlace(photo(isLittleEndian));
  const after = new Uint8Array(await sent.arrayBuffer());
  // Counted from the end. The list takes 38 to 52, four bytes after it are zero already, and the
  // fractions fill 56 to 80: 42 bytes in all.
  const from = before.length - 'the picture'.length - 80 + 38;
  expect(after).toEqual(before.fill(0, from, from + 42));
  expect(sent).toMatchObject({ name: 'lake.jpg', type: 'image/jpeg' });
});

it('leaves a picture alone that tells nothing of itself', async () => {
  const drawing = new File(['a drawing'], 'lake.png');
  expect(await withoutPlace(drawing)).toBe(drawing);
});
