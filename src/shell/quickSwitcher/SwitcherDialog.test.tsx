/*
 * Checks that Enter in the switcher leads where the person meant, even if lists change, load late
 * or reorder around the key press. Most tests render SwitcherDialog directly and alter the stores
 * beneath it; one goes through QuickSwitcher to cover letters typed before the dialog is there.
 * Every test starts with the conversations Ben and Cleo, in that order, and no servers.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { Channel, Server } from '@/core/wire/servers';
import type { Conversation } from '@/core/wire/social';
import { QuickSwitcher } from './QuickSwitcher';
import { SwitcherDialog } from './SwitcherDialog';

beforeEach(() => {
  // The id equals the name, so the expected targets below can be read as names.
  const conversations = ['Ben', 'Cleo'].map((displayName) => ({ id: displayName, user: { displayName } }));
  useSocialStore.setState({ conversations: conversations as Conversation[], unread: {}, loaded: true });
  useServersStore.setState({ servers: [], loaded: true });
  Element.prototype.scrollIntoView = () => undefined;
});
afterEach(cleanup);

it('opens the place that was looked at, though news has moved another one up just before a press', async () => {
  const onOpen = vi.fn();
  const settling: (string | null)[] = [];
  // Notes the text of each element that is animated, and reports the animation as finished at
  // once.
  Element.prototype.animate = function (this: Element) {
    settling.push(this.textContent);
    return { finished: Promise.resolve() } as unknown as Animation;
  };
  render(<SwitcherDialog typed={{ current: '' }} onOpen={onOpen} onClose={() => undefined} />);
  act(() => useSocialStore.setState({ unread: { Cleo: 1 } }));
  expect(screen.getAllByRole('option')[0]?.textContent).toContain('Cleo');
  // Waits until both rows have been set moving in their new order, Cleo before Ben.
  await waitFor(() => expect(settling.join()).toMatch(/Cleo.*Ben/));
  const field = screen.getByRole('combobox');
  fireEvent.keyDown(field, { key: 'Enter' });
  // Ben was first when the dialog opened and remains the choice, although Cleo now stands above
  // him.
  expect(onOpen).toHaveBeenLastCalledWith({ type: 'dm', conversationId: 'Ben' });

  fireEvent.change(field, { target: { value: 'cl' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(onOpen).toHaveBeenLastCalledWith({ type: 'dm', conversationId: 'Cleo' });
});

it('opens no other place for an Enter that was meant for one that others have just deleted', () => {
  const onOpen = vi.fn();
  render(<SwitcherDialog typed={{ current: '' }} onOpen={onOpen} onClose={() => undefined} />);
  // Removes Ben, the first entry, and leaves Cleo in his place.
  act(() => useSocialStore.setState(({ conversations }) => ({ conversations: conversations.slice(1) })));
  const field = screen.getByRole('combobox');
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(onOpen).not.toHaveBeenCalled();
  // Moves the clock on by one second: the Enter right after the deletion is ignored, a later one
  // counts for Cleo.
  const clock = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(onOpen).toHaveBeenCalledExactlyOnceWith({ type: 'dm', conversationId: 'Cleo' });
  clock.mockRestore();
});

it('leads to the name that was typed while its code was still on the way', async () => {
  const onOpen = vi.fn();
  render(<QuickSwitcher onOpen={onOpen} />);
  fireEvent.keyDown(document.body, { key: 'k', code: 'KeyK', ctrlKey: true });
  // 'Shift' is longer than one character, so QuickSwitcher leaves it out and hands over 'Cl'.
  for (const key of ['Shift', 'C', 'l']) fireEvent.keyDown(document.body, { key });
  fireEvent.keyDown(await screen.findByRole('combobox'), { key: 'Enter' });
  expect(onOpen).toHaveBeenLastCalledWith({ type: 'dm', conversationId: 'Cleo' });
});

it('leads to the best match, though channels come after the conversations', async () => {
  const onOpen = vi.fn();
  // Replaced as soon as the promise below is created, since its executor runs at once; calling
  // answer later delivers the channels at a chosen moment.
  let answer = (_: Channel[]) => {};
  vi.spyOn(api, 'serverChannels').mockReturnValue(new Promise((resolve) => (answer = resolve)));
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  useServersStore.setState({ servers: [{ id: 'crew', name: 'Crew' } as Server] });
  // Cleo contains a c and later an o, but co-op begins with both, so the channel has to win
  // although it arrives last.
  render(<SwitcherDialog typed={{ current: 'co' }} onOpen={onOpen} onClose={() => undefined} />);
  answer([{ id: 'co-op', name: 'co-op', type: 'Text', serverId: 'crew' } as Channel]);
  await screen.findByText('co-op');
  fireEvent.keyDown(screen.getByRole('combobox'), { key: 'Enter' });
  expect(onOpen).toHaveBeenCalledExactlyOnceWith({ type: 'channel', serverId: 'crew', channelId: 'co-op' });
});

it('leads to the best match, though other conversations come later', () => {
  const onOpen = vi.fn();
  const { conversations } = useSocialStore.getState();
  // Starts with Ben alone and marks the list as not loaded; his name has no c, so nothing fits
  // until Cleo arrives.
  useSocialStore.setState({ conversations: conversations.slice(0, 1), loaded: false });
  render(<SwitcherDialog typed={{ current: 'c' }} onOpen={onOpen} onClose={() => undefined} />);
  act(() => useSocialStore.setState({ conversations, loaded: true }));
  fireEvent.keyDown(screen.getByRole('combobox'), { key: 'Enter' });
  expect(onOpen).toHaveBeenCalledExactlyOnceWith({ type: 'dm', conversationId: 'Cleo' });
});

it('has all that was typed while a video left the full screen for it', async () => {
  const typed = { current: 'c' };
  let leave = () => {};
  // Keeps the promise open until leave is called, which leaves time to type on.
  document.exitFullscreen = () => new Promise((resolve) => (leave = resolve));
  const value = document.createElement('video');
  // An own property hides the one that document inherits; it must be configurable, or it could not
  // be deleted below.
  Object.defineProperty(document, 'fullscreenElement', { value, configurable: true });
  render(<SwitcherDialog typed={typed} onOpen={() => undefined} onClose={() => undefined} />);
  // Changes the same object that the dialog was given. Had its text been copied at the first
  // render, the field would show 'c'.
  typed.current = 'cl';
  Reflect.deleteProperty(document, 'fullscreenElement');
  leave();
  expect((await screen.findByRole<HTMLInputElement>('combobox')).value).toBe('cl');
});
