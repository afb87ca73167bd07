/*
 * Tests the channel organiser while requests are under way or other people change the same server.
 * Spies replace the API functions. Changes by others arrive in two ways: through serverLayout,
 * which the page shows at once, or through a new answer of a spied request, which it learns of
 * with its next load. The layouts are shared by the whole file, so the tests use different server
 * ids, and cases that share one have to bring its layout back to the start.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { DialogAroundContext } from '@/core/ui/leaveDialog';
import type { CurrentUser } from '@/core/wire/people';
import type { Server } from '@/core/wire/servers';
import { ChannelOrganiser } from './ChannelOrganiser';

afterEach(() => {
  // Has to come before the reset: closing the page on a half-typed text can itself add a notice,
  // which would then be left for the next test.
  cleanup();
  usePageNotices.setState({ notices: [] });
});

// A case gives the API function, the label of the field and the way to its form. The field for a
// new category is there from the start, so nothing has to be opened for it.
test.each([
  ['createCategory', 'New category name', async () => {}],
  [
    'createChannel',
    'Channel name',
    async () => fireEvent.click(screen.getAllByText('Add channel')[0] as Element),
  ],
  [
    'renameCategory',
    'Category name',
    async () => {
      fireEvent.click(screen.getByLabelText('More for Talk'));
      fireEvent.click(await screen.findByText('Rename category'));
    },
  ],
] as const)('%s leaves what is typed on while it is on its way', async (request, label, open) => {
  vi.spyOn(api, 'serverChannels').mockResolvedValue([]);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([{ id: 'talk', name: 'Talk' }] as never);
  let answer = () => {};
  // Both passes of the loop get this one promise. In the second it is already resolved, but what
  // waits for it runs only when the test awaits, so the typing after the submit still comes first.
  vi.spyOn(api, request).mockReturnValue(
    new Promise<never>((resolve) => {
      answer = () => resolve({ id: 'music', name: 'Music' } as never);
    }),
  );
  render(<ChannelOrganiser server={{ id: 'home' } as Server} />);
  await screen.findByText('Talk');
  const field = () => screen.queryByLabelText<HTMLInputElement>(label);
  // The first pass leaves the field as it was sent, and the text has to go. The second types on
  // during the request, and the longer text has to stay.
  for (const typed of ['Music', 'Music and more']) {
    // Channel and rename forms close after the first pass and are opened again here; the field for
    // a new category stays.
    if (!field()) await open();
    fireEvent.change(field() as Element, { target: { value: 'Music' } });
    fireEvent.submit(field() as Element);
    fireEvent.change(field() as Element, { target: { value: typed } });
    await act(async () => answer());
    // A closed form yields no field and an emptied one no text; both count as done.
    expect(field()?.value || '').toBe(typed === 'Music' ? '' : typed);
  }
});

test('a moved category leaves the others as somebody else has just ordered them', async () => {
  const list = (...ids: string[]) => ids.map((id, position) => ({ id, name: id, position })) as never;
  vi.spyOn(api, 'serverChannels').mockResolvedValue([]);
  // The page draws the first order. Any later load finds that somebody has put Old before Music.
  const load = vi
    .spyOn(api, 'serverCategories')
    .mockResolvedValueOnce(list('Talk', 'Games', 'Music', 'Old'))
    .mockResolvedValue(list('Talk', 'Games', 'Old', 'Music'));
  const reorder = vi.spyOn(api, 'reorderCategories').mockResolvedValue(undefined);
  render(<ChannelOrganiser server={{ id: 'garden' } as Server} />);
  await screen.findByText('Games');
  // The second of these buttons belongs to Games.
  fireEvent.click(screen.getAllByLabelText('Move category up')[1] as Element);
  // Moving Games within the order on screen would send Games, Talk, Music, Old. Old before Music
  // shows that the move was applied to the freshly loaded order instead.
  await vi.waitFor(() => expect(reorder).toHaveBeenCalledWith('garden', ['Games', 'Talk', 'Old', 'Music']));
  // Lets everything that follows the request run before the loads are counted.
  await act(async () => undefined);
  // The next press waits for no further load.
  expect(load).toHaveBeenCalledTimes(2);
});

test('a category whose name was only looked at keeps the one that somebody gave it meanwhile', async () => {
  vi.spyOn(api, 'serverChannels').mockResolvedValue([]);
  const categories = vi
    .spyOn(api, 'serverCategories')
    .mockResolvedValue([{ id: 'talk', name: 'Talk' }] as never);
  // Drops calls that an earlier test may have made on the same function, since this test ends by
  // expecting none.
  const rename = vi.spyOn(api, 'renameCategory').mockReset();
  // Serves as both sets of the dialog, so a form that registers in either of them shows in the
  // size checked below.
  const unsavedForms = new Set<object>();
  const around = {
    isThere: () => true,
    leave: (go = () => {}) => go(),
    unsavedForms,
    neededForms: unsavedForms,
  };
  render(
    <DialogAroundContext value={around}>
      <ChannelOrganiser server={{ id: 'attic' } as Server} />
    </DialogAroundContext>,
  );
  fireEvent.click(await screen.findByLabelText('More for Talk'));
  fireEvent.click(await screen.findByText('Rename category'));
  categories.mockResolvedValue([{ id: 'talk', name: 'Chatter' }] as never);
  // Brings the new name into the page while the form is open with the old one.
  await act(() => serverLayout.load('attic'));
  // Nothing was typed, so the field still equals the name it began with, although the category is
  // now called Chatter.
  expect(unsavedForms.size).toBe(0);
  fireEvent.submit(screen.getByLabelText('Category name'));
  // The heading is back, so the submit has closed the form, and it shows the other person's name.
  expect(await screen.findByText('Chatter')).toBeTruthy();
  expect(rename).not.toHaveBeenCalled();
});

test('a change that is refused once the page is closed is told elsewhere', async () => {
  vi.spyOn(api, 'serverChannels').mockResolvedValue([{ id: 'hall', name: 'hall', type: 'Voice' }] as never);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  let refuse = () => {};
  // Stays pending until refuse is called, which leaves time to close the page in between.
  vi.spyOn(api, 'updateChannel').mockReturnValue(
    new Promise((_, reject) => {
      refuse = () => reject(new Error('Not now.'));
    }),
  );
  render(<ChannelOrganiser server={{ id: 'hut' } as Server} />);
  fireEvent.click(await screen.findByLabelText('More for hall'));
  fireEvent.click(await screen.findByText('Campfire'));
  cleanup();
  // The page that could have shown the error is gone by now, so the message has to turn up among
  // the page notices.
  await act(async () => refuse());
  expect(usePageNotices.getState().notices).toMatchObject([{ body: 'Not now.' }]);
});

test('a half-typed channel moves out of a category that others delete', async () => {
  vi.spyOn(api, 'serverChannels').mockResolvedValue([]);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([{ id: 'talk', name: 'Talk' }] as never);
  render(<ChannelOrganiser server={{ id: 'cellar' } as Server} />);
  await screen.findByText('Talk');
  // The second of these buttons belongs to Talk; the first is that of the channels without a
  // category.
  fireEvent.click(screen.getAllByText('Add channel')[1] as Element);
  fireEvent.click(screen.getByText('Voice'));
  fireEvent.change(screen.getByLabelText('Channel name'), { target: { value: 'wine' } });
  // The deletion by others. The card with the open form disappears, and the group without a
  // category has to take the form over.
  act(() => serverLayout.edit('cellar', (layout) => ({ ...layout, categories: [] })));
  expect(screen.queryByText('Talk')).toBeNull();
  expect(screen.getByLabelText('Channel name')).toHaveProperty('value', 'wine');
  // The chosen type belongs to the draft as much as the name does, so it has to move along.
  expect(screen.getByText('Voice').ariaPressed).toBe('true');
  fireEvent.click(screen.getByText('Cancel'));
  // Just one group is left, so there is a single button to find. The form it opens is empty
  // because cancelling has reset the draft.
  fireEvent.click(screen.getByText('Add channel'));
  expect(screen.getByLabelText('Channel name')).toHaveProperty('value', '');
});

test('a channel that others make above moves no "Move up" of another category under a finger', async () => {
  const channel = (name: string, categoryId: string) => ({ id: name, name, type: 'Text', categoryId });
  const channels = [channel('soup', 'talk'), channel('jazz', 'music'), channel('folk', 'music')];
  vi.spyOn(api, 'serverChannels').mockResolvedValue(channels as never);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([
    { id: 'talk', name: 'Talk', position: 0 },
    { id: 'music', name: 'Music', position: 1 },
  ] as never);
  const settling: (string | null)[] = [];
  // Replaces the browser's animation and notes the text of every element that is animated, which
  // tells the test what was settled.
  Element.prototype.animate = function (this: Element) {
    settling.push(this.textContent);
    return {} as Animation;
  };
  // From here on the clock stands still, ten seconds ahead. The inner call is worked out before
  // the fixed value is set, so it still reads the running time.
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 10_000);
  render(<ChannelOrganiser server={{ id: 'pub' } as Server} />);
  await screen.findByText('jazz');
  // Forgets the animations of the first drawing, so that only those caused by the new channel are
  // looked at.
  settling.length = 0;
  // One more row in Talk pushes the card of Music, which stands below it, further down.
  const more = [channel('stew', 'talk'), ...channels] as never;
  await act(async () => serverLayout.edit('pub', (layout) => ({ ...layout, channels: more })));
  // Matches the row of jazz as well as any element around it, since the noted text includes that
  // of the children.
  expect(settling).toContainEqual(expect.stringContaining('jazz'));
  // Both replacements are global and would reach into the tests that follow.
  Reflect.deleteProperty(Element.prototype, 'animate');
  now.mockRestore();
});

// The number is that of the notices expected: one when others put an end to the form, none when
// the writer does so by closing the settings.
test.each([
  ['others delete the channel', () => serverLayout.edit('vineyard', (now) => ({ ...now, channels: [] })), 1],
  ['others take the right to change it', () => useServersStore.setState({ servers: [] }), 1],
  ['the writer closes the settings', () => {}, 0],
] as const)('a half-typed topic is shown unless that was meant: %s', async (_, end, count) => {
  useAuthStore.setState({ user: { id: 'ann' } as CurrentUser });
  // Ann owns the server, which gives her the right to change its channels. The second case takes
  // that right away by emptying this list.
  useServersStore.setState({ servers: [{ id: 'vineyard', ownerId: 'ann' } as Server] });
  vi.spyOn(api, 'serverChannels').mockResolvedValue([{ id: 'wine', name: 'wine', type: 'Text' }] as never);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  // The cases share one server id, and the first leaves its layout without channels. Marked as
  // outdated, it is loaded again for the next case.
  serverLayout.outdate();
  render(<ChannelOrganiser server={{ id: 'vineyard' } as Server} />);
  fireEvent.click(await screen.findByLabelText('More for wine'));
  fireEvent.click(await screen.findByText('Edit channel'));
  fireEvent.change(screen.getByLabelText('Channel topic (optional)'), { target: { value: 'Red, mostly' } });
  await act(async () => end());
  // The page is closed in all three cases; in the third this is the only thing that happens to the
  // form.
  await act(async () => cleanup());
  const { notices } = usePageNotices.getState();
  // Comparing the whole list also rules out that the same text is told twice.
  expect(notices.map(({ body }) => body)).toEqual(Array(count).fill('You were writing: “Red, mostly”'));
});

test('whoever writes goes on at the same letter while others move the channel being changed', async () => {
  const channel = { id: 'ale', name: 'ale', type: 'Text', topic: 'Brown', categoryId: null };
  vi.spyOn(api, 'serverChannels').mockResolvedValue([channel] as never);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([{ id: 'bar', name: 'Bar' }] as never);
  render(<ChannelOrganiser server={{ id: 'inn' } as Server} />);
  fireEvent.click(await screen.findByLabelText('More for ale'));
  fireEvent.click(await screen.findByText('Edit channel'));
  // Another categoryId takes the row out of one card and puts it into another; null means the
  // group without a category.
  const move = (categoryId: string | null) =>
    act(() =>
      serverLayout.edit('inn', (layout) => ({ ...layout, channels: [{ ...channel, categoryId }] as never })),
    );
  const field = (label: string) => screen.getByLabelText<HTMLInputElement>(label);
  expect(document.activeElement).toBe(field('Channel name'));

  // First from no category into Bar with the topic focused, then back again with the name focused.
  for (const [label, categoryId] of [
    ['Channel topic (optional)', 'bar'],
    ['Channel name', null],
  ] as const) {
    const before = field(label);
    before.focus();
    // Puts the cursor behind the first letter, which is neither the start nor the end of the text,
    // so a field that is merely focused anew does not pass by chance.
    before.setSelectionRange(1, 1);
    move(categoryId);
    expect(document.activeElement).toBe(field(label));
    // The input was built anew under the other card. Focus and cursor were therefore carried over
    // and did not simply stay.
    expect(field(label)).not.toBe(before);
    expect(field(label).selectionStart).toBe(1);
  }
  // The opposite case: with the focus outside the form, a form that is built anew must not pull it
  // back.
  field('New category name').focus();
  move('bar');
  expect(document.activeElement).toBe(field('New category name'));
});

test.each([
  [
    'deletes the category of a half-typed channel',
    async () => fireEvent.click(screen.getAllByText('Add channel')[1] as Element),
    { categories: [] },
  ],
  [
    'moves a channel that is about to be deleted',
    async () => {
      fireEvent.click(screen.getByLabelText('More for gin'));
      fireEvent.click(await screen.findByText('Delete channel'));
    },
    { channels: [{ id: 'gin', name: 'gin', type: 'Text', categoryId: 'shelf' }] as never },
  ],
])('whoever writes elsewhere goes on there while somebody %s', async (_, open, change) => {
  vi.spyOn(api, 'serverChannels').mockResolvedValue([{ id: 'gin', name: 'gin', type: 'Text' }] as never);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([{ id: 'shelf', name: 'Shelf' }] as never);
  render(<ChannelOrganiser server={{ id: 'pantry' } as Server} />);
  // Both cases use the same server id, and the first one deletes the category from its layout.
  // Loading brings the category back before the second begins.
  await act(() => serverLayout.load('pantry'));
  await open();
  const opened = document.activeElement;
  // What opened took the focus: the name field in the first case, the "Cancel" of the question in
  // the second.
  expect(['Channel name', 'Cancel']).toContain(opened?.ariaLabel);
  const field = screen.getByLabelText('New category name');
  field.focus();
  act(() => serverLayout.edit('pantry', (layout) => ({ ...layout, ...change })));
  // Makes sure that the opened element really was removed, for otherwise the check of the focus
  // would prove nothing.
  expect(opened?.isConnected).toBe(false);
  expect(document.activeElement).toBe(field);
});

test('a topic is saved although the name beside it was emptied', async () => {
  const channel = { id: 'tea', name: 'tea', type: 'Text', topic: 'Green' };
  vi.spyOn(api, 'serverChannels').mockResolvedValue([channel] as never);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  const update = vi
    .spyOn(api, 'updateChannel')
    .mockReset()
    .mockResolvedValue(channel as never);
  render(<ChannelOrganiser server={{ id: 'kitchen' } as Server} />);
  fireEvent.click(await screen.findByLabelText('More for tea'));
  fireEvent.click(await screen.findByText('Edit channel'));
  // A blank name counts as no change of the name, so it must not hold up the topic.
  fireEvent.change(screen.getByLabelText('Channel name'), { target: { value: ' ' } });
  fireEvent.change(screen.getByLabelText('Channel topic (optional)'), { target: { value: 'Black' } });
  fireEvent.submit(screen.getByLabelText('Edit channel'));
  // The request carries the topic alone, which leaves the channel's name as it is.
  await vi.waitFor(() => expect(update).toHaveBeenCalledWith('kitchen', 'tea', { topic: 'Black' }));
});

test('a topic that somebody else has written meanwhile is not replaced unseen', async () => {
  const channel = { id: 'wine', name: 'wine', type: 'Text', topic: 'Red' };
  const load = vi.spyOn(api, 'serverChannels').mockResolvedValue([channel] as never);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  const update = vi
    .spyOn(api, 'updateChannel')
    .mockReset()
    .mockResolvedValue(channel as never);
  render(<ChannelOrganiser server={{ id: 'bar' } as Server} />);
  fireEvent.click(await screen.findByLabelText('More for wine'));
  fireEvent.click(await screen.findByText('Edit channel'));
  fireEvent.change(screen.getByLabelText('Channel topic (optional)'), { target: { value: 'Red, mostly' } });
  // Somebody changes name and topic on the server; the page still shows the old ones and can learn
  // of it only by loading.
  load.mockResolvedValue([{ ...channel, name: 'wines', topic: 'White' }] as never);
  fireEvent.submit(screen.getByLabelText('Edit channel'));
  await screen.findByText(/changed elsewhere/);
  expect(update).not.toHaveBeenCalled();
  // The first press was refused but has made the other topic known, so the second goes through. It
  // sends the topic alone, and the new name "wines" given by others stays.
  fireEvent.submit(screen.getByLabelText('Edit channel'));
  await vi.waitFor(() => expect(update).toHaveBeenCalledWith('bar', 'wine', { topic: 'Red, mostly' }));
});

test('a category that somebody else renames meanwhile gets the other name only by a second press', async () => {
  vi.spyOn(api, 'serverChannels').mockResolvedValue([]);
  const load = vi.spyOn(api, 'serverCategories').mockResolvedValue([{ id: 'talk', name: 'Talk' }] as never);
  const rename = vi.spyOn(api, 'renameCategory').mockReset().mockResolvedValue(undefined);
  render(<ChannelOrganiser server={{ id: 'quay' } as Server} />);
  fireEvent.click(await screen.findByLabelText('More for Talk'));
  fireEvent.click(await screen.findByText('Rename category'));
  fireEvent.change(screen.getByLabelText('Category name'), { target: { value: 'Chat' } });
  // The open form still starts from Talk, while the next load will answer Lounge.
  load.mockResolvedValue([{ id: 'talk', name: 'Lounge' }] as never);
  fireEvent.submit(screen.getByLabelText('Category name'));
  await screen.findByText(/changed elsewhere/);
  expect(rename).not.toHaveBeenCalled();
  // Lounge is known since the refusal and has not changed again, so the same text is now sent.
  fireEvent.submit(screen.getByLabelText('Category name'));
  await vi.waitFor(() => expect(rename).toHaveBeenCalledWith('quay', 'talk', 'Chat'));
});
