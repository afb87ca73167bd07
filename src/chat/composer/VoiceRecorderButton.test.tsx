import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { VoiceRecorderButton } from './VoiceRecorderButton';

// Finding the length of a recording takes real bytes, and longer than a test waits.
vi.mock('fix-webm-duration', () => ({ default: async (recorded: Blob) => recorded }));

let supported: string;
let stopTrack: ReturnType<typeof vi.fn>;
let grant: () => void;

class FakeRecorder {
  static isTypeSupported = (type: string) => type === supported;
  state = 'inactive';
  ondataavailable?: (event: { data: Blob }) => void;
  onstop?: () => void;
  start() {
    this.state = 'recording';
  }
  stop() {
    this.state = 'inactive';
    this.ondataavailable?.({ data: new Blob(['sound']) });
    this.onstop?.();
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  supported = 'audio/webm;codecs=opus';
  stopTrack = vi.fn();
  const stream = { getTracks: () => [{ stop: stopTrack }] };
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
  cleanup();
  vi.useRealTimers();
});

const press = (name: string) =>
  act(async () =>
    fireEvent.click(name.startsWith('Record') ? screen.getByLabelText(name) : screen.getByText(name)),
  );

async function record(onRecorded: (file: File) => Promise<void>) {
  const view = render(<VoiceRecorderButton disabled={false} onRecorded={onRecorded} />);
  await press('Record a voice message');
  await act(async () => grant());
  return view;
}

test.each([
  ['audio/webm;codecs=opus', 'voice-message.webm', 'audio/webm'],
  ['audio/mp4', 'voice-message.m4a', 'audio/mp4'],
])('%s is sent as %s', async (mimeType, name, type) => {
  supported = mimeType;
  const onRecorded = vi.fn().mockResolvedValue(undefined);
  await record(onRecorded);
  await press('Send');
  expect(onRecorded.mock.calls).toEqual([[expect.objectContaining({ name, type })]]);
  expect(stopTrack).toHaveBeenCalled();
});

test('a recording ends and is sent by itself after five minutes', async () => {
  const onRecorded = vi.fn().mockResolvedValue(undefined);
  await record(onRecorded);
  await act(() => vi.advanceTimersByTimeAsync(299_900));
  expect(onRecorded).not.toHaveBeenCalled();
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(onRecorded).toHaveBeenCalledOnce();
});

test('a recording that could not be sent waits for another try', async () => {
  const onRecorded = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(undefined);
  await record(onRecorded);
  await press('Send');
  expect(screen.getByRole('status').textContent).toBe('Could not send the voice message');
  await press('Try again');
  expect(onRecorded.mock.calls[1]).toEqual(onRecorded.mock.calls[0]);
  screen.getByLabelText('Record a voice message');
});

test('cancelling and leaving send nothing and let go of the microphone', async () => {
  const onRecorded = vi.fn();
  const { unmount } = await record(onRecorded);
  await press('Cancel');
  expect(stopTrack).toHaveBeenCalled();

  await press('Record a voice message');
  unmount();
  stopTrack.mockClear();
  // The permission comes when nobody is there any more.
  await act(async () => grant());
  expect(stopTrack).toHaveBeenCalled();
  expect(onRecorded).not.toHaveBeenCalled();
});
