/*
 * Tests the player from the side of its page: the test picks the token out of the frame's address
 * and sends window messages as that page would, while a spy records what the player posts.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { RoomVideo } from '@/rooms/session/roomTv';
import { createRoomTvPlayer } from './createRoomTvPlayer';

const PAGE = 'http://tv.example/lounge/player';
const video: RoomVideo = {
  ...{ videoId: 'aaaaaaaaaaa', playing: false, position: 12, revision: 3 },
  ...{ updatedAt: '', receivedAt: 0 },
};

function start() {
  const heard = { onSurface: vi.fn(), onError: vi.fn(), onBlocked: vi.fn(), onEnded: vi.fn() };
  const player = createRoomTvPlayer({ pageUrl: PAGE, ...heard });
  const surface = () => heard.onSurface.mock.calls[0]?.[0] as HTMLElement;
  player.audio(25, false);
  player.update(video);
  // The frame has no window until it is in the document, so this must come before the spy on
  // `postMessage`.
  document.body.append(surface());
  const frame = surface().querySelector('iframe') as HTMLIFrameElement;
  const token = new URLSearchParams(new URL(frame.src).hash.slice(1)).get('token');
  const sent = vi.spyOn(frame.contentWindow as Window, 'postMessage').mockImplementation(() => undefined);
  // `change` replaces the origin or source of an otherwise valid message, and `data` replaces
  // fields inside it.
  const say = (type: string, change: object = {}, data: object = {}) =>
    window.dispatchEvent(
      new MessageEvent('message', {
        ...{ origin: 'http://tv.example', source: frame.contentWindow },
        ...{ data: { channel: 'velmora-tv', token, type, ...data }, ...change },
      }),
    );
  return { heard, player, sent, say };
}

afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

test('tells a page that is ready what to play, and passes on only what that page says', () => {
  const { heard, player, sent, say } = start();
  say('ready');
  expect(sent.mock.calls.map(([message, target]) => [message.type, target])).toEqual(
    ['audio', 'cc', 'sync'].map((type) => [type, 'http://tv.example']),
  );
  expect(sent.mock.calls[2]?.[0]).toMatchObject({ videoId: 'aaaaaaaaaaa', position: 12, revision: 3 });

  // Three messages with one thing wrong in each: the origin, the source window, the token.
  say('ended', { origin: 'http://elsewhere.example' });
  say('ended', { source: window });
  say('ended', {}, { token: 'guessed' });
  expect(heard.onEnded).not.toHaveBeenCalled();
  say('ended');
  say('blocked');
  expect([heard.onEnded, heard.onBlocked].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);

  // Afterwards even a valid message goes unheard, so the count below stays at one.
  player.dispose();
  say('ended');
  expect(heard.onEnded).toHaveBeenCalledOnce();
  expect(heard.onSurface).toHaveBeenLastCalledWith(null);
});

test('says so when the page stays silent', () => {
  // Must come before `start`, which sets the timer that the twenty seconds run out.
  vi.useFakeTimers();
  const { heard, player } = start();
  vi.advanceTimersByTime(20_000);
  expect(heard.onError).toHaveBeenCalledWith(expect.stringContaining('did not respond'));
  player.dispose();
});
