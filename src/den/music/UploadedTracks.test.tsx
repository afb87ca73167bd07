import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import '@/core/ui/secondPress';
import { UploadedTracks } from './UploadedTracks';

test('a double click removes one of two tracks of the same name', async () => {
  const remove = vi.spyOn(api, 'deleteDenTrack').mockResolvedValue(undefined);
  const action = { busy: false, run: async (task: () => unknown) => !(await task()) };
  const list = (...titles: string[]) => (
    <UploadedTracks
      ownerId="ada"
      tracks={titles.map((title) => ({ title }))}
      owner
      reload={vi.fn()}
      action={action}
    />
  );
  const click = (detail: number) =>
    fireEvent.click(screen.getAllByRole('button', { name: 'Remove Ferry' })[0] as Element, { detail });
  const { rerender } = render(list('Ferry', 'Ferry'));
  click(1);
  rerender(list('Ferry'));
  click(2);
  expect(remove).toHaveBeenCalledOnce();
});

test('a removal whose answer is lost ends with the list as it is by then, before the next one can be removed', async () => {
  vi.spyOn(api, 'deleteDenTrack').mockRejectedValue(new TypeError('Failed to fetch'));
  const list = vi.spyOn(api, 'denTracks').mockResolvedValue([]);
  const reload = vi.fn();
  let removing: Promise<unknown> = Promise.resolve();
  const action = {
    busy: false,
    run: async (task: () => unknown) => {
      removing = Promise.resolve(task());
      return true;
    },
  };
  render(<UploadedTracks ownerId="ada" tracks={[{ title: 'Tide' }]} owner reload={reload} action={action} />);
  fireEvent.click(screen.getByRole('button', { name: 'Remove Tide' }));
  await expect(removing).rejects.toThrow();
  expect(list.mock.invocationCallOrder[0]).toBeLessThan(reload.mock.invocationCallOrder[0] ?? 0);
});
