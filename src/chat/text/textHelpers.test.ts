// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { emojiOnlyInfo } from './emojiOnly';
import { applyEmoticonsAtCaret, replaceEmoticons } from './emoticons';
import { extractUrls, trimUrlTrailing } from './links';

// An emoticon counts only between white space or the ends of the text: ":)." and "(:)" stay as
// typed, while a line break or a tab is as good as a space. Case matters as well, so ":d" is no
// ":D".
describe('replaceEmoticons', () => {
  it.each([
    ['ok :)', 'ok 🙂'],
    ['ok :).', 'ok :).'],
    ['(:)', '(:)'],
    [':) :)', '🙂 🙂'],
    [':):)', ':):)'],
    ["</3 <3 :'( :')", '💔 ❤️ 😢 🥲'],
    ['a\n:-D\tb', 'a\n😃\tb'],
    [':d xd $& $1', ':d xd $& $1'],
  ])('%s', (text, expected) => {
    expect(replaceEmoticons(text)).toBe(expected);
  });

  // The caret is given in UTF-16 units. In the first case it stays at 7, because each emoji is as
  // long as the two characters it replaces, and "<3" behind it is left alone. In the last case the
  // caret splits ":)", so there is nothing whole to replace.
  it('replaces only what stands before the caret', () => {
    expect(applyEmoticonsAtCaret(':) a :D and <3', 7)).toEqual({ value: '🙂 a 😃 and <3', caret: 7 });
    expect(applyEmoticonsAtCaret('xDylophone', 2)).toEqual({ value: '😆ylophone', caret: 2 });
    expect(applyEmoticonsAtCaret('a :)', 3)).toEqual({ value: 'a :)', caret: 3 });
  });
});

describe('links', () => {
  // With an opening parenthesis in the address no closing one is dropped, even a surplus one:
  // "b_(c))." loses just its full stop.
  it.each([
    ['https://a.example/b).', 'https://a.example/b', ').'],
    ['https://a.example/b_(c)', 'https://a.example/b_(c)', ''],
    ['https://a.example/b_(c)).', 'https://a.example/b_(c))', '.'],
    ['https://a.example/?q=1&x=2!?"\'', 'https://a.example/?q=1&x=2', '!?"\''],
    ['https://a.example/x||', 'https://a.example/x||', ''],
    ['https://a.example/x**.', 'https://a.example/x', '**.'],
  ])('trims %s', (candidate, url, trailing) => {
    expect(trimUrlTrailing(candidate)).toEqual({ url, trailing });
  });

  it('lists the first distinct links', () => {
    expect(extractUrls('HTTPS://a.b, https://c.d<https://c.d https://e.f! http://g.h https://i.j')).toEqual([
      'HTTPS://a.b',
      'https://c.d',
      'https://e.f',
      'http://g.h',
    ]);
    expect(extractUrls('javascript:alert(1) ftp://a.b https://')).toEqual([]);
  });
});

describe('emojiOnlyInfo', () => {
  const none = { jumbo: false, count: 0, size: 'lg' };
  // A family joined from several emojis counts as one, as does a flag or a skin tone with its
  // hand.
  it.each([
    ['👍🏽 👨‍👩‍👧‍👦 🇩🇪', { jumbo: true, count: 3, size: 'lg' }],
    [':) <3', { jumbo: true, count: 2, size: 'lg' }],
    ['🔥'.repeat(4), { jumbo: true, count: 4, size: 'md' }],
    ['🔥\n'.repeat(9), { jumbo: true, count: 9, size: 'sm' }],
    ['🔥'.repeat(30), { jumbo: true, count: 30, size: 'sm' }],
    ['🔥'.repeat(31), none],
    ['🔥 hot', none],
    ['1️⃣', none],
    ['  ', none],
  ])('%s', (text, expected) => {
    expect(emojiOnlyInfo(text)).toEqual(expected);
  });
});
