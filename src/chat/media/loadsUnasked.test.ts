// @vitest-environment node
import { expect, it } from 'vitest';
import { API_BASE_URL } from '@/core/config';
import { loadsUnasked } from './loadsUnasked';

it.each([
  [`${API_BASE_URL}/api/uploads/a.png`, true],
  ['https://media2.giphy.com/a.gif', true],
  ['data:image/png;base64,AA', true],
  ['http://giphy.com/a.gif', false],
  ['https://giphy.com.evil.example/a.gif', false],
  ['https://notgiphy.com/a.gif', false],
  // What a path becomes that was made to leave the server's address.
  [`${API_BASE_URL}@evil.example/a.png`, false],
  ['https://elsewhere.example/a.png', false],
])('%s loads unasked: %s', (url, expected) => expect(loadsUnasked(url)).toBe(expected));
