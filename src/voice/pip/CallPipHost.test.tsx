import { act, render } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '../callStore';
import { CallPipHost } from './CallPipHost';

class FakeStream extends EventTarget {
  getTracks = () => [];
  getVideoTracks = () => [];
}

it.each([
  ['leads back to the call when the person closes it', {}, null, true],
  [
    'leaves them where they are when it closes because the other’s camera is off',
    { videoStreams: {} },
    null,
    false,
  ],
  ['leaves them with another video that they float instead', {}, document.createElement('video'), false],
])('a floating window %s', async (_, change, floatsNext, isCallOpened) => {
  vi.stubGlobal('MediaStream', FakeStream);
  vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  useCallStore.setState({
    ...useCallStore.getInitialState(),
    status: 'active',
    other: { id: 'ben', displayName: 'Ben' } as PersonSummary,
    videoStreams: { b1: new MediaStream() },
  });
  const { baseElement, unmount } = render(<CallPipHost />);
  const tell = (event: string) =>
    act(() => void baseElement.querySelector('video')?.dispatchEvent(new Event(event)));
  tell('enterpictureinpicture');
  act(() => useCallStore.setState(change));
  tell('leavepictureinpicture');
  Object.assign(document, { pictureInPictureElement: floatsNext });
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  expect(useCallStore.getState().docked).toBe(!isCallOpened);
  unmount();
});
