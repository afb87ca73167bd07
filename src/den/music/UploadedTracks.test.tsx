import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import '@/core/ui/secondPress';
import { UploadedTracks } from './UploadedTracks';

test('a double click removes one of two tracks of the same name', async () => {
  const remove = vi.spyOn(api, 'deleteDenTrack').mockResolvedValue(undefined);
  const action = { busy: false, run: async (task: () => unknown) => !(await task()) };
  const list = (...titles: string[]) => (
    <UploadedTracks tracks={titles.map((title) => ({ title }))} owner reload={vi.fn()} action={action} />
  );
  const click = (detail: number) =>
    fireEvent.click(screen.getAllByRole('button', { name: 'Remove Ferry' })[0] as Element, { detail });
  const { rerender } = render(list('Ferry', 'Ferry'));
  click(1);
  rerender(list('Ferry'));
  click(2);
  expect(remove).toHaveBeenCalledOnce();
});
