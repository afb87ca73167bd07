import { act, cleanup, fireEvent, render, renderHook, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createDraft } from '@/chat/composer/draft';
import { useToldElsewhere } from '@/chat/composer/tellElsewhere';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { useRoomStore } from '@/core/rooms/roomStore';
import { RoomTablet } from '@/visit/feature';
import '@/core/ui/passOn';
import { DrawerBackdrop } from './DrawerBackdrop';
import { closeDrawers, useWorkspaceStore } from './workspaceStore';

afterEach(() => {
  cleanup();
  closeDrawers();
  vi.unstubAllGlobals();
});

/** Returns the way to turn the phone, or to resize the window. */
function standInLayout(isPhone: boolean): (isPhone: boolean) => void {
  // One target answers every query, so a single change event reaches all listeners. Each call also
  // overwrites `matches` on it, so after two queries both callers hold the answer to the second;
  // whoever wants a current answer has to call matchMedia again.
  const layout = new EventTarget();
  vi.stubGlobal('matchMedia', (query: string) =>
    Object.assign(layout, { matches: query.includes('pointer') || isPhone }),
  );
  return (isNowPhone) => {
    // Reassigned before the event, so that a listener which asks again gets the new layout.
    isPhone = isNowPhone;
    layout.dispatchEvent(new Event('change'));
  };
}

test.each([
  ['whoever searches in the drawer goes on there when the window is made wider', false, 'Search'],
  ['whoever closes the drawer goes on with their half-written message', true, 'Message'],
])('%s', async (_, isClosed, writesIn) => {
  const turn = standInLayout(true);
  render(
    <>
      <textarea aria-label="Message" />
      <input aria-label="Search" />
      <DrawerBackdrop />
    </>,
  );
  screen.getByLabelText('Message').focus();
  // Awaiting act lets the queued blur of the message field run before the focus moves on to the
  // search.
  await act(async () => useWorkspaceStore.setState({ navOpen: true }));
  screen.getByLabelText('Search').focus();
  await act(async () => {
    // Closing clears navOpen, and the backdrop gives the focus back to the message. Widening
    // leaves navOpen set, so the search keeps it.
    if (isClosed) return closeDrawers();
    turn(false);
  });
  expect(document.activeElement).toBe(screen.getByLabelText(writesIn));
});

test('whoever writes in a dialog goes on there when a phone is turned back to its open drawer', async () => {
  const turn = standInLayout(false);
  // Set while the window is wide, where navOpen alone shows no backdrop. Turning the phone is what
  // opens it, under a dialog that already has the focus.
  useWorkspaceStore.setState({ navOpen: true });
  render(
    <>
      <DrawerBackdrop />
      <div data-layer="">
        <input aria-label="Channel topic" />
      </div>
    </>,
  );
  screen.getByLabelText('Channel topic').focus();
  await act(async () => turn(true));
  expect(document.activeElement).toBe(screen.getByLabelText('Channel topic'));
});

test('a message refused under an open drawer is told, as one may go on to another place from there', async () => {
  vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: true }));
  const draft = createDraft();
  renderHook(() => useToldElsewhere(draft, { channelId: 'general' }));
  useWorkspaceStore.setState({ navOpen: true });
  render(<DrawerBackdrop />);
  draft.write('Soup?');
  // A rejection that came out of `send` would fail the test here; its message has to turn up as a
  // notice instead.
  await draft.send(() => Promise.reject(new Error('Slow down.')));
  expect(usePageNotices.getState().notices).toMatchObject([{ body: 'Slow down.' }]);
});

test.each(['on the tablet', 'before the tablet was'])(
  'a drawer opened %s closes by Escape, and only the next one leads back to the room',
  async (when) => {
    standInLayout(true);
    vi.stubGlobal(
      'ResizeObserver',
      class {
        observe() {}
        disconnect() {}
      },
    );
    const open = () => act(async () => useWorkspaceStore.setState({ navOpen: true }));
    const { enter, openTablet, exit } = useRoomStore.getState();
    render(
      <>
        {/* As a Den's room. */}
        <div className="lounge-overlay den-overlay" />
        <RoomTablet className="" onHome={() => {}} onServers={() => {}} onSettings={() => {}}>
          <DrawerBackdrop />
        </RoomTablet>
      </>,
    );
    act(() => enter({ id: 'room', name: 'My Room', close() {} }));
    // The backdrop listens for Escape only while a drawer is open, so its listener is added before
    // or after the tablet opens. Both orders must give the same result.
    if (when !== 'on the tablet') await open();
    await act(async () => openTablet());
    const back = await screen.findByRole('button', { name: 'Back to room' });
    if (when === 'on the tablet') await open();

    const seen = [];
    // Two presses, with both states noted after each: the first may close the drawer alone, the
    // second the tablet.
    for (const _ of ['drawer', 'tablet']) {
      await act(async () => void fireEvent.keyDown(back, { key: 'Escape' }));
      seen.push([useWorkspaceStore.getState().navOpen, useRoomStore.getState().tabletOpen]);
    }
    expect(seen).toEqual([
      [false, true],
      [false, false],
    ]);
    // The shared clean-up does not touch the room store, so the next case would begin with this
    // room still entered.
    act(() => exit('room'));
  },
);

test('whoever presses “Mute” beside an open drawer is muted, and the drawer stays', async () => {
  standInLayout(true);
  const mute = vi.fn();
  useWorkspaceStore.setState({ membersOpen: true });
  const { container } = render(
    <>
      <button type="button" aria-label="Mute (M)" onClick={mute} />
      <DrawerBackdrop />
    </>,
  );
  const [button, backdrop] = container.children as unknown as [Element, Element];
  button.checkVisibility = () => true;
  // Topmost first, as in a browser: the backdrop covers the button and receives the press, which
  // has to be passed on to what lies beneath.
  document.elementsFromPoint = () => [backdrop, button];
  fireEvent.pointerDown(backdrop);
  fireEvent.click(backdrop);
  // Set on the document itself, where unstubAllGlobals would not remove it.
  Reflect.deleteProperty(document, 'elementsFromPoint');
  await vi.waitFor(() => expect(mute).toHaveBeenCalledOnce());
  // Had the click reached the backdrop's own handler, the drawer would be closed by now.
  expect(useWorkspaceStore.getState().membersOpen).toBe(true);
});
