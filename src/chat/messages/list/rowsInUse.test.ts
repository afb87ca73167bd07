/*
 * Checks which rows `rowsInUse` keeps for the sake of an audio element, with one row for each
 * state of playing.
 */
import { expect, test } from 'vitest';
import { rowsInUse } from './rowsInUse';

test('a song stays with its list while it plays, and where it was paused', () => {
  const songs = [
    { paused: true, currentTime: 0, ended: false },
    { paused: false, currentTime: 9, ended: false },
    { paused: true, currentTime: 9, ended: false },
    { paused: true, currentTime: 20, ended: true },
    { paused: true, currentTime: 0.001, ended: false },
  ];
  const list = document.createElement('div');
  songs.forEach((state, id) => {
    const row = document.createElement('div');
    row.dataset.row = String(id);
    const song = document.createElement('audio');
    // Own properties hide the element's read-only ones, so nothing has to play.
    for (const [name, value] of Object.entries(state)) Object.defineProperty(song, name, { value });
    row.append(song);
    list.append(row);
  });
  // Row 4 stands at 0.001 s, below the 0.1 s limit.
  expect(rowsInUse(list)).toEqual([1, 2]);
});
