// @vitest-environment node
import { expect, it } from 'vitest';
import { paintNowPlayingBoard } from './nowPlayingBoard';

/** Takes all strokes and keeps the words; every letter is as wide as the font's name says. */
function recorder() {
  const words: string[] = [];
  const context = new Proxy({} as Record<string | symbol, unknown>, {
    get: (own, name) => {
      if (name === 'measureText')
        return (text: string) => ({
          width: text.length * 0.6 * Number(/(\d+)px/.exec(String(own.font))?.[1]),
        });
      if (name === 'fillText') return (text: string) => words.push(text);
      return own[name] ?? (() => ({ addColorStop() {} }));
    },
  });
  return { context: context as unknown as CanvasRenderingContext2D, words };
}

const players = (...names: string[]) => names.map((name) => ({ name }));

it('counts everybody whose name has no room', () => {
  const { context, words } = recorder();
  const crowd = players('Alexandria', 'Bartholomew', 'Constantine', 'Dee', 'Eve');
  const groups = ['Go', 'Chess', 'Okey', 'Backgammon', 'Draughts'].map((game) => ({ game, players: crowd }));
  paintNowPlayingBoard(context, groups, () => undefined);
  const chips = words.filter((word) => /^(Alex|Bart|Const|Dee|Eve)/.test(word)).length;
  const more = words.find((word) => word.startsWith('+'));
  expect(Number(more)).toBe(crowd.length - chips / groups.length);
  expect(words).toContain('25 in this room gaming');
});

it('says so when nobody plays', () => {
  const { context, words } = recorder();
  paintNowPlayingBoard(context, [], () => undefined);
  expect(words).toEqual([
    'NOW PLAYING',
    'in this room',
    'Nobody is gaming right now',
    'Launch a game and it shows up here',
  ]);
});
