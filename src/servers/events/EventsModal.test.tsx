/*
 * Drives EventsModal through its buttons against the real event, call and room stores, with a fake
 * hub below and spies in place of the requests to start and end. Several tests hold an answer back
 * and change a store or the window in between, as the order of these steps is what they check. The
 * stores outlive a test, so those that enter a room or set a call undo it at the end, and mocks
 * used by several tests are cleared before their calls are counted.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { LINE_LOST, startHub } from '@/core/hub/hub';
import { useRoomStore } from '@/core/rooms/roomStore';
import type { ServerEvent } from '@/core/wire/events';
import type { CallInfo } from '@/core/wire/voice';
import { useCallStore } from '@/voice/callStore';
import { EventsModal } from './EventsModal';
import { useEventsStore } from './eventsStore';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

// Starting an event probes the hub unless the host is in its channel already, so the tests need a
// started one.
beforeEach(startHub);
afterEach(cleanup);

/**
 * Carries only the fields needed here, hence the cast through unknown. It is live; tests of a
 * start spread "Scheduled" over it and use this object as the server's answer.
 */
const event = {
  id: 'soup',
  name: 'Soup night',
  status: 'Active',
  locationType: 'Voice',
  channelId: 'table',
  startTime: '2026-03-05T19:30:00Z',
  interested: [],
  creator: { id: 'ada', displayName: 'Ada' },
} as unknown as ServerEvent;

const goToChannel = vi.fn();
const close = vi.fn();
/**
 * The store is filled before rendering, so the details of "soup" stand open from the start. The
 * user is both its creator and a manager.
 */
const openEvent = (current: ServerEvent) => {
  useEventsStore.setState({ events: [current] });
  render(
    <EventsModal
      serverId="home"
      eventId="soup"
      voiceChannels={[]}
      currentUserId="ada"
      canCreate
      canManageEvents
      onClose={close}
      onGoToChannel={goToChannel}
    />,
  );
};

test('whoever presses "Start" or "Interested" as the event begins neither ends it nor is heard in it', async () => {
  const settling: (string | null)[] = [];
  // Records the text of each element that gets animated, which shows which of the new buttons are
  // being settled. The returned promise is already resolved, so nothing waits for a real
  // animation.
  Element.prototype.animate = function (this: Element) {
    settling.push(this.textContent);
    return { finished: Promise.resolve() } as unknown as Animation;
  };
  openEvent({ ...event, status: 'Scheduled' });
  await screen.findByText('Start');
  // The event turns live under the open window, which changes the card and the detail at once: "Go
  // to Channel" belongs to the first, "End Event" to the second.
  act(() => useEventsStore.setState({ events: [event] }));
  await waitFor(() => expect(settling).toEqual(expect.arrayContaining(['Go to Channel', 'End Event'])));
});

test('whoever is about to start an event sees in which channel they will be heard, also once others have moved it', async () => {
  const planned = { ...event, status: 'Scheduled', channelName: 'Kitchen' } as const;
  openEvent(planned);
  fireEvent.click(await screen.findByText('Start'));
  // A function, because the dialog must be looked up and read again after the store has changed.
  const shown = () => screen.getByText(/^You are about to start/).closest('[role=dialog]')?.textContent;
  expect(shown()).toContain('Kitchen');
  // The dialog was opened with the older object, but the modal looks the event up by id and
  // prefers what the store holds now.
  act(() => useEventsStore.setState({ events: [{ ...planned, channelId: 'attic', channelName: 'Attic' }] }));
  expect(shown()).toContain('Attic');
});

test('an event that ends late takes no window along that was opened meanwhile', async () => {
  let answer = (_: ServerEvent) => {};
  vi.spyOn(api, 'endEvent').mockReturnValue(
    new Promise((resolve) => {
      // A promise runs its executor at once, so answer is the real resolver before the first
      // click, and the test chooses when the request ends.
      answer = resolve;
    }),
  );
  openEvent(event);
  // Asked twice, the server would say that the event is not live.
  for (const _press of [1, 2]) fireEvent.click(await screen.findByText('End Event'));
  // The first press sets the busy id, which disables the button before the second press reaches
  // it.
  expect(api.endEvent).toHaveBeenCalledOnce();
  // Takes the last "Close" in the document, that of the detail, so that the list and its "Create
  // Event" button remain.
  fireEvent.click(screen.getAllByLabelText('Close').at(-1) as HTMLElement);
  fireEvent.click(screen.getByText('Create Event'));
  // closeAfter clears the view only while this event's detail is still open. The wizard has
  // replaced it by now, so it stays.
  await act(async () => answer({ ...event, status: 'Ended' }));
  expect(screen.getByRole('dialog', { name: 'Create event' })).toBeTruthy();
});

test('an event begins only once its host has agreed to leave the room they are in', async () => {
  vi.spyOn(api, 'startEvent').mockClear().mockResolvedValue(event);
  goToChannel.mockClear();
  useRoomStore.getState().enter({ id: 'den', name: 'My Room', close: () => undefined });
  // Answers the pending question about leaving the room. The async act lets the waiting start run
  // on before the next check.
  const answer = (yes: boolean) => act(async () => useRoomStore.getState().switchRequest?.resolve(yes));
  openEvent({ ...event, status: 'Scheduled' });
  fireEvent.click(await screen.findByText('Start'));
  fireEvent.click(await screen.findByText('Start Event'));
  await answer(false);
  expect(api.startEvent).not.toHaveBeenCalled();
  // Fails one call only; the next one falls back to the resolved value set above.
  vi.mocked(api.startEvent).mockRejectedValueOnce(new Error('Not now.'));
  fireEvent.click(await screen.findByText('Start Event'));
  await answer(true);
  // Nor does the event's room open by itself when they join the channel another day.
  expect(useRoomStore.getState().autoEnterChannelId).toBeNull();
  fireEvent.click(await screen.findByText('Start Event'));
  await answer(true);
  // The refused attempt sent nothing, so only the failed start and the successful one count.
  expect(api.startEvent).toHaveBeenCalledTimes(2);
  // The start sets this id aside, clears it, and puts it back only after the request has
  // succeeded.
  expect(useRoomStore.getState().autoEnterChannelId).toBe('table');
  // Nobody is asked twice.
  expect(goToChannel).toHaveBeenCalledExactlyOnceWith('table', true);
  useRoomStore.getState().exit('den');
});

test('an event begins only once its host has decided on unsaved changes in their room, and takes them along', async () => {
  vi.spyOn(api, 'startEvent').mockClear().mockResolvedValue(event);
  goToChannel.mockClear();
  // Keeps the callback without running it, like a room whose unsaved changes are still undecided.
  const leaveFor = vi.fn<(goOn: () => void) => void>();
  useRoomStore.getState().enter({ id: 'den', name: 'My Room', close: () => undefined, leaveFor });
  openEvent({ ...event, status: 'Scheduled' });
  fireEvent.click(await screen.findByText('Start'));
  fireEvent.click(await screen.findByText('Start Event'));
  // A call that they take while they are asked was there before they answered.
  useCallStore.setState({ status: 'active' });
  close.mockClear();
  await act(async () => useRoomStore.getState().switchRequest?.resolve(true));
  // The question is seen.
  expect(close).toHaveBeenCalledOnce();
  expect(api.startEvent).not.toHaveBeenCalled();
  // Runs the kept callback, as if the host had now decided. Only then does the start go out.
  await act(async () => leaveFor.mock.lastCall?.[0]());
  expect(api.startEvent).toHaveBeenCalledOnce();
  // Whether there was a call is noted when the start really begins, so the call taken during the
  // question does not keep the host out of the channel.
  expect(goToChannel).toHaveBeenCalledExactlyOnceWith('table', true);
  expect(useRoomStore.getState().autoEnterChannelId).toBe('table');
  useCallStore.setState({ status: 'idle' });
  useRoomStore.getState().exit('den');
});

// A row holds the end of the test's name, the change made to the call store while the start is
// pending, and how often the channel is then opened.
test.each([
  ['leads into its channel', {}, 1],
  ['leaves whoever has taken a call meanwhile where they are', { status: 'active' }, 0],
  ['leaves them there also when they took it on another device', { elsewhere: {} as CallInfo }, 0],
] as const)('an event that starts late %s', async (_, call, times) => {
  let answer = (_: ServerEvent) => {};
  vi.spyOn(api, 'startEvent').mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  goToChannel.mockClear();
  openEvent({ ...event, status: 'Scheduled' });
  fireEvent.click(await screen.findByText('Start'));
  const begin = await screen.findByText('Start Event');
  await act(async () => fireEvent.click(begin));
  // Must come after the click, when the start has noted that there is no call, and before the
  // answer, when it looks again.
  useCallStore.setState(call);
  await act(async () => answer(event));
  expect(goToChannel).toHaveBeenCalledTimes(times);
  useCallStore.setState({ status: 'idle', elsewhere: null });
});

test('an event does not begin while its host could not get into its channel', async () => {
  vi.spyOn(api, 'startEvent').mockClear().mockResolvedValue(event);
  openEvent({ ...event, status: 'Scheduled' });
  fireEvent.click(await screen.findByText('Start'));
  // The host is not in the event's channel, so the start probes the lost line and fails before
  // sending a request.
  fakeHub.lose();
  fireEvent.click(await screen.findByText('Start Event'));
  await screen.findByText(LINE_LOST);
  expect(api.startEvent).not.toHaveBeenCalled();
  fakeHub.comeBack();
  // A failed start leaves the dialog open, so the same button works once the line is back.
  await act(async () => fireEvent.click(screen.getByText('Start Event')));
  expect(api.startEvent).toHaveBeenCalledOnce();
});
