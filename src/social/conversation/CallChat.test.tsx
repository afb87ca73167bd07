/*
 * Checks where the keyboard and the open conversation end up around a call's chat: while it loads,
 * when it closes, and when the call ends or is docked. The call is never real: its state is set
 * directly in the call store. The conversation inside is replaced by two plain controls, so that
 * only the chat around it is tested.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { draftFor } from '@/chat/composer/draft';
import { useSocialStore } from '@/core/social/socialStore';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { CallChat as LazyCallChat } from '../feature';
import { CallChat } from './CallChat';

// The class names mark the field as part of a picker and the button as part of the pins; the tests
// find both by their labels.
vi.mock('./DmPlace', () => ({
  DmPlace: () => (
    <>
      <div className="media-picker">
        <input aria-label="Search emoji" />
      </div>
      <div className="pins-overlay">
        <button type="button" aria-label="Unpin" />
      </div>
    </>
  ),
}));

// Without this, the stubbed `matchMedia` and the halted clock would carry over into the next case.
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const nothing = () => undefined;
const person = { id: 'ada' } as PersonSummary & CurrentUser;
const chat = (
  <CallChat
    conversationId="c"
    other={person}
    currentUser={person}
    onClose={nothing}
    onOpenSettings={nothing}
  />
);

it('whoever is muted and writes before it has loaded is not unmuted by an “m”', () => {
  // Listens on the window, where a key pressed on the page arrives last unless something stops it
  // on the way.
  const shortcut = vi.fn();
  window.addEventListener('keydown', shortcut);
  const page = (isOpen: boolean) => (
    <>
      <button type="button">Toggle chat</button>
      {isOpen && <LazyCallChat {...chat.props} />}
    </>
  );
  // The page starts without the chat, so that the focus is on the toggle when it opens.
  const { rerender } = render(page(false));
  const toggle = screen.getByText('Toggle chat');
  toggle.focus();
  rerender(page(true));
  // Nothing is awaited since the chat was opened, so the key arrives while it is still loading.
  fireEvent.keyDown(toggle, { key: 'm' });
  window.removeEventListener('keydown', shortcut);
  expect(shortcut).not.toHaveBeenCalled();
});

// The last column is what was pressed just before the chat goes: the mouse, a key in the focused
// control, or nothing recently.
it.each([
  ['whoever docks it with a picker open goes on in their message', 'Search emoji', 'mouse'],
  ['whoever docks it with its pins open goes on in their message', 'Unpin', 'mouse'],
  ['the rest of a search goes into no message as the call ends by itself', 'Search emoji', 's'],
  ['Enter for a pin’s button sends no half-written message as the call ends by itself', 'Unpin', null],
])('%s', async (_, focused, pressed) => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  useCallStore.setState({ dockSlot: document.body });
  const page = (isOpen: boolean) => (
    <main className="main">
      <div className="composer">
        <textarea aria-label="Message" />
      </div>
      {isOpen && chat}
    </main>
  );
  const { rerender } = render(page(true));
  const control = screen.getByLabelText(focused);
  // The focused control disappears together with the chat, which leaves the focus without a place.
  control.focus();
  if (pressed === 's') fireEvent.keyDown(control, { key: 's' });
  else if (pressed) fireEvent.click(document.body);
  // The last press was long ago.
  else vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  rerender(page(false));
  // It is led there by the next frame.
  await Promise.resolve();
  await new Promise(requestAnimationFrame);
  const message = screen.getByLabelText('Message');
  // This is false in two ways: the focus is not in the message field, or it is there but the Enter
  // was cancelled. Either keeps a half-written message from being sent.
  const isSent = document.activeElement === message && fireEvent.keyDown(message, { key: 'Enter' });
  expect(isSent).toBe(pressed === 'mouse');
});

// Each row gives the change to the call, the conversation expected to be open afterwards and, in
// the last one, a message sent before.
it.each([
  ['whoever leaves the call is back in the conversation that was open before', {}, 'cleo'],
  ['whoever leaves it for the next call is back there as well', { status: 'incoming' }, 'cleo'],
  ['whoever docks the call stays in its conversation', { status: 'active' }, 'c'],
  ['whoever may be about to write in its chat as others end it stays there', { endNotice: 'Ended' }, 'c'],
  ['whoever has written in its chat goes on there', {}, 'c', 'See you'],
] as const)('%s', async (_, change, place, sent?: string) => {
  // Only notes the chosen conversation, so that the test needs no server to open one.
  const selectConvo = async (activeConvoId: string | null) => useSocialStore.setState({ activeConvoId });
  useSocialStore.setState({ activeConvoId: 'cleo', selectConvo });
  useCallStore.setState({ status: 'active', docked: false, endNotice: null });
  const draft = draftFor('c');
  render(chat);
  // Showing the chat of an undocked call opens its conversation in place of cleo, the one to come
  // back to.
  expect(useSocialStore.getState().activeConvoId).toBe('c');
  if (sent) {
    draft.write(sent);
    await draft.send(async () => undefined);
  }
  // The row's change comes last and wins: an empty one leaves the call idle, while “active” makes
  // it a call that is merely docked.
  useCallStore.setState({ status: 'idle', docked: true, ...change });
  // Going back may happen just after the change rather than during it, so the check waits a
  // moment.
  await Promise.resolve();
  expect(useSocialStore.getState().activeConvoId).toBe(place);
});
