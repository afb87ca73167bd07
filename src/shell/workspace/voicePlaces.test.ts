import { expect, it, vi } from 'vitest';
import type { ServerEvent } from '@/core/wire/events';
import { useEventsStore } from '@/servers/events/eventsStore';
import { openOverlay, useOverlaysStore } from './overlaysStore';
import { endEventAndLeave } from './voicePlaces';

it('ends a live event while leaving, unless somebody else has done so meanwhile', async () => {
  const event = { id: 'film', status: 'Active' } as ServerEvent;
  const end = vi.fn().mockRejectedValue(new Error('This event is not live.'));
  useEventsStore.setState({ events: [event], end });
  openOverlay('leaveEvent', { event });
  await expect(endEventAndLeave()).rejects.toThrow();
  useEventsStore.setState({ events: [{ ...event, status: 'Scheduled' }] });
  await endEventAndLeave();
  expect(end).toHaveBeenCalledOnce();
  expect(useOverlaysStore.getState().leaveEvent).toBeUndefined();
});
