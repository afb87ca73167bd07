import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { ServerEvent } from '@/core/wire/events';
import { EventsModal } from './EventsModal';
import { useEventsStore } from './eventsStore';

afterEach(cleanup);

test('an event that ends late takes no window along that was opened meanwhile', async () => {
  const event = {
    id: 'soup',
    name: 'Soup night',
    status: 'Active',
    startTime: '2026-03-05T19:30:00Z',
    interested: [],
    creator: { id: 'ada', displayName: 'Ada' },
  } as unknown as ServerEvent;
  let answer = (_: ServerEvent) => {};
  vi.spyOn(api, 'endEvent').mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  useEventsStore.setState({ events: [event] });
  render(
    <EventsModal
      serverId="home"
      eventId="soup"
      voiceChannels={[]}
      currentUserId="ada"
      canCreate
      canManageEvents
      onClose={() => undefined}
      onGoToChannel={() => undefined}
    />,
  );
  fireEvent.click(await screen.findByText('End Event'));
  fireEvent.click(screen.getAllByLabelText('Close').at(-1) as HTMLElement);
  fireEvent.click(screen.getByText('Create Event'));
  await act(async () => answer({ ...event, status: 'Ended' }));
  expect(screen.getByRole('dialog', { name: 'Create event' })).toBeTruthy();
});
