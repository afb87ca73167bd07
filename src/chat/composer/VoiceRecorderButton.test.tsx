/*
 * Checks how a voice recording begins and whether it is then sent, kept or dropped, with the
 * recorder, the microphone and the timers replaced by fakes. The helper record renders the button,
 * presses it and then calls grant, in that order, since grant is set only once the microphone has
 * been asked for. A test then brings about one ending and looks at onSend, onKeep, the track's
 * stop or the set of own recordings. The last test uses the whole composer and real timers
 * instead.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { onPageEvent, sendPageEvent } from '@/core/pageEvents';
import { ownRecordings } from '@/core/state/ownRecordings';
import { PointMenu } from '@/core/ui/menuParts';
import '@/core/ui/passOn';
import { Composer } from './Composer';
import { draftFor } from './draft';
import { recordVoice } from './recordVoice';
import { VoiceRecorderButton } from './VoiceRecorderButton';

// Finding the length of a recording takes real bytes, and longer than a test waits.
vi.mock('fix-webm-duration', () => ({
  // The mock is hoisted above the variable it reads. A getter puts off the reading until the
  // default export is used, when beforeEach or the test has set it.
  get default() {
    return writeLength;
  },
}));
let writeLength: unknown;

/**
 * The one type that FakeRecorder claims to support, compared as a whole string.
 */
let supported: string;
let stopTrack: ReturnType<typeof vi.fn>;
let track: { stop: unknown; muted?: boolean; onmute?: () => void };
/**
 * Resolves the latest request for the microphone. Until a test calls it, the permission question
 * stays open.
 */
let grant: () => void;
/** What lies over the recorder. */
let cover: Element | null;

class FakeRecorder {
  static isTypeSupported = (type: string) => type === supported;
  state = 'inactive';
  ondataavailable?: (event: { data: Blob }) => void;
  onstop?: () => void;
  start() {
    this.state = 'recording';
  }
  /**
   * The data comes before onstop, as in a browser, so a handler that puts the file together in
   * onstop already has the sound. Here both run within the call.
   */
  stop() {
    this.state = 'inactive';
    this.ondataavailable?.({ data: new Blob(['sound']) });
    this.onstop?.();
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  writeLength = async (recorded: Blob) => recorded;
  supported = 'audio/webm;codecs=opus';
  stopTrack = vi.fn();
  cover = null;
  // Unless a test sets a cover, the topmost element is the timer itself, so the recorder counts as
  // visible.
  document.elementFromPoint = () => cover ?? screen.queryByRole('timer');
  track = { stop: stopTrack };
  const stream = { getTracks: () => [track] };
  vi.stubGlobal('MediaRecorder', FakeRecorder);
  vi.stubGlobal('navigator', {
    mediaDevices: {
      getUserMedia: () =>
        new Promise((resolve) => {
          grant = () => resolve(stream);
        }),
    },
  });
});
afterEach(() => {
  // Unmounting comes first, so that effects clear their timers while the fake ones are still in
  // place.
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * The record button shows only an icon and is found by its label, the others by their text. A
 * detail of 1 marks a click by pointer, where one from the keyboard has 0. The async act lets
 * promises settle before the test goes on.
 */
const press = (name: string) =>
  act(async () =>
    fireEvent.click(name.startsWith('Record') ? screen.getByLabelText(name) : screen.getByText(name), {
      detail: 1,
    }),
  );

async function record(onSend: (file: File) => void, onKeep = vi.fn()) {
  const view = render(
    <VoiceRecorderButton isOffered disabled={false} unsent={null} {...{ onSend, onKeep }} />,
  );
  await press('Record a voice message');
  await act(async () => grant());
  return view;
}

test.each([
  ['audio/webm;codecs=opus', 'voice-message.webm', 'audio/webm'],
  ['audio/mp4', 'voice-message.m4a', 'audio/mp4'],
])('%s is sent as %s', async (mimeType, name, type) => {
  supported = mimeType;
  const onSend = vi.fn();
  await record(onSend);
  await press('Send');
  // The file's type has lost the codecs: "audio/webm;codecs=opus" becomes "audio/webm". Comparing
  // the whole list of calls also proves that it was sent just once.
  expect(onSend.mock.calls).toEqual([[expect.objectContaining({ name, type })]]);
  expect(stopTrack).toHaveBeenCalled();
});

test('on a slow line, "Cancel" ends a recording without what writes its length', async () => {
  // The default export is now a promise that never settles, like a library that is still loading.
  // Cancel has to take the timer away all the same.
  writeLength = new Promise(() => {});
  await record(vi.fn());
  await press('Cancel');
  await act(() => vi.advanceTimersByTimeAsync(500));
  expect(screen.queryByRole('timer')).toBeNull();
});

test('a recording ends and is sent by itself after five minutes', async () => {
  const onSend = vi.fn();
  await record(onSend);
  // Somebody sets the clock.
  vi.setSystemTime(Date.now() - 3_600_000);
  await act(() => vi.advanceTimersByTimeAsync(299_900));
  expect(onSend).not.toHaveBeenCalled();
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(onSend).toHaveBeenCalledOnce();
});

test.each([
  ['a call', 'Stopped as your call began', () => sendPageEvent('velmora:talk-begins', 'call')],
  ['a voice channel', 'Stopped as you joined voice', () => sendPageEvent('velmora:talk-begins', 'voice')],
  [
    'a call in another window',
    'Stopped as your call began',
    () => dispatchEvent(new StorageEvent('storage', { key: 'velmora:talk-begins', newValue: 'call' })),
  ],
  ['leaving its place', 'Stopped as you left', cleanup],
  [
    'an hour of sleep',
    'Stopped as you left',
    () => {
      // The date leaps an hour while the timers run for one second, as after a sleep. The reason
      // must be that of leaving, not that of the five minutes.
      vi.setSystemTime(Date.now() + 3_600_000);
      return vi.advanceTimersByTimeAsync(1000);
    },
  ],
  [
    'a microphone that the system silences',
    'Microphone not available',
    () => {
      // The track is still muted after 1.5 seconds, by which time the recorder must have given up
      // on it.
      track.muted = true;
      track.onmute?.();
      return vi.advanceTimersByTimeAsync(1500);
    },
  ],
  [
    'five minutes under something else',
    'Stopped after 5 minutes',
    () => {
      // With something over the recorder, the limit of five minutes keeps the recording instead of
      // sending it, unlike in the test above.
      cover = document.body;
      return vi.advanceTimersByTimeAsync(301_000);
    },
  ],
  [
    'five minutes that passed in a hidden page, whose timers are late',
    'Stopped after 5 minutes',
    () => {
      // The steady clock is 320 seconds ahead after a single second of timers. The limit must
      // follow that clock and not a count of ticks.
      vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 320_000);
      return vi.advanceTimersByTimeAsync(1000);
    },
  ],
  [
    'five minutes in a hidden page',
    'Stopped after 5 minutes',
    () => {
      vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
      return vi.advanceTimersByTimeAsync(301_000);
    },
  ],
])('a recording ends with %s, and waits', async (_name, reason, happen) => {
  const [onSend, onKeep] = [vi.fn(), vi.fn()];
  const { unmount } = await record(onSend, onKeep);
  expect(ownRecordings.size).toBe(1);
  await act(async () => happen());
  expect(ownRecordings.size).toBe(0);
  // Leaving after the end must not keep the recording a second time: the list of calls below has
  // room for one only.
  unmount();
  expect(stopTrack).toHaveBeenCalled();
  expect(onKeep.mock.calls).toEqual([[expect.objectContaining({ reason })]]);
  expect(onSend).not.toHaveBeenCalled();
});

// The number says how often "velmora:recording-cut" must be heard by the time the view is gone:
// once when the ending comes from outside, and not at all after a click or Enter elsewhere, even
// if two seconds pass before the view goes.
test.each([
  ['others take its channel away', 1, () => undefined],
  [
    'its microphone goes',
    1,
    () => {
      track.muted = true;
      track.onmute?.();
      return vi.advanceTimersByTimeAsync(1500);
    },
  ],
  ['the person goes elsewhere', 0, () => fireEvent.click(document.body)],
  [
    'the person goes elsewhere on a slow line',
    0,
    () => {
      fireEvent.click(document.body);
      vi.advanceTimersByTime(2000);
    },
  ],
  [
    'the person goes elsewhere by the quick switcher on a slow device',
    0,
    () => {
      fireEvent.keyDown(document.body, { key: 'Enter' });
      vi.advanceTimersByTime(2000);
    },
  ],
])('a talk beside a recording learns of its end when %s: %i', async (_name, times, press) => {
  // Whoever hears the event must still find the recording in the set, so it may be taken out only
  // afterwards.
  const onCut = vi.fn(() => expect(ownRecordings.size).toBe(1));
  onTestFinished(onPageEvent('velmora:recording-cut', onCut));
  const { unmount } = await record(vi.fn());
  vi.advanceTimersByTime(1000);
  // This is the function from the table, which hides the helper of the same name.
  await act(async () => press());
  unmount();
  expect(onCut).toHaveBeenCalledTimes(times);
});

test('a recording goes on when others take away the right to send any, and no other can be begun', async () => {
  const onSend = vi.fn();
  const { rerender } = await record(onSend);
  rerender(
    <VoiceRecorderButton isOffered={false} disabled={false} unsent={null} onSend={onSend} onKeep={vi.fn()} />,
  );
  // Losing the right must not stop the microphone while a recording runs.
  expect(stopTrack).not.toHaveBeenCalled();
  await press('Send');
  expect(onSend).toHaveBeenCalledOnce();
  expect(screen.queryByRole('button')).toBeNull();
});

test('a recording that is being sent goes out although its view has gone', async () => {
  const onSend = vi.fn();
  const { unmount } = await record(onSend);
  // A bare click instead of press, because press would wait for the sending to finish, and the
  // view has to go in the middle of it.
  fireEvent.click(screen.getByText('Send'));
  // A call beside it goes on at once, however long the file takes.
  expect(ownRecordings.size).toBe(0);
  unmount();
  // Nothing happens in here but the settling of promises, which lets the sending finish.
  await act(async () => undefined);
  expect(onSend).toHaveBeenCalledOnce();
});

const Panel = () => (
  <div className="scrim">
    <i data-beside="" />
  </div>
);
const Menu = () => (
  <PointMenu label="Channel" x={0} y={0} onClose={() => {}}>
    {null}
  </PointMenu>
);
test.each([
  ['Cancel', 'panel', Panel],
  ['Send', 'panel', Panel],
  ['Send', 'menu', Menu],
])('one press on "%s" beside an open %s ends a recording', async (name, _, Open) => {
  const onSend = vi.fn();
  const { container } = await record(onSend);
  container.className = 'composer';
  render(<Open />);
  const veil = document.querySelector('.scrim, .menu-backdrop') as Element;
  // The press lands on the veil, and this stub says that the button lies beneath it. One press
  // must reach the button through the veil, with no second one needed.
  document.elementsFromPoint = () => [veil, screen.getByText(name)];
  fireEvent.pointerDown(veil);
  fireEvent.click(veil, { detail: 1 });
  await act(() => vi.advanceTimersByTimeAsync(0));
  expect(stopTrack).toHaveBeenCalled();
  expect(onSend).toHaveBeenCalledTimes(name === 'Send' ? 1 : 0);
});

test('cancelling and leaving send nothing and let go of the microphone', async () => {
  const onSend = vi.fn();
  const { unmount } = await record(onSend);
  await press('Cancel');
  expect(stopTrack).toHaveBeenCalled();

  // Both ways of leaving come while the permission is still open. Unmounting is last, since
  // nothing is left to press after it.
  for (const leave of [() => sendPageEvent('velmora:talk-begins', 'call'), unmount]) {
    await press('Record a voice message');
    leave();
    // Forgets the earlier stops, so that the check below counts only the one that the late
    // permission brings about.
    stopTrack.mockClear();
    // The permission comes when nobody is there any more.
    await act(async () => grant());
    expect(stopTrack).toHaveBeenCalled();
  }
  expect(onSend).not.toHaveBeenCalled();
});

test('the chosen microphone records, also while voice has it, and another one only when it is gone', async () => {
  const getUserMedia = vi
    .fn()
    .mockRejectedValueOnce(new Error('gone'))
    .mockResolvedValue({ getTracks: () => [] });
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } });
  // The first request fails and the second succeeds. The first must insist on the chosen device,
  // and the second must name none.
  await recordVoice('audio/webm', 'headset', () => true);
  expect(getUserMedia.mock.calls.map(([{ audio }]) => audio.deviceId)).toEqual([
    { exact: 'headset' },
    undefined,
  ]);
});

test('a second press where a recording ended, or Enter before, begins no other nor posts what stands half written', async () => {
  vi.useRealTimers();
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  // Events here have a clock of their own.
  const now = vi.spyOn(performance, 'now').mockReturnValue(0);
  vi.spyOn(api, 'scheduled').mockResolvedValue([]);
  // The upload never ends, so a recording that waits for it cannot add to the calls of deliver
  // counted below.
  vi.spyOn(api, 'upload').mockReturnValue(new Promise(() => {}));
  const deliver = vi.fn(async () => undefined);
  const draft = draftFor('kitchen');
  draft.write('Half a');
  render(
    <Composer
      draft={draft}
      target={{ deliver, scheduleTarget: { channelId: 'kitchen' } } as never}
      place={{ rights: { canSendVoiceMessages: true } } as never}
      people={new Map()}
      currentUserId="ada"
      onSend={vi.fn()}
    />,
  );
  const record = async () => {
    await press('Record a voice message');
    await act(async () => grant());
  };
  // Else the last press of the test before would count as the first of two.
  fireEvent.click(document.body, { clientX: 900 });
  await record();
  // With the clock at its largest number, the press that follows Cancel counts as the second of
  // two, and no recording begins.
  now.mockReturnValue(Number.MAX_VALUE);
  await press('Cancel');
  await record();
  expect(screen.queryByRole('timer')).toBeNull();

  now.mockReturnValue(0);
  await record();
  const enter = () => act(async () => fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Enter' }));
  // "Half a" was written before the recording began, so Enter must not post it. Text written
  // during the recording is posted, as the next lines show.
  await enter();
  expect(deliver).not.toHaveBeenCalled();
  act(() => draft.write('Written meanwhile'));
  await enter();
  expect(deliver).toHaveBeenCalledOnce();

  act(() => draft.write('Half a'));
  now.mockReturnValue(Number.MAX_VALUE);
  await press('Send');
  // Once the voice message is off, the composer's own "Send" is the button to be found. A second
  // press that lands on it must not post the half-written text, so the count stays at one.
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Send' }), { detail: 1 }));
  expect(deliver).toHaveBeenCalledOnce();
});
