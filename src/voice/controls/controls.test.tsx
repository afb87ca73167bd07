import { act, cleanup, fireEvent, render, renderHook, screen, within } from '@testing-library/react';
import { useRef } from 'react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { create } from 'zustand';
import { Button } from '@/core/ui/Button';
import '@/core/ui/secondPress';
import { useMusicStore } from '../musicStore';
import type { VoicePeer } from '../session/talkState';
import { pinPipTracks, setTrackInView } from '../trackInView';
import { useVoiceStore } from '../voiceStore';
import { AudioOutputPicker } from './AudioOutputPicker';
import { connectionRows } from './ConnectionDetails';
import { formatDuration } from './formatDuration';
import { NowPlayingBar } from './NowPlayingBar';
import { ChannelHearsToo } from './OtherTalkLine';
import { CameraButton, FlipCameraButton, type TalkStoreApi } from './talkButtons';
import { useCallShortcuts } from './useCallShortcuts';
import { useIdleHide } from './useIdleHide';
import { VideoTile } from './VideoTile';
import { worstLink } from './worstLink';

// Seconds are cut, not rounded: 59.9 stays '0:59'. Zero and null both give an empty text, and
// hours appear from 3600 on.
it.each([
  [0, ''],
  [null, ''],
  [59.9, '0:59'],
  [3600, '1:00:00'],
])('shows %s seconds as "%s"', (seconds, text) => expect(formatDuration(seconds)).toBe(text));

// The answer is the key of a peer, not the peer itself. The bot has no `link` and is passed over,
// so alone it gives undefined; beside a connected "ada", the poor "ben" is named.
it('judges a voice channel by its weakest link, not by a bot that has none', () => {
  const peer = (rest: Partial<VoicePeer>): VoicePeer => ({
    userId: '',
    muted: false,
    deafened: false,
    speaking: false,
    ...rest,
  });
  const bot = peer({});
  expect(worstLink({ bot })).toBeUndefined();
  expect(worstLink({ bot, ada: peer({ link: 'connected' }), ben: peer({ link: 'poor', bars: 2 }) })).toBe(
    'ben',
  );
});

it.each([
  [{ muted: false, cameraOn: true }, 'Attic sees and hears you too'],
  [{ muted: true, cameraOn: true }, 'Attic sees you, but doesn’t hear you'],
  [{ muted: true, cameraOn: false }, 'Attic doesn’t hear you'],
])('tells in a call that with %j, %s', (own, text) => {
  // `setState` merges, so fields a row doesn't name keep their initial values. The line shows a
  // name only with a `channelId` set and no connecting under way.
  useVoiceStore.setState({ channelId: 'attic', channelName: 'Attic', ...own });
  render(<ChannelHearsToo />);
  expect(screen.getByText(text)).toBeTruthy();
  cleanup();
  // The store is one module-wide object. Resetting it after `cleanup` means no mounted component
  // sees the change, and the next row starts from the initial state.
  useVoiceStore.setState(useVoiceStore.getInitialState());
});

it('names the relay of a connection only when it is known', () => {
  const stats = {
    state: 'connected',
    rttMs: 20.4,
    jitterMs: null,
    jitterBufferMs: null,
    loss: 0.0123,
  } as const;
  const relayed = {
    ...stats,
    route: 'relay',
    protocol: null,
    concealment: 0,
    kbpsIn: 40,
    kbpsOut: 41,
  } as const;
  // Readings are rounded for display: 20.4 becomes '20 ms' and a loss of 0.0123 becomes '1.2 %'.
  // The route is still named although its protocol is null.
  expect(connectionRows(relayed).map(([, value]) => value)).toEqual([
    '20 ms',
    '1.2 %',
    'n/a',
    'Relay (TURN)',
    '40 / 41 kbps',
  ]);
  expect(connectionRows(null).every(([, value]) => value === 'n/a')).toBe(true);
});

it('lets a remote picture run only while a tile on a visible page or picture-in-picture shows it', () => {
  const track = { enabled: true } as MediaStreamTrack;
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
  // The second argument tells how much the track is in view: 0 switches it off, 1 on. Later,
  // pinning for picture-in-picture turns it on despite a hidden page and 0 in view, and an empty
  // list of pins takes that back.
  setTrackInView(track, 0);
  expect(track.enabled).toBe(false);
  setTrackInView(track, 1);
  expect(track.enabled).toBe(true);
  hidden.mockReturnValue(true);
  setTrackInView(track, 0);
  expect(track.enabled).toBe(false);
  pinPipTracks([track]);
  expect(track.enabled).toBe(true);
  pinPipTracks([]);
  expect(track.enabled).toBe(false);
});

it('takes the black pictures of a track that is off for none, so that the face shows', () => {
  // An `EventTarget` with an empty track list is enough, because the tile only listens to the
  // stream and asks for its video tracks. Without `remote` it doesn't register the stream as kept
  // in view.
  const stream = Object.assign(new EventTarget(), { getVideoTracks: () => [] }) as unknown as MediaStream;
  // The tile calls `catch` on what `play` returns, so the stub has to give a promise.
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const video = render(<VideoTile stream={stream} />).container.querySelector('video');
  if (!video) throw new Error('There is no video');
  // Runs 640x480, then 2x2, then 640x480 again. A width of 2 or less removes `data-orient`, hence
  // undefined in the middle, and the last round shows that it comes back.
  const orientations = [640, 2, 640].map((videoWidth) => {
    // `configurable` lets the next round define the same properties again; without it the second
    // round would throw.
    Object.defineProperties(video, {
      videoWidth: { value: videoWidth, configurable: true },
      videoHeight: { value: Math.min(videoWidth, 480), configurable: true },
    });
    fireEvent(video, new Event('resize'));
    return video.dataset.orient;
  });
  expect(orientations).toEqual(['landscape', undefined, 'landscape']);
});

describe('useCallShortcuts', () => {
  const [mute, film] = [vi.fn(), vi.fn()];
  // One object for the whole block, read through `talk` at the time of asking. Tests change it to
  // play a muted or filming person and must set it back, as `beforeEach` doesn't.
  const media = { muted: false, cameraOn: false, screenOn: false };
  const talk = () => media;
  const leaveImmersive = vi.fn();
  /** A call's view in a page with other places for the keyboard. */
  function CallAmongOthers() {
    const view = useRef<HTMLElement>(null);
    useCallShortcuts(view, true, talk, { m: mute, v: film, s: undefined, Escape: leaveImmersive });
    return (
      <>
        <section ref={view} data-testid="view" tabIndex={-1}>
          <button type="button">a control</button>
          <input aria-label="a field" />
          <div contentEditable suppressContentEditableWarning>
            <b>a text</b>
          </div>
          <p data-layer>a menu</p>
        </section>
        <p data-testid="message">a message</p>
      </>
    );
  }
  beforeEach(() => {
    vi.clearAllMocks();
    render(<CallAmongOthers />);
  });
  afterEach(cleanup);

  // Targets are functions because the table is built before `beforeEach` has rendered anything.
  // The Russian row carries `code: 'KeyM'`, since its `key` is another letter altogether.
  it.each<[string, () => Element, KeyboardEventInit, number]>([
    ['runs with Shift held', () => screen.getByTestId('view'), { key: 'M', shiftKey: true }, 1],
    ['runs on a Russian keyboard', () => screen.getByTestId('view'), { key: 'ь', code: 'KeyM' }, 1],
    ['runs from a control', () => screen.getByText('a control'), { key: 'm' }, 1],
    ['leaves other combinations alone', () => screen.getByTestId('view'), { key: 'm', ctrlKey: true }, 0],
    ['ignores the repeats of a held key', () => screen.getByTestId('view'), { key: 'm', repeat: true }, 0],
    ['leaves fields alone', () => screen.getByLabelText('a field'), { key: 'm' }, 0],
    ['leaves edited texts alone', () => screen.getByText('a text'), { key: 'm' }, 0],
    ['leaves menus and windows alone', () => screen.getByText('a menu'), { key: 'm' }, 0],
    ['leaves what stands beside the call alone', () => screen.getByTestId('message'), { key: 'm' }, 0],
    ['does nothing while the keyboard is nowhere', () => document.body, { key: 'm' }, 0],
  ])('%s', (_, target, press, times) => {
    fireEvent.keyDown(target(), press);
    expect(mute).toHaveBeenCalledTimes(times);
  });

  // In "comment" each "m" comes after letters that are no shortcuts, so it counts as writing. In
  // "vm" and "sm" the letter before is itself a shortcut key, and the "m" still works.
  it.each([
    ['comment', 0],
    ['vm', 1],
    ['sm', 1],
    ['mm', 2],
  ])('hears "%s" as "M" %i times: letters of a word are written', (typed, times) => {
    for (const key of typed) fireEvent.keyDown(screen.getByTestId('view'), { key });
    expect(mute).toHaveBeenCalledTimes(times);
  });

  it.each([
    ['v', 0, 1],
    ['vm', 0, 1],
    ['very much', 0, 0],
    ['give', 400, 0],
    ['savvy', 600, 0],
    // That is no word.
    ['avvv', 700, 1],
  ])(
    'shows nobody who goes on writing as the call opens: "%s", a letter each %i ms, starts the camera %i times',
    (typed, gapMs, times) => {
      vi.useFakeTimers();
      const began = performance.now();
      for (const [index, key] of [...typed].entries()) {
        vi.advanceTimersByTime(gapMs);
        // `timeStamp` can't be passed to the constructor, so it is defined on the event itself.
        // With "give" at 400 ms, the letters are stamped 0, 400, 800 and 1200 ms after the
        // beginning.
        const event = new KeyboardEvent('keydown', { key, bubbles: true });
        Object.defineProperty(event, 'timeStamp', { value: began + index * gapMs });
        screen.getByTestId('view').dispatchEvent(event);
      }
      // Starting the camera waits to see whether more letters follow, so nothing may have happened
      // before the remaining timers run.
      expect(film).not.toHaveBeenCalled();
      vi.runAllTimers();
      vi.useRealTimers();
      expect(film).toHaveBeenCalledTimes(times);
    },
  );

  it('takes the first letter of somebody who joins by mouse in mid-sentence for the rest of that', () => {
    // `beforeEach` has opened a call already. It is taken away so that the typing in the textarea
    // comes before the call appears.
    cleanup();
    const { rerender } = render(<textarea />);
    fireEvent.keyDown(screen.getByRole('textbox'), { key: 'a' });
    fireEvent.pointerDown(document.body);
    const joinedAt = performance.now();
    rerender(<CallAmongOthers />);
    vi.useFakeTimers();
    const event = new KeyboardEvent('keydown', { key: 'v', bubbles: true });
    // The "v" comes 1500 ms after joining. The pointer press in between doesn't end the sentence
    // begun in the textarea, so the camera stays off.
    Object.defineProperty(event, 'timeStamp', { value: joinedAt + 1500 });
    screen.getByTestId('view').dispatchEvent(event);
    vi.runAllTimers();
    vi.useRealTimers();
    expect(film).not.toHaveBeenCalled();
  });

  // Two presses in a row cancel each other while the first is still waiting. After a press that
  // has run, the next one calls `film` at once, without timers, although `cameraOn` is still
  // false.
  it('is taken back by the same letter, while it waits and while the camera is starting', () => {
    vi.useFakeTimers();
    const press = () => fireEvent.keyDown(screen.getByTestId('view'), { key: 'v' });
    press();
    press();
    vi.runAllTimers();
    expect(film).not.toHaveBeenCalled();
    press();
    vi.runAllTimers();
    expect(film).toHaveBeenCalledTimes(1);
    press();
    expect(film).toHaveBeenCalledTimes(2);
    vi.useRealTimers();
  });

  it('unmutes at once when nobody has written for a while, or could do so beside the call', () => {
    media.muted = true;
    const view = screen.getByTestId('view');
    // Puts the call's view on top at any point asked for, so that nothing counts as lying over it.
    document.elementFromPoint = () => view;
    const press = (timeStamp: number) => {
      const event = new KeyboardEvent('keydown', { key: 'm', bubbles: true });
      Object.defineProperty(event, 'timeStamp', { value: timeStamp });
      view.dispatchEvent(event);
    };
    press(performance.now());
    expect(mute).not.toHaveBeenCalled();
    press(performance.now());
    // Three seconds after the last press counts as a pause in writing, so this one unmutes without
    // a wait. Once a message field stands beside the view, even a later press doesn't do so at
    // once.
    press(performance.now() + 3000);
    expect(mute).toHaveBeenCalledOnce();
    view.insertAdjacentHTML('afterend', '<div class="composer"></div>');
    press(performance.now() + 6000);
    expect(mute).toHaveBeenCalledOnce();
    view.nextElementSibling?.remove();
    Reflect.deleteProperty(document, 'elementFromPoint');
    media.muted = false;
  });

  it('mutes from everywhere while nobody writes, nothing lies over it, and no message or other call could be meant', () => {
    const view = screen.getByTestId('view');
    // Dispatches on the body rather than in the view and returns how many calls the press caused.
    // `splice(0)` empties both records, so each press is counted by itself.
    const press = (timeStamp: number, key = 'm') => {
      const event = new KeyboardEvent('keydown', { key, bubbles: true });
      Object.defineProperty(event, 'timeStamp', { value: timeStamp });
      document.body.dispatchEvent(event);
      return [...mute.mock.calls.splice(0), ...film.mock.calls.splice(0)].length;
    };
    const [now, later] = [performance.now(), performance.now() + 3000];
    document.elementFromPoint = () => view;
    // The rest of a sentence in which somebody was led here.
    expect([press(now), press(later)]).toEqual([0, 1]);
    // The camera is only stopped so.
    expect(press(later, 'v')).toBe(0);
    // With the camera on, "v" stops it and works from anywhere. With it off, the same press just
    // before did nothing.
    media.cameraOn = true;
    expect(press(later, 'v')).toBe(1);
    media.cameraOn = false;
    // A message field, and a call in its small window.
    for (const beside of ['composer', 'call-mini-stage']) {
      view.insertAdjacentHTML('afterend', `<div class="${beside}"></div>`);
      expect(press(later)).toBe(0);
      view.nextElementSibling?.remove();
    }
    // Now something other than the view is found at the point asked about, as if a window covered
    // the call.
    document.elementFromPoint = () => document.body;
    expect(press(later)).toBe(0);
    Reflect.deleteProperty(document, 'elementFromPoint');
  });

  it('hears what nobody writes from everywhere, and no press that was handled', () => {
    fireEvent.keyDown(document.body, { key: 'Escape' });
    // `cancelable` is needed here, because `preventDefault` has no effect on an event without it
    // and the press would not look handled.
    const handled = new KeyboardEvent('keydown', { key: 'm', bubbles: true, cancelable: true });
    handled.preventDefault();
    screen.getByTestId('view').dispatchEvent(handled);
    expect([leaveImmersive.mock.calls.length, mute.mock.calls.length]).toEqual([1, 0]);
  });
});

// With a `.bar` in the page, 9000 ms change nothing. Once it is removed, 3000 ms are enough to
// hide, and a pointer movement shows the controls again at once.
it('hides controls after idle time, but not under the pointer', () => {
  vi.useFakeTimers();
  const { container } = render(<p className="bar" />);
  const { result } = renderHook(() => useIdleHide(true, '.bar'));
  act(() => void vi.advanceTimersByTime(9000));
  expect(result.current).toBe(false);
  container.innerHTML = '';
  act(() => void vi.advanceTimersByTime(3000));
  expect(result.current).toBe(true);
  act(() => void fireEvent.pointerMove(window));
  expect(result.current).toBe(false);
  vi.useRealTimers();
});

it('a tap on a control that has faded only brings it back', () => {
  vi.useFakeTimers();
  const leave = vi.fn();
  function Room() {
    const isIdle = useIdleHide(true, '.bar');
    // The page of these tests draws nothing, and so can't tell.
    const drawn = (button: HTMLElement | null) => {
      // `drawn` is a new function on each render, so React calls it again and the button's answer
      // follows the latest `isIdle`.
      if (button) button.checkVisibility = () => !isIdle;
    };
    return (
      <Button ref={drawn} onClick={leave}>
        Disconnect
      </Button>
    );
  }
  render(<Room />);
  act(() => void vi.advanceTimersByTime(3000));
  // A tap is a pointer press and then a click. The press already ends the idle state, so the click
  // must be judged by what was visible when the press began.
  const tap = () => {
    fireEvent.pointerDown(screen.getByText('Disconnect'));
    fireEvent.click(screen.getByText('Disconnect'), { detail: 1 });
  };
  tap();
  expect(leave).not.toHaveBeenCalled();
  tap();
  expect(leave).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

it('a tap that brings hidden controls back works none of them, and the next one does', () => {
  vi.useFakeTimers();
  const unmute = vi.fn();
  function Picture() {
    const isIdle = useIdleHide(true, '.bar');
    return <section data-testid="picture">{!isIdle && <Button onClick={unmute}>Unmute</Button>}</section>;
  }
  render(<Picture />);
  act(() => void vi.advanceTimersByTime(3000));
  // The press goes to the picture because the button isn't rendered while idle. By the time of the
  // click it exists, and it must ignore that click.
  const tap = () => {
    fireEvent.pointerDown(screen.getByTestId('picture'));
    fireEvent.click(screen.getByText('Unmute'), { detail: 1 });
  };
  tap();
  expect(unmute).not.toHaveBeenCalled();
  tap();
  expect(unmute).toHaveBeenCalledOnce();

  // Words beside a switch, anywhere on the page.
  act(() => void vi.advanceTimersByTime(3000));
  const change = vi.fn();
  const words = render(<label htmlFor="switch">Sounds</label>).getByText('Sounds');
  render(<Button id="switch" onClick={change} />);
  // Clicking a label leads to a second click on its switch. That one hits a different element than
  // the press did, yet belongs to a deliberate tap and has to work.
  fireEvent.pointerDown(words);
  fireEvent.click(words, { detail: 1 });
  fireEvent.click(document.getElementById('switch') as Element, { detail: 1 });
  expect(change).toHaveBeenCalled();
  vi.useRealTimers();
});

it('shows what a music bot will play next, and skips one song by a double click', () => {
  const track = { title: 'Tin Lanterns', requestedByName: 'Noa', durationSeconds: 222 } as never;
  const music = {
    channelId: 'c',
    active: true,
    botUserId: null,
    current: null,
    queue: [track, track],
    paused: false,
  };
  const control = vi.fn();
  useMusicStore.setState({ byChannel: { c: music }, control });
  render(<NowPlayingBar channelId="c" />);
  expect(screen.getByText('Up next…')).toBeTruthy();
  expect(screen.getByText('Playing · +2 queued')).toBeTruthy();
  // Browsers number the clicks of a double click in `detail`, so 1 and 2 stand for one double
  // click, which may skip just one song.
  for (const detail of [1, 2]) fireEvent.click(screen.getByLabelText('Skip'), { detail });
  expect(control).toHaveBeenCalledOnce();
});

it('leads nobody into the 3D room below by the slow second click on what has ended the music', () => {
  const current = { title: 'Tin Lanterns', requestedByName: 'Noa', durationSeconds: 222 } as never;
  const music = { channelId: 'd', active: true, botUserId: null, current, queue: [], paused: false };
  useMusicStore.setState({
    byChannel: { d: music },
    // Emptying the channels takes the music bar away, as the end of the music would, and whatever
    // lies below can move under the pointer.
    control: () => useMusicStore.setState({ byChannel: {} }),
  });
  const enter = vi.fn();
  render(
    <>
      <Button onClick={enter}>Enter</Button>
      <NowPlayingBar channelId="d" />
    </>,
  );
  // Both clicks have `detail: 1` and the same `clientX`: too slow for the browser to call them a
  // double click, but in the same place. The first on "Enter" is dropped, the second counts.
  const click = (button: HTMLElement) => fireEvent.click(button, { detail: 1, clientX: 600 });
  click(screen.getByLabelText('Stop & clear'));
  click(screen.getByText('Enter'));
  expect(enter).not.toHaveBeenCalled();
  click(screen.getByText('Enter'));
  expect(enter).toHaveBeenCalledOnce();
});

it.each([
  ['Start camera', CameraButton, false],
  ['Flip camera', FlipCameraButton, true],
])('takes back by a double click on "%s" nothing that the camera has yet to do', (name, Button, cameraOn) => {
  const change = vi.fn();
  // Both actions share one mock and leave `cameraOn` as it was, like a camera that hasn't reacted
  // yet. The label therefore stays the same for the second click.
  const talk = create(() => ({ cameraOn, toggleCamera: change, flipCamera: change }));
  // Else a click of the test before would count as the first of two.
  fireEvent.click(document.body, { clientX: 900 });
  render(<Button talk={talk as unknown as TalkStoreApi} />);
  for (const detail of [1, 2]) fireEvent.click(screen.getByLabelText(name), { detail });
  expect(change).toHaveBeenCalledOnce();
});

it('leaves the camera as it is at the slow second tap on "Start camera"', () => {
  const flipCamera = vi.fn();
  const talk = create(() => ({
    cameraOn: false,
    // Here the camera is on at once, so the next tap in the same place meets "Flip camera"
    // instead. That tap is ignored, and the one after it flips.
    toggleCamera: () => talk.setState({ cameraOn: true }),
    flipCamera,
  }));
  const api = talk as unknown as TalkStoreApi;
  const { container } = render([
    <FlipCameraButton key="flip" talk={api} />,
    <CameraButton key="start" talk={api} />,
  ]);
  const tap = (name: string) => fireEvent.click(within(container).getByLabelText(name), { detail: 1 });
  tap('Start camera');
  tap('Flip camera');
  expect(flipCamera).not.toHaveBeenCalled();
  tap('Flip camera');
  expect(flipCamera).toHaveBeenCalledOnce();
});

it('offers a choice of outputs only when there is one', async () => {
  const device = (deviceId: string, label: string) => ({ kind: 'audiooutput', deviceId, label });
  // The output without a label is named by its position, 'Output 2', and the one with an empty
  // `deviceId` is left out. Three devices thus give two options.
  const enumerateDevices = vi.fn(async () => [device('a', 'Headset'), device('b', ''), device('', 'Hidden')]);
  const mediaDevices = Object.assign(new EventTarget(), { enumerateDevices });
  vi.stubGlobal('navigator', { ...navigator, mediaDevices });
  Object.assign(HTMLMediaElement.prototype, { setSinkId: () => undefined });
  render(<AudioOutputPicker onChange={() => undefined} />);
  const picker = await screen.findByLabelText('Audio output');
  expect([...picker.querySelectorAll('option')].map(({ text }) => text)).toEqual(['Headset', 'Output 2']);

  // With a single output left there is nothing to choose, so the picker goes away when
  // `devicechange` makes it read the list again.
  enumerateDevices.mockResolvedValue([device('a', 'Headset')]);
  await act(async () => void mediaDevices.dispatchEvent(new Event('devicechange')));
  expect(screen.queryByLabelText('Audio output')).toBeNull();
});
