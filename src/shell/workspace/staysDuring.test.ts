import { fireEvent } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import { openDmWithUser } from './navigation';
import { staysDuring } from './staysDuring';
import { openChannel, useWorkspaceStore } from './workspaceStore';

test.each([
  ['waits', () => {}, true],
  ['writes', () => fireEvent.input(document.body), false],
  ['goes to another channel', () => openChannel('games'), false],
  ['follows another link', () => void staysDuring(new Promise(() => {})), false],
  ['goes Home', () => useWorkspaceStore.setState({ homeShown: true }), false],
])('a slow answer that would lead elsewhere finds whoever %s: %s', async (_what, act, isHere) => {
  useServersStore.setState({ currentId: 'cabin' });
  useSocialStore.setState({ activeConvoId: null });
  openChannel('general');
  let answer = () => {};
  const staying = staysDuring(new Promise<void>((resolve) => (answer = resolve)));
  act();
  answer();
  expect(await staying).toBe(isHere);
});

test('a new conversation on a slow line leads nobody away who has gone to another channel', async () => {
  let answer = (_id: string) => {};
  useSocialStore.setState({ openDm: () => new Promise((resolve) => (answer = resolve)) });
  useWorkspaceStore.setState({ homeShown: false });
  openChannel('general');
  const opening = openDmWithUser('june');
  openChannel('games');
  answer('with june');
  await opening;
  expect(useWorkspaceStore.getState().homeShown).toBe(false);
});
