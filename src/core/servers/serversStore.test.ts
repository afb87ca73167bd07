/*
 * Runs the real store on stubbed API calls and compares the listed ids and the selected one after
 * each step. The store is shared by the tests and not reset, so each begins with what the one
 * before left and loads its own list first.
 */
import { expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { Server } from '@/core/wire/servers';
import { useServersStore } from './serversStore';

const server = (id: string) => ({ id, name: id }) as Server;
const state = () => {
  const { servers, currentId } = useServersStore.getState();
  return [servers.map(({ id }) => id).join(' '), currentId];
};

it('keeps a valid selection through loads, joins and removals', async () => {
  const { load, join, remove, select } = useServersStore.getState();
  const list = vi.spyOn(api, 'servers').mockResolvedValue([server('a'), server('b')]);
  vi.spyOn(api, 'deleteServer').mockResolvedValue(undefined);
  vi.spyOn(api, 'joinServer').mockResolvedValue(server('b'));

  await load();
  expect(state()).toEqual(['a b', 'a']);
  // 'b' is listed already, so joining only selects it; the next load no longer has it, and the
  // selection falls back to the first server.
  await join('code');
  expect(state()).toEqual(['a b', 'b']);
  list.mockResolvedValue([server('a'), server('c')]);
  await load();
  expect(state()).toEqual(['a c', 'a']);
  select('c');
  await remove('c');
  expect(state()).toEqual(['a', 'a']);
  await remove('a');
  expect(state()).toEqual(['', null]);
});

it('whoever has joined is in, even if only the answer was lost: the code is good for one time', async () => {
  vi.spyOn(api, 'servers').mockResolvedValueOnce([server('old')]);
  // This makes 'old' a known server, so that after the failed join 'joined' is the only newcomer
  // in the list and is taken for the result.
  await useServersStore.getState().load();
  vi.spyOn(api, 'joinServer').mockRejectedValue(new TypeError('Failed to fetch'));
  vi.spyOn(api, 'servers').mockResolvedValue([server('old'), server('joined')]);
  await useServersStore.getState().join('code');
  expect(state()).toEqual(['old joined', 'joined']);
});

it('a slow load does not take away a server created meanwhile', async () => {
  let answer = (_servers: Server[]) => {};
  vi.spyOn(api, 'servers')
    .mockReturnValueOnce(
      new Promise((resolve) => {
        answer = resolve;
      }),
    )
    .mockResolvedValueOnce([server('old'), server('new')]);
  vi.spyOn(api, 'createServer').mockResolvedValue(server('new'));

  const loading = useServersStore.getState().load();
  await useServersStore.getState().create('new');
  // This answer predates the creation. Expecting 'old new' means that it is dropped and the second
  // list is fetched and used.
  answer([server('old')]);
  await loading;
  expect(state()).toEqual(['old new', 'new']);
});
