/*
 * Drives the overlay through the chat and voice stores on a fake clock: a test cuts the line, lets
 * time pass and checks what is shown, where the focus is and what still reaches the page below.
 * The times are chosen around the overlay's delay of 2500 ms. The stores outlive a test, so the
 * state they start from is set again before each.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { reloadPage } from '@/core/api/reloadPage';
import { useChatStore } from '@/core/chat/chatStore';
import { beginOwnRecording } from '@/core/state/ownRecordings';
import { guardWork } from '@/core/ui/unsavedWork';
import { useVoiceStore } from '@/voice/voiceStore';
import { ReconnectingOverlay } from './ReconnectingOverlay';

vi.mock('@/core/api/reloadPage');

beforeEach(() => {
  // Has to come before the render, or the overlay would start its delay on the real clock.
  vi.useFakeTimers();
  useChatStore.setState({ ready: true, connected: true });
  useVoiceStore.setState({ channelId: null });
});
afterEach(() => {
  // Unmounts while the fake clock is still in place, as the overlay's timer belongs to it.
  cleanup();
  vi.useRealTimers();
});

const connect = (connected: boolean) => act(() => useChatStore.setState({ connected }));
const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms));

test('only a drop that lasts covers the window, and gives the keyboard back', () => {
  render(
    <div className="app-root">
      <input aria-label="Message" defaultValue="Book cl" />
      <ReconnectingOverlay />
    </div>,
  );
  const message = screen.getByLabelText<HTMLInputElement>('Message');
  message.focus();
  message.setSelectionRange(7, 7);
  // As the quick switcher does, long before.
  const heard = vi.fn();
  window.addEventListener('keydown', heard, true);

  // The drops last 2000 ms and then 2400 ms. If they were added up, 4400 ms would be enough for
  // the dialog; counted apart, the second needs the last 100 ms.
  connect(false);
  pass(2000);
  connect(true);
  pass(1000);
  connect(false);
  pass(2400);
  expect(screen.queryByRole('alertdialog')).toBeNull();
  pass(100);
  expect(document.activeElement).toBe(screen.getByRole('alertdialog'));
  // As the dialog around it does.
  message.select();
  fireEvent.keyDown(screen.getByRole('alertdialog'), { key: 'Escape' });
  // The listener sits on the window, in the capture phase, and was there before the cover, yet
  // Escape must not get to it.
  expect(heard).not.toHaveBeenCalled();
  window.removeEventListener('keydown', heard, true);
  connect(true);
  expect(screen.queryByRole('alertdialog')).toBeNull();
  expect(document.activeElement).toBe(message);
  // `select()` had moved the start to 0, so 7 shows that the old caret was put back.
  expect(message.selectionStart).toBe(7);
});

test('“Restart app”, pressed just as the line is back, presses nothing below', () => {
  // Hides the imported `act` within this test. `connect` and `pass` are defined outside and keep
  // using the imported one.
  const act = vi.fn();
  render(
    <div className="app-root">
      <button type="button" onClick={act}>
        Call Ben
      </button>
      <input aria-label="Message" onKeyDown={act} />
      <ReconnectingOverlay />
    </div>,
  );
  const message = screen.getByLabelText('Message');
  message.focus();
  connect(false);
  pass(2500);
  screen.getByText('Restart app').focus();
  connect(true);
  expect(document.activeElement).toBe(message);
  // No time passes on the fake clock after the reconnect, so these presses count as part of the
  // one meant for the button.
  fireEvent.keyDown(message, { key: 'Enter' });
  fireEvent.pointerDown(screen.getByText('Call Ben'));
  fireEvent.click(screen.getByText('Call Ben'));
  expect(act).not.toHaveBeenCalled();
});

test('a call goes on under a banner, which tells when nobody can hear the person any more', () => {
  const ben = { userId: 'ben', muted: false, deafened: false, speaking: false };
  useVoiceStore.setState({ channelId: 'lounge', peers: { ben: { ...ben, link: 'connected' } } });
  render(<ReconnectingOverlay />);
  connect(false);
  pass(2500);
  expect(screen.getByRole('status').textContent).toBe('Reconnecting to Velmora… your call continues');
  // A music bot hears nobody.
  const bot = { ...ben, userId: 'dj', link: 'connected' } as const;
  act(() => useVoiceStore.setState({ peers: { ben: { ...ben, link: 'reconnecting' }, 'bot:dj': bot } }));
  expect(screen.getByRole('status').textContent).toBe('Reconnecting to Velmora… the others can’t hear you');
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

test('a restart on a lost line asks before a half-written form goes with it', () => {
  render(<ReconnectingOverlay />);
  connect(false);
  pass(2500);
  const restart = () => fireEvent.click(screen.getByText('Restart app'));
  const stopGuarding = guardWork(() => true);
  restart();
  expect(reloadPage).not.toHaveBeenCalled();
  stopGuarding();
  restart();
  expect(reloadPage).toHaveBeenCalledOnce();
});

test('whoever is writing is covered only once they pause', () => {
  render(
    <>
      <input aria-label="Message" />
      <ReconnectingOverlay />
    </>,
  );
  connect(false);
  // Keys at 2000, 4000 and 6000 ms each start the delay anew, so the dialog is due at 8500 ms.
  for (let letters = 0; letters < 3; letters++) {
    pass(2000);
    fireEvent.keyDown(screen.getByLabelText('Message'), { key: 'a' });
  }
  expect(screen.queryByRole('alertdialog')).toBeNull();
  pass(2500);
  expect(screen.getByRole('alertdialog')).toBeTruthy();
});

test('a voice message can be ended on a lost line, which covers the window only then', () => {
  render(<ReconnectingOverlay />);
  const end = beginOwnRecording();
  connect(false);
  // The tries at 2500, 5000, 7500 and 10,000 ms all find the recording and put the cover off.
  pass(10_000);
  expect(screen.queryByRole('alertdialog')).toBeNull();
  // The line above a call covers nothing.
  act(() => useVoiceStore.setState({ channelId: 'lounge' }));
  pass(2500);
  expect(screen.getByRole('status')).toBeTruthy();
  act(() => useVoiceStore.setState({ channelId: null }));
  end();
  pass(2500);
  expect(screen.getByRole('alertdialog')).toBeTruthy();
});
