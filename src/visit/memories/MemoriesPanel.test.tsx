/*
 * Signs a note, closes the panel while the request is still pending, opens it again and signs once
 * more. The request must have gone out once, and the reopened field must empty when the answer
 * comes.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { MemoriesPanel } from './MemoriesPanel';

afterEach(cleanup);

test('a note is signed once, though the panel is opened anew before it has arrived', async () => {
  vi.spyOn(api, 'memories').mockResolvedValue({ canModerate: false, notes: [], photos: [] });
  vi.spyOn(api, 'denPhotos').mockResolvedValue({ canModerate: false, photos: [] } as never);
  // Replaced by the promise's own `resolve` as soon as the mock is set up, so the test decides
  // when the server answers.
  let answer = (_: unknown) => {};
  const addMemory = vi
    .spyOn(api, 'addMemory')
    .mockReturnValue(new Promise((resolve) => (answer = resolve)) as never);
  const open = () =>
    render(
      <MemoriesPanel
        roomId="den"
        den={undefined}
        version={0}
        takesPicture={false}
        snapshot={async () => null}
        onClose={() => {}}
      />,
    );
  const field = () => screen.getByLabelText('Guestbook note');
  const sign = () => fireEvent.submit(field().closest('form') as Element);

  const { unmount } = open();
  fireEvent.change(field(), { target: { value: 'Lovely tea' } });
  await act(async () => sign());
  unmount();
  open();
  // Nothing is typed after reopening; this submits the text that was kept from the first panel.
  await act(async () => sign());
  expect(addMemory).toHaveBeenCalledOnce();
  await act(async () => answer({}));
  expect(field()).toHaveProperty('value', '');
});
