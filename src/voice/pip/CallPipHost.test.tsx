/*
 * Renders the picture-in-picture host with a call in the store and plays the browser's part by
 * sending enter and leave events to its video. Whether the person was led back is read from the
 * docked flag of the call store. The outcome depends on whether the page has focus while the
 * window closes, on whether another video floats next, and on what happens before the person
 * returns.
 */
import { act, cleanup, fireEvent, render } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { sendPageEvent } from '@/core/pageEvents';
import { Dialog } from '@/core/ui/Dialog';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '../callStore';
import { CallPipHost } from './CallPipHost';

class FakeStream extends EventTarget {
  getTracks = () => [];
  getVideoTracks = () => [];
}

const isCallOpen = () => !useCallStore.getState().docked;

/** Somebody floats the picture of their call. */
function float() {
  vi.stubGlobal('MediaStream', FakeStream);
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  useCallStore.setState({
    ...useCallStore.getInitialState(),
    status: 'active',
    other: { id: 'ben', displayName: 'Ben' } as PersonSummary,
    videoStreams: { b1: new MediaStream() },
  });
  const { baseElement } = render(<CallPipHost />);
  const tell = (event: string) =>
    act(() => void baseElement.querySelector('video')?.dispatchEvent(new Event(event)));
  tell('enterpictureinpicture');
  return async (floatsNext: Element | null = null) => {
    tell('leavepictureinpicture');
    // The next floating element is set only after the leave event, and a timer is then allowed to
    // pass. The host therefore has to look later than the event itself to tell a switch to another
    // video from a plain close.
    Object.assign(document, { pictureInPictureElement: floatsNext });
    await act(() => new Promise((resolve) => setTimeout(resolve)));
  };
}

afterEach(cleanup);

it.each([
  ['leads back to the call when the person closes it', {}, null, true],
  [
    'leaves them where they are when it closes because the other’s camera is off',
    { videoStreams: {} },
    null,
    false,
  ],
  ['leaves them with another video that they float instead', {}, document.createElement('video'), false],
])('a floating window %s', async (_, change, floatsNext, isLedBack) => {
  vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  const close = float();
  act(() => useCallStore.setState(change));
  await close(floatsNext);
  expect(isCallOpen()).toBe(isLedBack);
});

// Same close as in the first row above, but an open dialog with unsaved input keeps the call
// docked.
it('a floating window leaves whoever writes in a dialog there when it is closed', async () => {
  vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  const close = float();
  render(
    <Dialog title="Create a server" mark="prompt-overlay" unsaved onClose={() => undefined}>
      Soup
    </Dialog>,
  );
  await close();
  expect(isCallOpen()).toBe(false);
});

/** The window closes while its owner is in another program, from where they then come back. */
async function returnAfterClosing(comeBack = () => {}) {
  const hasFocus = vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  await float()();
  expect(isCallOpen()).toBe(false);
  comeBack();
  hasFocus.mockReturnValue(true);
  act(() => void window.dispatchEvent(new Event('focus')));
}

// In the first row the call opens over the page on return, so the click of that same press must
// not reach what it now covers. In the other two nothing new slides under the pointer, and the
// click gets through.
it.each([
  ['nothing in the call that then covers it', 1, () => {}, false],
  ['what it meets if the call was in sight', 2, () => document.body.classList.add('cv-full'), true],
  ['what it meets if the call is over', 3, () => useCallStore.setState({ status: 'idle' }), true],
])('the press by which somebody comes back to the page works %s', async (_, minute, happens, isHeard) => {
  document.elementFromPoint = () => document.body;
  // Sets the rows a minute apart, at 60,000, 120,000 and 180,000 ms.
  vi.spyOn(performance, 'now').mockReturnValue(minute * 60_000);
  await returnAfterClosing(happens);
  const hear = vi.fn();
  document.body.addEventListener('click', hear, { once: true });
  fireEvent.pointerDown(document.body);
  fireEvent.click(document.body);
  expect(hear).toHaveBeenCalledTimes(isHeard ? 1 : 0);
  document.body.className = '';
  // The stub was set on the document itself, so deleting it leaves nothing behind for later tests.
  Reflect.deleteProperty(document, 'elementFromPoint');
});

it('whoever comes back by a notification stays with what it is about', async () => {
  await returnAfterClosing(() => sendPageEvent('velmora:push-nav', { type: 'dm', conversationId: 'cleo' }));
  expect(isCallOpen()).toBe(false);
});
