/*
 * Pushes hub events at one call stay under fake timers and reads the page notices that follow. In
 * each round Ben joins, which withdraws the notice of the round before, and then leaves. Between
 * rounds only what lies over the call view changes, until the last part turns to a dropped line.
 */
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { startHub } from '@/core/hub/hub';
import { usePageNotices } from '@/core/notifications/pageNotices';
import type { PersonSummary } from '@/core/wire/people';
import { createCallStay } from './callStay';
import { useCallStore } from './callStore';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));
class NoStream {
  getTracks = () => [];
}
afterEach(() => {
  vi.useRealTimers();
  delete document.body.dataset.covered;
  document.body.replaceChildren();
  Reflect.deleteProperty(document, 'elementFromPoint');
});

it('whoever is left alone in a call that something else hides is told that they are still in it', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('MediaStream', NoStream);
  useCallStore.setState({ status: 'active', other: { id: 'ben', displayName: 'Ben' } as PersonSummary });
  const nothing = () => undefined;
  const options = { conversationId: 'c', otherId: 'ben', notice: nothing, gaveUp: nothing, lost: nothing };
  const stay = createCallStay(useCallStore, options);
  onTestFinished(stay.end);
  const comeAndGo = (dropped = false) => {
    fakeHub.push('CallPeerJoined', { userId: 'ben', connectionId: 'b', resumes: null });
    fakeHub.push('CallPeerLeft', { connectionId: 'b', dropped });
    // 3000 ms outlasts the 2500 ms that a plain leave waits before it counts as an absence.
    vi.advanceTimersByTime(dropped ? 20_000 : 3000);
    return usePageNotices.getState().notices;
  };
  const view = document.body.appendChild(document.createElement('section'));
  view.className = 'cv-main';
  let above: Element = view;
  // Reads the variable at each call, so assigning it later changes what covers the view.
  document.elementFromPoint = () => above;
  const told = { title: 'Ben left the call' };
  expect(comeAndGo()).toEqual([]);
  // Somebody's profile, on a phone.
  above = document.body;
  expect(comeAndGo()).toMatchObject([told]);
  above = view;
  // They were back meanwhile.
  expect(comeAndGo()).toEqual([]);
  document.body.dataset.covered = '';
  expect(comeAndGo()).toMatchObject([told]);

  await startHub();
  vi.spyOn(stay.talk.mesh, 'has').mockReturnValue(true);
  expect(comeAndGo(true)).toMatchObject([{ title: 'Ben dropped out of the call' }]);
  // Read and closed, before one's own line breaks and returns.
  usePageNotices.setState({ notices: [] });
  // With Ben seen and no peer left, the empty list starts the 2500 ms wait again, but the absence
  // already told is still remembered and stops a second notice.
  fakeHub.push('CallParticipants', { participants: [] });
  vi.advanceTimersByTime(3000);
  expect(usePageNotices.getState().notices).toEqual([]);
});
