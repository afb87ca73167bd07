import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { usePageNotices } from '@/core/notifications/pageNotices';
import type { BotsOverview } from '@/core/wire/media';
import { useBotsStore } from '../botsStore';
import { BotsPanel } from './BotsPanel';

test('whoever has gone on elsewhere hears that a bot could not be added', async () => {
  const overview = {
    bots: [{ id: 'dj', userName: 'dj', displayName: 'DJ', inServerIds: [] }],
    servers: [{ id: 's', name: 'Owls', canManage: true }],
  } as unknown as BotsOverview;
  useBotsStore.setState({ overview, loading: false });
  vi.spyOn(api, 'addBotToServer').mockRejectedValue(new Error('The line is lost.'));
  const { unmount } = render(<BotsPanel />);
  fireEvent.click(screen.getByText('Manage servers'));
  fireEvent.click(screen.getByText('Add'));
  unmount();
  await vi.waitFor(() =>
    expect(usePageNotices.getState().notices).toMatchObject([
      { title: 'DJ', body: 'Could not add the bot to that server.' },
    ]),
  );
});
