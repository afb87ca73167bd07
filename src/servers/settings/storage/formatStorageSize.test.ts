// @vitest-environment node
import { expect, it } from 'vitest';
import { formatStorageSize } from './formatStorageSize';

// Half units round up, and one byte below a unit still reads as 1024 of the smaller.
it.each([
  [0, '0 KB'],
  [512, '1 KB'],
  [1_048_575, '1024 KB'],
  [1_572_864, '2 MB'],
  [1_073_741_823, '1024 MB'],
  [1_073_741_824, '1.0 GB'],
])('%d bytes read %s', (bytes, text) => expect(formatStorageSize(bytes)).toBe(text));
