// @vitest-environment node
import { expect, test } from 'vitest';
import { themeSongEmbedUrl } from './themeSong';

// A row pairs a link with the player address it must give, or null. `abcde` fails for being one
// character short of six, and `abcdef/more` because the whole path after the first slash is taken
// as the id.
test.each([
  [
    'https://open.spotify.com/intl-de/track/4uLU6hMCjMI75M1A2tKUQC?si=x',
    'https://open.spotify.com/embed/track/4uLU6hMCjMI75M1A2tKUQC',
  ],
  ['https://open.spotify.com/artist/4uLU6hMCjMI75M1A2tKUQC', null],
  ['http://open.spotify.com/track/4uLU6hMCjMI75M1A2tKUQC', null],
  [
    'https://www.youtube.com/watch?v=abcdef_-123',
    'https://www.youtube-nocookie.com/embed/abcdef_-123?autoplay=1',
  ],
  ['https://youtu.be/abcdef', 'https://www.youtube-nocookie.com/embed/abcdef?autoplay=1'],
  ['https://youtu.be/abcdef/more', null],
  ['https://youtu.be/abcde', null],
  ['https://youtube.com.evil.example/watch?v=abcdef', null],
  ['not a link', null],
])('%s', (link, embed) => {
  expect(themeSongEmbedUrl(link)).toBe(embed);
});
