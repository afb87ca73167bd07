/*
 * Renders the players and the GIF still, fires media, keyboard and page events at them, and reads
 * the outcome from labels, text, focus and spied calls. The plain functions behind them are
 * checked first, with worked values. The second group replaces `play` on the prototype before each
 * test, and the tests that need it do the same with `pause`. Several tests also change shared
 * state, such as properties of `document` or the settings store, and set it back at their end so
 * that later tests start as expected.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { followFeatures } from '@/core/hub/liveFeatures';
import { sendPageEvent } from '@/core/pageEvents';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { beginOwnRecording } from '@/core/state/ownRecordings';
import { formatClock } from './formatClock';
import { GifStillImage } from './GifStillImage';
import { isGifUrl } from './isGifUrl';
import { VideoPlayer } from './VideoPlayer';
import { VoiceMessagePlayer } from './VoiceMessagePlayer';
import { videoSources } from './videoSources';
import { waveformBars } from './waveformBars';

/**
 * Has no extension, so each test can add its own. The 32 lower-case hex digits are needed:
 * `videoSources` recognises an upload by them.
 */
const UPLOAD = 'https://a.example/api/uploads/0123456789abcdef0123456789abcdef';

// Unmounting also ends the page event subscriptions of `usePauseBehind`; a player left over would
// add its pauses to the counts of later tests.
afterEach(cleanup);

describe('media rules', () => {
  // An extension counts in either case, so `.MOV` gets a web copy to try first. The path and the
  // hex digits must be lower case, so the third address is not taken for an upload and stays
  // alone.
  it.each([
    [`${UPLOAD}.MOV`, [`${UPLOAD}.web.mp4`, `${UPLOAD}.MOV`]],
    [`${UPLOAD}.mp4`, [`${UPLOAD}.mp4`]],
    [`${UPLOAD.toUpperCase()}.mov`, [`${UPLOAD.toUpperCase()}.mov`]],
  ])('knows where to find %s', (src, sources) => {
    // Each source ends in `#t=0.001`, which is cut off here to compare the bare addresses.
    expect(videoSources(src).map((source) => source.src.split('#')[0])).toEqual(sources);
  });

  // The type can decide where the address says nothing. A host that merely ends in the same
  // letters does not count, nor does "gif" as a file's name, and an address that cannot be parsed
  // gives false instead of throwing.
  it.each([
    ['/a.GIF?x=1', undefined, true],
    ['/a', 'image/gif', true],
    ['https://media.giphy.com/x', 'image/webp', true],
    ['https://notgiphy.com/x', 'image/webp', false],
    ['/gif.png', 'image/png', false],
    ['http://', undefined, false],
  ])('isGifUrl(%s, %s)', (url, type, expected) => {
    expect(isGifUrl(url, type)).toBe(expected);
  });

  it('formats times', () => {
    // Fractions are cut, not rounded, and minutes run on past 59. Media elements report NaN before
    // their length is known and Infinity for an unbounded one.
    expect([0, 75.9, 3600, Number.NaN, Infinity].map(formatClock)).toEqual([
      '0:00',
      '1:15',
      '60:00',
      '0:00',
      '0:00',
    ]);
  });

  it('draws the same bars for the same address', () => {
    // The first three heights come out as 17, 18 and 14: the remainders by 17 are 11, 12 and 8,
    // each on top of the least height of 6.
    const bars = waveformBars('ab');
    // The hash is 97 * 31 + 98 = 3105.
    expect(bars.slice(0, 3)).toEqual([6 + (3105 % 17), 6 + ((1552 + 7) % 17), 6 + ((776 + 14) % 17)]);
    // A long text wraps the hash around 32 bits many times. The remainder still lies between 0 and
    // 16, which keeps the heights from 6 to 22.
    expect(waveformBars(UPLOAD.repeat(9)).every((height) => height >= 6 && height <= 22)).toBe(true);
  });
});

describe('players', () => {
  const play = vi.fn();
  beforeEach(() => {
    // The reset drops the calls counted so far and the behaviour too, so the refusal has to be set
    // again after it. A refused start must not surface as an unhandled rejection.
    play.mockReset().mockRejectedValue(new Error('not allowed'));
    vi.spyOn(HTMLMediaElement.prototype, 'play').mockImplementation(play);
  });

  it('takes its keys except from the sliders and the browser', () => {
    render(<VideoPlayer src="/a.mp4" />);
    fireEvent.keyDown(screen.getByLabelText('Seek'), { key: ' ' });
    // The same key on the same button starts the film below once Ctrl is no longer held, so only
    // the modifier makes the difference here.
    fireEvent.keyDown(screen.getByLabelText('Play'), { key: 'k', ctrlKey: true });
    expect(play).not.toHaveBeenCalled();
    fireEvent.keyDown(screen.getByLabelText('Play'), { key: 'k' });
    expect(play).toHaveBeenCalledOnce();
  });

  // In the second case the page was in full screen already, so leaving the player leads back to
  // `documentElement` and not to null.
  it.each([
    ['a window', null],
    ['a page in full screen', document.documentElement],
  ])('has the keyboard while it fills the screen, and then gives it back in %s', async (_, before) => {
    const { container } = render(
      <>
        <textarea />
        <VideoPlayer src="/a.mp4" />
      </>,
    );
    const player = container.querySelector('video')?.parentElement as HTMLElement;
    // Plays the browser's part: first the property changes, then the event tells of it. The
    // property must be configurable to be defined again, and the event does not bubble, so it is
    // sent to the player itself.
    const fill = (element: Element | null) => {
      Object.defineProperty(document, 'fullscreenElement', { value: element, configurable: true });
      fireEvent(player, new Event('fullscreenchange'));
    };
    fill(before);
    player.requestFullscreen = async () => fill(player);
    screen.getByRole('textbox').focus();
    // The async `act` waits for the promise of `requestFullscreen` and for what the player does
    // after it.
    await act(async () => void fireEvent.click(screen.getByLabelText('Fullscreen')));
    expect(document.activeElement).toBe(player);
    // Browsers may tell of it only now.
    fill(player);
    fill(before);
    // The event has come twice for one entry. Had the second one made the player remember itself
    // as the former focus, the textbox would not get it back.
    expect(document.activeElement).toBe(screen.getByRole('textbox'));
    // The fake property outlives the test, so it is left at null.
    fill(null);
  });

  it('offers the file when the browser can play none of a video’s versions', () => {
    const { container } = render(<VideoPlayer src={`${UPLOAD}.mov`} />);
    // The order is that of `videoSources`: the copy for the web, then the uploaded file.
    const [webCopy, original] = container.querySelectorAll('source');
    if (!webCopy || !original) throw new Error('a version is missing');
    fireEvent.error(webCopy);
    // One failed version is no failure yet, as the browser still has the other to try.
    expect(screen.queryByText('Download')).toBeNull();
    fireEvent.error(original);
    expect(screen.getByText('This video can’t be played here')).toBeTruthy();
    // The link leads to the uploaded file, without the `#t=0.001` of the player's source.
    expect(screen.getByText('Download').getAttribute('href')).toBe(`${UPLOAD}.mov`);

    // It may have been the line.
    act(() => {
      // Tells the features that the connection is there, skipping those that do not listen for it.
      // The notice must then give way to a new video element.
      for (const feature of followFeatures(() => undefined)) feature.connectionChanged?.(true);
    });
    expect(container.querySelector('video')).toBeTruthy();
  });

  it.each([
    ['a video', VideoPlayer],
    ['a song', VoiceMessagePlayer],
  ])(
    'pauses %s behind a 3D room or a call and in a voice message, and plays it on beside a talk',
    (_, Player) => {
      const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
      render(<Player src="/a" />);
      // Only a talk that arrives as 'left' pauses; with 'call' the player stays in reach and plays
      // on.
      sendPageEvent('velmora:talk-begins', 'call');
      expect(pause).not.toHaveBeenCalled();
      sendPageEvent('velmora:talk-begins', 'left');
      expect(pause).toHaveBeenCalledOnce();
      // Starts a recording and at once calls the function it returns. Nothing is in the small
      // window here, so the second pause comes from the player's own subscription.
      beginOwnRecording()();
      expect(pause).toHaveBeenCalledTimes(2);
    },
  );

  it('ends in the small window of the browser once the conversation was covered or left', () => {
    const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
    const { container, unmount } = render(<VideoPlayer src="/a.mp4" />);
    // Kept in a variable because the container is empty after unmounting, while the element can
    // still receive events.
    const video = container.querySelector('video') as HTMLVideoElement;
    fireEvent.play(video);
    const leaveSmallWindow = () => video.dispatchEvent(new Event('leavepictureinpicture'));
    leaveSmallWindow();
    expect(pause).not.toHaveBeenCalled();
    // Stands for a covered conversation: the player is still mounted but cannot be seen.
    container.style.visibility = 'hidden';
    leaveSmallWindow();
    expect(pause).toHaveBeenCalledOnce();
    unmount();
    leaveSmallWindow();
    expect(pause).toHaveBeenCalledTimes(2);
  });

  it('pauses in a voice message also when it floats on without its conversation', () => {
    const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
    const { container, unmount } = render(<VideoPlayer src="/a.mp4" />);
    const video = container.querySelector('video');
    // Ends the subscriptions of the hook. What remains is the one `usePauseBehind` makes when its
    // module loads, which pauses a floating video that is no longer in the document.
    unmount();
    Object.defineProperty(document, 'pictureInPictureElement', { value: video, configurable: true });
    beginOwnRecording()();
    expect(pause).toHaveBeenCalledOnce();
    // Otherwise this detached video would count as floating in later tests too.
    Object.defineProperty(document, 'pictureInPictureElement', { value: null, configurable: true });
  });

  it('mutes at volume 0', () => {
    const { container } = render(<VideoPlayer src="/a.mp4" />);
    const volume = screen.getByLabelText('Volume');
    fireEvent.change(volume, { target: { value: '0' } });
    // The slider mutes the element itself, and the button's label follows; raising the volume
    // again undoes both.
    expect(container.querySelector('video')?.muted).toBe(true);
    expect(screen.getByLabelText('Unmute')).toBeTruthy();
    fireEvent.change(volume, { target: { value: '0.5' } });
    expect(screen.getByLabelText('Mute')).toBeTruthy();
  });

  it('shows the length of a recording before and after playing it', () => {
    const { container } = render(<VoiceMessagePlayer src="/a.webm" />);
    const audio = container.querySelector('audio');
    if (!audio) throw new Error('no audio element');
    // Sets the position and length that the handlers read from the element. `defineProperties`
    // returns the element, so the result can go straight into `fireEvent`.
    const at = (currentTime: number, duration: number) =>
      Object.defineProperties(audio, {
        currentTime: { value: currentTime, configurable: true },
        duration: { value: duration, configurable: true },
      });
    fireEvent.loadedMetadata(at(0, 75));
    expect(screen.getByText('1:15')).toBeTruthy();
    fireEvent.play(audio);
    fireEvent.timeUpdate(at(12, 75));
    expect(screen.getByText('0:12')).toBeTruthy();
    // A recording without a length in its header learns it by ending.
    fireEvent.ended(at(74, Infinity));
    // An infinite length counts as 0, so the position at the end, 74 seconds, is taken as the
    // length.
    expect(screen.getByText('1:14')).toBeTruthy();
    expect(screen.getByLabelText('Play voice message')).toBeTruthy();
  });

  it('rests a GIF only for people who chose that', () => {
    const { container } = render(
      <button type="button">
        <GifStillImage src="/a.gif" alt="A cat" />
      </button>,
    );
    expect(container.querySelector('canvas')).toBeNull();
    // The first button has to go, or `getByRole` would find two.
    cleanup();

    useSettingsStore.setState({ gifAutoplay: 'hover' });
    render(
      <button type="button">
        <GifStillImage src="/a.gif" alt="A cat" />
      </button>,
    );
    expect(screen.getByText('GIF')).toBeTruthy();
    // The focus lands on the button around the picture, not on the picture itself, and must wake
    // it all the same.
    fireEvent.focusIn(screen.getByRole('button'));
    expect(screen.queryByText('GIF')).toBeNull();
    // The store is shared by the whole module, so the choice is put back.
    useSettingsStore.setState({ gifAutoplay: 'always' });
  });
});
