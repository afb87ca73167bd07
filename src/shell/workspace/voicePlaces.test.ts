/*
 * Runs the voice navigation against the real stores: a test puts them into a state, calls a
 * function or sends a page event, and reads the outcome from the stores or from mocks. Requests
 * are replaced by spies on `api`, and `join`, `leave` and `end` by mocks set into their stores.
 * The stores belong to their modules and outlive a test, so a test sets the state it depends on,
 * in an order that matters where subscriptions compare old state with new. The tests that start
 * the followers keep the returned function in `stop`, which runs after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { sendPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import { serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { ServerEvent } from '@/core/wire/events';
import type { CurrentUser } from '@/core/wire/people';
import type { Channel, Server } from '@/core/wire/servers';
import { useEventsStore } from '@/servers/events/eventsStore';
import { useCallStore } from '@/voice/callStore';
import { joinChannel } from '@/voice/joinChannel';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { isFullCallShown } from './attention';
import { openOverlay, useOverlaysStore } from './overlaysStore';
import {
  afterLeavingVoice,
  endEventAndLeave,
  openChannelAnywhere,
  pickChannel,
  requestLeaveVoice,
  startVoicePlaces,
} from './voicePlaces';
import { selectChannel, selectedChannelId, useWorkspaceStore } from './workspaceStore';

/**
 * The last function assigned stays here, so it runs again after later tests that start nothing,
 * and must bear being called repeatedly.
 */
let stop = () => {};
afterEach(() => stop());

// Each row interrupts the way into the channel at the same point: after the invitation was
// accepted and before the server's channels are loaded. The number is how often voice may be
// joined in all.
test.each([
  ['joins the voice channel somebody was invited to once it is known', 'stays', 1],
  ['joins none that they have turned away from meanwhile, also when they are back', 'turns away', 0],
  ['joins none once they have opened a conversation', 'writes to Ben', 0],
  ['joins none once they have gone on to another page of Home', 'looks for friends', 0],
  ['joins none once they have taken a call', 'takes a call', 0],
  ['joins only the other one that they have chosen meanwhile', 'joins the attic', 1],
  ['joins none that is known only when they no longer expect it', 'waits', 0],
])('%s', async (_what, meanwhile, times) => {
  // Installed before `go`, so that the `waits` case can let a whole minute pass at once.
  vi.useFakeTimers();
  // Loaded layouts are kept per server id. With the same id in each case, the sofa would be known
  // from the case before, and the join would not have to wait.
  const [home, away] = [`home ${meanwhile}`, `away ${meanwhile}`];
  const sofa = { id: 'sofa', name: 'Sofa', type: 'Voice', serverId: away, roomTheme: 'None' } as Channel;
  vi.spyOn(api, 'serverChannels').mockResolvedValue([sofa]);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  const join = vi.fn(async () => {});
  useVoiceStore.setState({ join });
  useServersStore.setState({ servers: [{ id: home }, { id: away }] as Server[], currentId: home });
  // The follower for Home clears the pending join when the section or conversation changes while
  // Home is shown. Starting in the hub makes `friends` such a change.
  useWorkspaceStore.setState({ homeShown: true, homeSection: 'hub' });
  stop = startVoicePlaces();

  useVoiceInviteStore.getState().go(away, sofa.id);
  const { select } = useServersStore.getState();
  // The current server then differs from the pending one, which clears the pending join. Selecting
  // `away` again further down must not revive it.
  if (meanwhile === 'turns away') select(home);
  if (meanwhile === 'writes to Ben') useSocialStore.setState({ activeConvoId: 'ben' });
  if (meanwhile === 'looks for friends') useWorkspaceStore.setState({ homeSection: 'friends' });
  if (meanwhile === 'takes a call') sendPageEvent('velmora:talk-begins', 'call');
  // The one join expected here is the attic's own. If the sofa were still pending, its join would
  // make two.
  if (meanwhile === 'joins the attic') joinChannel({ ...sofa, id: 'attic' });
  if (meanwhile === 'waits') vi.advanceTimersByTime(60_000);
  vi.useRealTimers();
  await serverLayout.load(away);
  select(away);
  expect(join).toHaveBeenCalledTimes(times);
});

// Both rows focus the field, and only the first one writes in it. Focus alone must not count as
// writing.
test.each([
  ['leaves the keys to whoever writes on until the voice channel is known', true],
  ['brings whoever only joins to the voice channel’s keys', false],
])('%s', async (_what, isWriting) => {
  const sofa = { id: 'sofa', name: 'Sofa', type: 'Voice', serverId: 'cabin' } as Channel;
  vi.spyOn(api, 'serverChannels').mockResolvedValue([sofa]);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  useVoiceStore.setState({ join: async () => {} });
  useServersStore.setState({ servers: [{ id: 'cabin' }] as Server[], currentId: null });
  stop = startVoicePlaces();
  const field = document.createElement('textarea');
  document.body.append(field);
  useVoiceInviteStore.getState().go('cabin', sofa.id);
  // After "Join" in a conversation, its message field still has the focus.
  field.focus();
  // An input event during the wait records the current pending join as the one written on. When
  // the channel becomes known, that match sets `invitedTo`.
  if (isWriting) field.dispatchEvent(new InputEvent('input'));
  await vi.waitFor(() => expect(selectedChannelId()).toBe(sofa.id));
  expect(useVoiceInviteStore.getState().invitedTo).toBe(isWriting ? sofa.id : null);
  field.remove();
  useVoiceInviteStore.setState({ invitedTo: null });
});

// The followers are not started here, so the notice and the clearing of the pending join have to
// come from the invitation itself. The server is listed in the first row and gone in the second.
test.each([
  ['was deleted', [{ id: 'attic' }]],
  ['belongs to a server that they have left', []],
])('an invitation to a voice channel that %s says so', async (_what, servers) => {
  vi.spyOn(api, 'serverChannels').mockResolvedValue([]);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  useServersStore.setState({ loaded: true, servers: servers as Server[], currentId: null });
  usePageNotices.setState({ notices: [] });
  useVoiceInviteStore.getState().go('attic', 'sofa');
  await vi.waitFor(() => expect(usePageNotices.getState().notices).toHaveLength(1));
  expect(useVoiceInviteStore.getState().pendingJoin).toBeNull();
});

// The two ways of leaving note the time differently: `afterLeavingVoice` does it directly, the
// call through a subscription to its store.
test.each([
  ['Disconnect', afterLeavingVoice],
  ['Leave direct call', () => useCallStore.setState({ status: 'idle' })],
])('joins no channel that a second tap finds where "%s" was', async (_name, leave) => {
  // The subscription notes the time only when the status changes from something else to `idle`, so
  // the call has to be active first.
  useCallStore.setState({ status: 'active' });
  const sofa = { id: 'sofa', name: 'Sofa', type: 'Voice', serverId: 'flat', roomTheme: 'None' } as Channel;
  vi.spyOn(api, 'serverChannels').mockResolvedValue([sofa]);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  await serverLayout.load('flat');
  useServersStore.setState({ servers: [{ id: 'flat' }] as Server[], currentId: 'flat' });
  const join = vi.fn(async () => {});
  useVoiceStore.setState({ join });
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  // Every tap has a click count of 1, so the count cannot tell that the second one follows the
  // first. The taps lie 2 pixels apart.
  const tap = (button: HTMLButtonElement, clientX: number) =>
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX }));
  const [disconnect, row] = [document.createElement('button'), document.createElement('button')];
  document.body.append(disconnect, row);
  // Events have a clock of their own here.
  disconnect.onclick = ({ timeStamp }) => {
    // Places the moment of leaving 1 ms after this click on the events' clock. The mock answers
    // one call, and later ones get the real time.
    vi.spyOn(performance, 'now').mockReturnValueOnce(timeStamp + 1);
    leave();
  };
  row.onclick = () => pickChannel(sofa.id);
  tap(disconnect, 300);
  tap(row, 302);
  expect(join).not.toHaveBeenCalled();
  // The same tap once more does join: the refusal swallows one press and does not lock the row.
  tap(row, 302);
  expect(join).toHaveBeenCalledOnce();
  // The keyboard follows in the next frame, which must not find this test's page gone.
  await new Promise(requestAnimationFrame);
});

// `pickChannel` docks the call before it opens the channel. Otherwise the channel would open
// unseen behind it.
test('a channel that an event leads to is not hidden by a call over the whole window', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  useCallStore.setState({ status: 'active', docked: false, minimized: false });
  pickChannel('sofa');
  expect(isFullCallShown(useCallStore.getState())).toBe(false);
  useCallStore.setState({ status: 'idle' });
  await new Promise(requestAnimationFrame);
});

// Voice without a server id means a Den. The id matches the talk's own, so the tablet closes and
// `openChannel` is never reached, which would have replaced the selection.
test('the talk in a Den leads back into its room, and leaves the open chat where it is', () => {
  useServersStore.setState({ servers: [{ id: 'flat' }] as Server[], currentId: 'flat' });
  selectChannel('general');
  useVoiceStore.setState({ channelId: 'ada', serverId: null });
  useRoomStore.setState({ tabletOpen: true });
  openChannelAnywhere('ada');
  expect(useRoomStore.getState().tabletOpen).toBe(false);
  expect(selectedChannelId()).toBe('general');
  useVoiceStore.setState({ channelId: null });
});

test('ends a live event while leaving, unless somebody else has done so meanwhile', async () => {
  const event = { id: 'film', status: 'Active' } as ServerEvent;
  const leave = vi.fn(async () => {});
  useVoiceStore.setState({ leave });
  // The answer may be long in coming, and nobody is to be heard until then.
  const end = vi.fn(async () => {
    // Leaving must come before the request. If it did not, this would reject with another message
    // and the test would fail.
    expect(leave).toHaveBeenCalledOnce();
    throw new Error('This event is not live.');
  });
  useEventsStore.setState({ events: [event], end });
  openOverlay('leaveEvent', { event });
  await expect(endEventAndLeave()).rejects.toThrow('This event is not live.');
  // The dialog still holds the event as `Active`, but the store's list decides. The second call
  // therefore skips `end`, which stays at one call, and closes the dialog that the failure had
  // left open.
  useEventsStore.setState({ events: [{ ...event, status: 'Scheduled' }] });
  await endEventAndLeave();
  expect(end).toHaveBeenCalledOnce();
  expect(useOverlaysStore.getState().leaveEvent).toBeUndefined();
});

// Both events are live in the same channel, so only the creator tells them apart.
test('asks whoever leaves about their own live event, not about one that others have left running there', () => {
  const live = { status: 'Active', channelId: 'sofa' };
  const forgotten = { ...live, id: 'film', creator: { id: 'theo' } } as ServerEvent;
  const own = { ...live, id: 'soup', creator: { id: 'ada' } } as ServerEvent;
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  useServersStore.setState({ servers: [{ id: 'flat' }] as Server[], currentId: 'flat' });
  useVoiceStore.setState({ channelId: 'sofa' });
  useEventsStore.setState({ serverId: 'flat', events: [forgotten, own] });
  requestLeaveVoice();
  expect(useOverlaysStore.getState().leaveEvent?.event).toBe(own);
});

test('asks whoever leaves about their live event also while they look at another server, and ends it there', async () => {
  const live = { status: 'Active', channelId: 'sofa', id: 'soup', creator: { id: 'ada' } } as ServerEvent;
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  // Has to be set before the events change servers: the subscription keeps the old list only if it
  // belongs to the server of the talk.
  useVoiceStore.setState({ channelId: 'sofa', serverId: 'flat', leave: async () => {} });
  useEventsStore.setState({ serverId: 'flat', events: [live] });
  // This change from `flat` to `cabin` is what stores the list with the soup. Setting `cabin`
  // alone would leave nothing to ask about.
  useEventsStore.setState({ serverId: 'cabin', events: [] });
  useOverlaysStore.setState({ leaveEvent: undefined });
  requestLeaveVoice();
  // The very same object matters, since `endEventAndLeave` looks for it by identity among the
  // events kept.
  expect(useOverlaysStore.getState().leaveEvent?.event).toBe(live);
  // The kept list may be out of date, so the event is fetched again and ended only if it is still
  // `Active`.
  vi.spyOn(api, 'getEvent').mockResolvedValue(live);
  const end = vi.spyOn(api, 'endEvent').mockResolvedValue({ ...live, status: 'Scheduled' });
  await endEventAndLeave();
  expect(end).toHaveBeenCalledWith('soup');
  // The list on screen belongs to `cabin` and must not receive the ended event.
  expect(useEventsStore.getState().events).toEqual([]);
});
