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
const MUTE = { key: 'M', code: 'KeyM', ctrlKey: true, shiftKey: true };

beforeEach(() => {
  vi.clearAllMocks();
  useVoiceStore.setState({ ...voice, channelId: null });
  useCallStore.setState({ ...call, status: 'idle' });
});

it('works the voice channel, else the call, else leaves the key to the page', () => {
  render(<VoiceKeybinds />);
  expect(fireEvent.keyDown(document.body, MUTE)).toBe(true);

  useCallStore.setState({ status: 'active' });
  expect(fireEvent.keyDown(document.body, MUTE)).toBe(false);
  useVoiceStore.setState({ channelId: 'living-room' });
  fireEvent.keyDown(document.body, MUTE);
  expect([call.toggleMute.mock.calls.length, voice.toggleMute.mock.calls.length]).toEqual([1, 1]);
  fireEvent.keyDown(document.body, { ...MUTE, key: 'H', code: 'KeyH' });
  expect(voice.leave).toHaveBeenCalledOnce();
});

it('mutes once when the view has the same single key, though the view listened first', () => {
  const { keybinds, update } = useSettingsStore.getState();
  update({ keybinds: { ...keybinds, toggleMute: 'KeyM' } });
  useVoiceStore.setState({ channelId: 'living-room' });
  renderHook(() => useCallShortcuts({ current: document.body }, true, { m: () => useVoiceStore.getState().toggleMute() }));
  render(<VoiceKeybinds />);
  fireEvent.keyDown(document.body, { key: 'm', code: 'KeyM' });
  expect(voice.toggleMute).toHaveBeenCalledOnce();
  update({ keybinds });
});

it('stays out of text fields, held keys and the recording of a new shortcut', () => {
  useVoiceStore.setState({ channelId: 'living-room' });
  const { container } = render(
    <>
      <VoiceKeybinds />
      <textarea />
    </>,
  );
  fireEvent.keyDown(container.querySelector('textarea') as Element, MUTE);
  fireEvent.keyDown(document.body, { ...MUTE, repeat: true });
  setKeybindRecording(true);
  fireEvent.keyDown(document.body, MUTE);
  setKeybindRecording(false);
  expect(voice.toggleMute).not.toHaveBeenCalled();
});
