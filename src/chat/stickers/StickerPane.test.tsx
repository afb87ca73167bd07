import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { Sticker } from '@/core/wire/servers';
import { StickerPane } from './StickerPane';

test('a sticker on its way is added once, though the picker was closed and opened again, and then shown', async () => {
  const list = vi.spyOn(api, 'listStickers').mockResolvedValue([]);
  let arrive = () => {};
  const upload = vi.spyOn(api, 'upload').mockReturnValue(
    new Promise((resolve) => {
      arrive = () => resolve({ url: '/kettle.gif', name: '', type: 'image/gif', size: 1 });
    }),
  );
  const create = vi.spyOn(api, 'createSticker').mockResolvedValue(undefined);
  const open = () => render(<StickerPane serverId="home" currentUserId="ada" onPick={vi.fn()} />);
  const choose = (container: Element) =>
    fireEvent.change(container.querySelector('input[type=file]') as Element, {
      target: { files: [new File(['x'], 'kettle.gif', { type: 'image/gif' })] },
    });

  choose(open().container);
  cleanup();
  choose(open().container);
  expect(screen.getByText('Uploading…')).toHaveProperty('disabled', true);
  list.mockResolvedValue([{ id: 'kettle', name: 'Kettle', url: '/kettle.gif' } as Sticker]);
  await act(async () => arrive());
  expect(await screen.findByTitle('Kettle')).toBeTruthy();
  expect([upload, create].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});
