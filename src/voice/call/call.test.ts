/*
 * Checks the pure rules behind the call's views: which tiles exist, which one is large, how big
 * they get, where the small window may go and which status is told. Tiles are built by talkTiles
 * from a small fixed call between "ada" and "ben", and their ids feed the focus cases.
 */
import { describe, expect, it } from 'vitest';
import type { VoicePeer } from '../session/talkState';
import { largestTileSize } from '../tiles/largestTileSize';
import { talkTiles } from '../tiles/talkTiles';
import { callStatusText } from './CallStatusLine';
import { focusedTile } from './focusedTile';
import { movedBox, resizedBox } from './miniBox';

/**
 * Only an id stands behind the cast, so code under test that touched tracks would fail here.
 */
const stream = (id: string) => ({ id }) as MediaStream;
const peer: VoicePeer = { userId: 'ben', muted: false, deafened: false, speaking: false };
const face = { displayName: 'Ben', avatarUrl: null, accentColor: null };

/**
 * Another peerId stands for the same person on a new connection, since tile ids begin with it.
 */
function tilesOf({ hidden = false, peerId = 'b1' } = {}) {
  return talkTiles(
    {
      selfVideo: stream('own'),
      selfScreen: null,
      cameraFacing: 'user',
      peers: { [peerId]: peer },
      videoStreams: { [peerId]: stream('camera') },
      screenStreams: { [peerId]: stream('screen') },
    },
    {
      me: { ...face, id: 'ada' },
      faceOf: () => face,
      hiddenUsers: hidden ? ['ben'] : [],
      isWatched: () => false,
    },
  );
}
const ids = (tiles: { id: string }[]) => tiles.map(({ id }) => id);

describe('the stage of a call', () => {
  it('shows everyone and what they share, and only the face of whoever is hidden', () => {
    expect(ids(tilesOf())).toEqual(['self-cam', 'b1-cam', 'b1-screen']);
    expect(ids(tilesOf({ hidden: true }))).toEqual(['self-cam', 'b1']);
  });

  // An undefined focus falls back to the other's camera on phones, while null keeps all equal
  // there too. "b1-screen" matches no tile of b2, so its ending picks "b2-screen"; "self-screen"
  // is an own id and gets no such substitute.
  it.each([
    ['nothing chosen', undefined, false, undefined],
    ['nothing chosen on a phone', undefined, true, 'b2-cam'],
    ['all side by side on a phone', null, true, undefined],
    ['a screen from before a reconnect', 'b1-screen', false, 'b2-screen'],
    ['an own screen that is shared no more', 'self-screen', false, undefined],
  ])('decides who is large: %s', (_, focus, isPhone, large) =>
    expect(focusedTile(tilesOf({ peerId: 'b2' }), focus, isPhone)?.id).toBe(large),
  );

  // Three tiles fit best in two columns: (1000 - 14) / 2 = 493 wide, and two rows of 277.3125 plus
  // the gap need 568.625 of 600.
  it('gives tiles the largest size that fits', () => {
    expect(largestTileSize(3, 1000, 600, 14)).toEqual({ width: 493, height: 277.3125 });
    expect(largestTileSize(2, 300, 600, 8).width).toBe(300);
  });
});

describe('the small window', () => {
  // Its right edge is at 400 and its bottom at 310. Drawn at "w" by 500, left stops at 400 - 220 =
  // 180; at "ne", width stops at 800 - 8 - 100 = 692.
  const box = { left: 100, top: 100, width: 300, height: 210 };
  const viewport = { width: 800, height: 600 };
  it.each([
    ['w', 500, 0, { left: 180, width: 220 }],
    ['w', -500, 0, { left: 0, width: 400 }],
    ['ne', 900, -900, { top: 0, height: 310, width: 692 }],
    ['s', 0, -900, { height: 160 }],
  ] as const)('stays in view and large enough, drawn at %s by %i, %i', (edge, dx, dy, change) =>
    expect(resizedBox(box, edge, dx, dy, viewport)).toEqual({ ...box, ...change }),
  );
  // Left stops at 800 - 300 = 500, and the size stays as it was.
  it('cannot be moved out of view', () =>
    expect(movedBox(box, 900, -900, viewport)).toEqual({ ...box, left: 500, top: 0 }));
});

it.each([
  [{ connecting: true }, 'Connecting…'],
  [{}, 'Ringing…'],
  [{ peerSeen: true, otherLeft: true }, 'Ben left the call'],
  [{ peerSeen: true, peers: { b1: { ...peer, link: 'reconnecting' as const } } }, 'Reconnecting to Ben…'],
  [{ peerSeen: true, peers: { b1: { ...peer, link: 'poor' as const } } }, null],
])('tells what keeps two people apart: %o', (call, text) => {
  // Each case overrides only what differs from a call nobody has joined yet, so the empty one
  // reads as ringing.
  const idle = { connecting: false, otherLeft: false, peerSeen: false, peers: {} };
  expect(callStatusText({ ...idle, ...call }, false, 'Ben')).toBe(text);
});
