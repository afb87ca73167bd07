/*
 * Checks which talk a voice shortcut reaches when there is a channel, a call, both or neither, and
 * when it is left to the page. The stores' actions are replaced by mocks, so their call counts
 * tell who got the press. Keys are fired at the document or a text field, and a result of false
 * from `fireEvent` means that the shortcut took the key. Settings and some store fields outlast a
 * test, so the tests that change them mostly put them back.
 */
import { fireEvent, render, renderHook } from '@testing-library/react';
import { beforeEach, expect, it, vi } from 'vitest';
import { setKeybindRecording } from '@/core/settings/keybinds';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useCallStore } from '../callStore';
import { useCallShortcuts } from '../controls/useCallShortcuts';
import { useVoiceStore } from '../voiceStore';
import { VoiceKeybinds } from './VoiceKeybinds';

const voice = { toggleMute: vi.fn(), leave: vi.fn() };
const call = { toggleMute: vi.fn(), endCall: vi.fn() };
/**
 * Other shortcuts spread this and replace `key` and `code`, which keeps Ctrl and Shift held.
 */
const MUTE = { key: 'M', code: 'KeyM', ctrlKey: true, shiftKey: true };

beforeEach(() => {
  // This sets the counts back to zero. Only the fields named below are reset in the stores;
  // others, such as `muted` and `cameraOn`, carry over.
  vi.clearAllMocks();
  useVoiceStore.setState({ ...voice, channelId: null });
  useCallStore.setState({ ...call, status: 'idle', docked: true });
});

it('works the voice channel, else the call, else leaves the key to the page', () => {
  render(<VoiceKeybinds />);
  // With no talk, the key is not cancelled and stays the page's own.
  expect(fireEvent.keyDown(document.body, MUTE)).toBe(true);

  useCallStore.setState({ status: 'active' });
  expect(fireEvent.keyDown(document.body, MUTE)).toBe(false);
  useVoiceStore.setState({ channelId: 'living-room' });
  fireEvent.keyDown(document.body, MUTE);
  // The call's one press is the earlier one. With both talks there, the channel got the second.
  expect([call.toggleMute.mock.calls.length, voice.toggleMute.mock.calls.length]).toEqual([1, 1]);
  // Pressed twice, it leaves the call alone.
  for (const channelId of ['living-room', null]) {
    // The mocked `leave` changes nothing in the store, so the channel is taken away by hand before
    // the second press.
    useVoiceStore.setState({ channelId });
    fireEvent.keyDown(document.body, { ...MUTE, key: 'H', code: 'KeyH' });
  }
  // The second press follows at once and finds only the call, yet must not end it.
  expect([voice.leave.mock.calls.length, call.endCall.mock.calls.length]).toEqual([1, 0]);
  useVoiceStore.setState({ channelId: 'living-room' });

  // Muted there, a person mutes the call, and is not heard in the channel afterwards.
  useVoiceStore.setState({ muted: true });
  for (const muted of [false, true]) {
    // With the channel muted, both presses go to the call, first to mute it and then to unmute it:
    // its count goes from 1 to 3 and the channel's stays at 1.
    useCallStore.setState({ muted });
    fireEvent.keyDown(document.body, MUTE);
  }
  expect([call.toggleMute.mock.calls.length, voice.toggleMute.mock.calls.length]).toEqual([3, 1]);
  useVoiceStore.setState({ muted: false });

  // Over the whole window, the call is all that one sees.
  useCallStore.setState({ docked: false });
  fireEvent.keyDown(document.body, MUTE);
  // A call that is not docked comes before the channel, even though neither is muted.
  expect([call.toggleMute.mock.calls.length, voice.toggleMute.mock.calls.length]).toEqual([4, 1]);
});

it('ends both talks for whoever goes on pressing', () => {
  useCallStore.setState({ status: 'active' });
  render(<VoiceKeybinds />);
  // The test moves the clock itself, 300 ms with each press, starting well after any press of an
  // earlier test.
  let time = performance.now() + 5000;
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  for (const channelId of ['living-room', null, null]) {
    useVoiceStore.setState({ channelId });
    fireEvent.keyDown(document.body, { ...MUTE, key: 'H', code: 'KeyH' });
    time += 300;
  }
  // The first press leaves the channel. Of the two after it, exactly one ends the call.
  expect([voice.leave.mock.calls.length, call.endCall.mock.calls.length]).toEqual([1, 1]);
  now.mockRestore();
});

it('hides the picture that only the call shows, and shows it again there, not in the channel', () => {
  const toggles = { voice: vi.fn(), call: vi.fn() };
  useVoiceStore.setState({ channelId: 'living-room', toggleCamera: toggles.voice });
  useCallStore.setState({ status: 'active', toggleCamera: toggles.call });
  render(<VoiceKeybinds />);
  const press = () => fireEvent.keyDown(document.body, { ...MUTE, key: 'V', code: 'KeyV' });
  // Neither talk shows a picture yet, so the channel gets the key.
  press();
  expect(toggles.voice).toHaveBeenCalledOnce();
  // The first press hides the call's picture. The second finds none anywhere and must still go to
  // the call, where it was hidden last.
  for (const cameraOn of [true, false]) {
    useCallStore.setState({ cameraOn });
    press();
  }
  expect([toggles.voice.mock.calls.length, toggles.call.mock.calls.length]).toEqual([1, 2]);
  // What both show ends in the channel first.
  useVoiceStore.setState({ cameraOn: true });
  press();
  expect(toggles.voice).toHaveBeenCalledTimes(2);
  useVoiceStore.setState({ cameraOn: false });
  // The next call begins anew.
  for (const status of ['idle', 'active'] as const) useCallStore.setState({ status });
  // Once the call has ended and another has begun, the earlier hiding no longer counts and the key
  // is the channel's again.
  press();
  expect(toggles.voice).toHaveBeenCalledTimes(3);
});

it('whoever pastes the words that they have marked is not seen, and can hide all the same', () => {
  const toggles = { voice: vi.fn(), call: vi.fn() };
  useVoiceStore.setState({ channelId: 'living-room', toggleCamera: toggles.voice });
  useCallStore.setState({ toggleCamera: toggles.call });
  const { container, rerender } = render(
    <>
      <VoiceKeybinds />
      Soup at eight
    </>,
  );
  const press = (keys: object = MUTE) => {
    // The words are marked anew before each press, since Ctrl+Shift+V would also paste them.
    getSelection()?.selectAllChildren(container);
    fireEvent.keyDown(document.body, { ...keys, key: 'V', code: 'KeyV' });
  };
  // With the camera off, the press might be meant for pasting and must not turn it on. With it on,
  // the press only hides, so it works.
  for (const cameraOn of [false, true]) {
    useVoiceStore.setState({ cameraOn });
    press();
    expect(toggles.voice).toHaveBeenCalledTimes(cameraOn ? 1 : 0);
  }
  // Seen in the channel behind a call, one is not seen in the call.
  useCallStore.setState({ status: 'active', docked: false });
  // The undocked call is what the key works now. Its own camera is off, so the channel's being on
  // does not let the press through.
  press();
  expect(toggles.call).not.toHaveBeenCalled();
  // Other keys paste nothing.
  const { keybinds, update } = useSettingsStore.getState();
  update({ keybinds: { ...keybinds, toggleCamera: 'Alt+KeyV' } });
  // The same words are still marked, but Alt+V is no key for pasting, so the camera may be turned
  // on.
  press({ altKey: true });
  expect(toggles.call).toHaveBeenCalledOnce();
  update({ keybinds });
  // A double click beside words marks none.
  rerender(
    <>
      <VoiceKeybinds />{' '}
    </>,
  );
  // Only a space is marked this time, which does not hold the shortcut back.
  press();
  expect(toggles.call).toHaveBeenCalledTimes(2);
  // The selection and the camera's state would otherwise reach into the next tests.
  getSelection()?.removeAllRanges();
  useVoiceStore.setState({ cameraOn: false });
});

it('mutes once when the view has the same single key, though the view listened first', () => {
  const { keybinds, update } = useSettingsStore.getState();
  update({ keybinds: { ...keybinds, toggleMute: 'KeyM' } });
  useVoiceStore.setState({ channelId: 'living-room' });
  // The view's hook is mounted before the global shortcuts, so its listener is there first. Both
  // know the key "m", and muting twice would undo itself.
  renderHook(() =>
    useCallShortcuts({ current: document.body }, true, useVoiceStore.getState, {
      m: () => useVoiceStore.getState().toggleMute(),
    }),
  );
  render(<VoiceKeybinds />);
  fireEvent.keyDown(document.body, { key: 'm', code: 'KeyM' });
  expect(voice.toggleMute).toHaveBeenCalledOnce();
  update({ keybinds });
});

// The columns are the title, the shortcut set for muting, the key pressed in the field and how
// often that must mute. A shortcut gives way where the key would write, move by words, paste or
// mark. In the row with `KeyQ` the layout puts "a" on that key, so the press is Ctrl+A, which
// marks everything. AltGr arrives as Ctrl and Alt together, told apart by the "µ" that it writes.
it.each<[string, string, KeyboardEventInit, number]>([
  ['works with Ctrl', 'Ctrl+Shift+KeyM', MUTE, 1],
  ['works by a key that writes nothing', 'F9', { key: 'F9', code: 'F9' }, 1],
  ['leaves such a key to a half-composed word', 'F9', { key: 'F9', code: 'F9', isComposing: true }, 0],
  ['works there by one that converts none', 'F4', { key: 'F4', code: 'F4', isComposing: true }, 1],
  ['works with Alt', 'Alt+KeyM', { key: 'm', code: 'KeyM', altKey: true }, 1],
  ['leaves moving by words', 'Alt+ArrowLeft', { key: 'ArrowLeft', code: 'ArrowLeft', altKey: true }, 0],
  ['leaves letters', 'KeyM', { key: 'm', code: 'KeyM' }, 0],
  ['leaves pasting', 'Ctrl+Shift+KeyV', { ...MUTE, key: 'V', code: 'KeyV' }, 0],
  ['leaves marking on another layout', 'Ctrl+KeyQ', { key: 'a', code: 'KeyQ', ctrlKey: true }, 0],
  ['leaves letters of AltGr', 'Ctrl+Alt+KeyM', { key: 'µ', code: 'KeyM', ctrlKey: true, altKey: true }, 0],
])('in a text field, %s', (_, toggleMute, press, times) => {
  const { keybinds, update } = useSettingsStore.getState();
  update({ keybinds: { ...keybinds, toggleMute } });
  useVoiceStore.setState({ channelId: 'living-room' });
  const { container, unmount } = render(
    <>
      <VoiceKeybinds />
      <textarea />
    </>,
  );
  // The press starts in the field and bubbles up from there, so the field is its target.
  fireEvent.keyDown(container.querySelector('textarea') as Element, press);
  expect(voice.toggleMute).toHaveBeenCalledTimes(times);
  update({ keybinds });
  // This takes the row's shortcuts away before the next row mounts its own.
  unmount();
});

it('stays out of held keys and the recording of a new shortcut', () => {
  useVoiceStore.setState({ channelId: 'living-room' });
  render(<VoiceKeybinds />);
  // A held key sends repeats, which would mute and unmute in turn.
  fireEvent.keyDown(document.body, { ...MUTE, repeat: true });
  // The recording flag lives outside the component, so it has to be switched off again below.
  setKeybindRecording(true);
  fireEvent.keyDown(document.body, MUTE);
  setKeybindRecording(false);
  expect(voice.toggleMute).not.toHaveBeenCalled();
});
