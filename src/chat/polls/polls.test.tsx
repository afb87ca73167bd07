/*
 * Checks the poll calculations directly and the create dialog, edit dialog and poll block by
 * rendering them. Clicks and typed values stand for the person, a rerender with another poll for
 * news from elsewhere. Promises that a test resolves by hand keep a request open, so that the poll
 * can change or the component can go before the answer comes. Drafts and notices outlive the
 * components, so a test that leaves some behind can disturb the next.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { missedNews } from '@/core/hub/startLive';
import { usePageNotices } from '@/core/notifications/pageNotices';
import '@/core/ui/secondKey';
import type { MessageRecord, Poll } from '@/core/wire/messages';
import type { CurrentUser } from '@/core/wire/people';
import { CreatePollDialog } from './CreatePollDialog';
import { EditPollDialog } from './EditPollDialog';
import { PollBlock } from './PollBlock';
import { isPollOver, pollResults, pollStatusText } from './pollResults';

// With spy the module keeps its own behaviour, while its functions can still be given a result.
// Two tests below do so with missedNews, to hold back what was pressed until the news is in.
vi.mock('@/core/hub/startLive', { spy: true });

// The queries search the whole document and would also find the dialog of the test before.
afterEach(cleanup);

const NOW = Date.parse('2026-03-14T12:00:00Z');
const MINUTE_MS = 60_000;

/**
 * Gives one option for each number, with that many voters. The voter number runs on across the
 * options, so nobody votes twice: [1, 2] gives o0 the voter u1, o1 the voters u2 and u3, and a
 * total of 3. Whatever stands in more replaces these values.
 */
function poll(votes: number[], more: Partial<Poll> = {}): Poll {
  let voter = 0;
  const options = votes.map((count, index) => ({
    id: `o${index}`,
    text: `Option ${index}`,
    voterIds: Array.from({ length: count }, () => `u${++voter}`),
  }));
  const base = {
    id: 'p',
    question: 'Supper?',
    allowAdd: true,
    closed: false,
    closesAt: null,
    creatorId: 'u1',
  };
  return { ...base, options, totalVotes: voter, ...more };
}

test.each([
  ['no limit', null, 'Open'],
  ['30 s', 0.5, '1m left'],
  ['just under an hour', 60 - 1 / 60, '59m left'],
  ['61 minutes', 61, '1h left'],
  ['49 hours', 49 * 60, '2d left'],
  ['this very moment', 0, 'Final results'],
])('the time left: %s', (_, minutes, text) => {
  // The minutes count from NOW, and null means no closing time. 60 - 1 / 60 is one second short of
  // an hour, which must still read 59m and not be rounded up to 1h.
  const closesAt = minutes === null ? null : new Date(NOW + minutes * MINUTE_MS).toISOString();
  const limited = poll([1], { closesAt });
  expect(pollStatusText(limited, isPollOver(limited, NOW), NOW)).toBe(text);
});

// Each share is rounded by itself: 1 and 2 of 3 votes are 33.3 and 66.7, 3 and 1 of 7 are 42.9 and
// 14.3. The crown needs a closed poll and at least one vote.
test.each([
  ['thirds are rounded', [1, 2], false, ['33', '67']],
  ['no votes, no winner', [0, 0], true, ['0', '0']],
  ['a tie has two winners', [3, 3, 1], true, ['43👑', '43👑', '14']],
  ['nobody has won yet', [3, 1], false, ['75', '25']],
])('results: %s', (_, votes, closed, expected) => {
  const results = pollResults(poll(votes), 'u1', closed);
  expect(results.map(({ percent, winner }) => `${percent}${winner ? '👑' : ''}`)).toEqual(expected);
  // The first voter handed out is u1, so the own vote is at index 0 if the first option has votes,
  // and otherwise nowhere. Searching from the end also proves that no later option is marked.
  expect(results.map(({ mine }) => mine).lastIndexOf(true)).toBe(votes[0] ? 0 : -1);
});

/**
 * A change event sets the whole value at once, so a second call replaces the text and does not add
 * to it.
 */
const type = (name: string, value: string) =>
  fireEvent.change(screen.getByLabelText(name), { target: { value } });
const press = (name: string) => fireEvent.click(screen.getByText(name));

test('a refused poll stays open with the reason, and what was typed', async () => {
  // The first attempt fails and later ones succeed, so the second press shows that the dialog can
  // still send what it holds.
  const onCreate = vi.fn().mockRejectedValueOnce(new Error('Not here.')).mockResolvedValue(undefined);
  const onClose = vi.fn();
  render(
    <CreatePollDialog
      channelName="general"
      written={{ current: null }}
      onCreate={onCreate}
      onClose={onClose}
    />,
  );
  type('Question', '  ');
  type('Option 1', 'a');
  type('Option 2', ' ');
  press('Add option');
  type('Option 3', ' b ');
  // Two options have words by now, but a question of nothing but spaces still keeps the button
  // disabled.
  expect(screen.getByText('Create poll')).toHaveProperty('disabled', true);
  type('Question', ' Supper? ');
  press('1 day');
  press('Create poll');
  expect(await screen.findByText('Not here.')).toBeTruthy();
  expect(onClose).not.toHaveBeenCalled();
  press('Create poll');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  // The blank second option is left out and the other texts are trimmed. One day is 24 * 60 = 1440
  // minutes.
  expect(onCreate).toHaveBeenLastCalledWith('Supper?', ['a', 'b'], false, 1440);
});

test('a new poll outlives a dialog that goes with its view, until somebody closes it', () => {
  // This holder belongs to the test and not to the dialog. What the first dialog puts there is
  // where the second one starts.
  const written = { current: null };
  const open = () =>
    render(<CreatePollDialog channelName="general" written={written} onCreate={vi.fn()} onClose={vi.fn()} />);
  const { unmount } = open();
  type('Question', 'Supper?');
  type('Option 2', 'Soup');
  press('1 day');
  unmount();
  open();
  expect(screen.getByRole('button', { name: '1 day', pressed: true })).toBeTruthy();
  expect(screen.getByLabelText('Question')).toHaveProperty('value', 'Supper?');
  // Option 1 had been left empty, so the text from the second field has moved up into the first.
  expect(screen.getByLabelText('Option 1')).toHaveProperty('value', 'Soup');
  // Closing on purpose empties the draft, whereas the unmount above kept it.
  press('Cancel');
  cleanup();
  open();
  expect(screen.getByLabelText('Question')).toHaveProperty('value', '');
});

test.each([
  ['arrived', undefined],
  ['got lost', 'Supper? '],
])('whoever reloads the page on a poll that %s is offered: %s', async (what, offered) => {
  // Clearing the module registry makes the next import run the modules afresh, as a reload would.
  // Nothing that was held in their variables is carried over, so the user has to be set again as
  // well.
  async function openPage() {
    vi.resetModules();
    const { useAuthStore } = await import('@/core/auth/authStore');
    useAuthStore.setState({ user: { id: 'ann' } as CurrentUser });
    return import('../composer/draft');
  }
  const written = (await openPage()).draftFor(what).poll;
  // This promise stays open, so the page is left while the poll is still on its way.
  const onCreate = () => new Promise<void>(() => undefined);
  render(<CreatePollDialog channelName="general" written={written} onCreate={onCreate} onClose={vi.fn()} />);
  type('Question', 'Supper? ');
  for (const option of ['Option 1', 'Option 2']) type(option, option);
  await act(async () => press('Create poll'));
  // Browsers send this event when a page is left. Here it has to be sent by hand, before the
  // modules are loaded a second time.
  window.dispatchEvent(new Event('pagehide'));

  // The question was typed with a space at its end and comes back without one. It must be
  // recognised as the same poll all the same.
  const posted = {
    id: 1,
    authorId: 'ann',
    createdAt: new Date().toISOString(),
    poll: { question: 'Supper?' },
  };
  // An empty page means that the poll got lost, and the draft is offered again with its space.
  // With the posted message there is nothing to offer.
  const fetchPage = async () => (offered ? [] : [posted as MessageRecord]);
  const next = (await openPage()).draftFor(what, false, { loaded: () => undefined, fetchPage });
  // Lets the pending promises run, so that the fetched page has been compared before the draft is
  // read.
  await act(async () => undefined);
  expect(next.poll.current?.question).toBe(offered);
});

test('a poll on its way takes nothing more, which would be lost with the dialog', () => {
  const onCreate = () => new Promise<void>(() => undefined);
  render(
    <CreatePollDialog
      channelName="general"
      written={{ current: null }}
      onCreate={onCreate}
      onClose={vi.fn()}
    />,
  );
  for (const name of ['Question', 'Option 1', 'Option 2']) type(name, name);
  press('Create poll');
  // The selector also matches a control inside a disabled fieldset, whose own disabled property
  // would still be false.
  for (const control of [
    screen.getByLabelText('Option 2'),
    screen.getByText('1 day'),
    screen.getByRole('switch'),
  ])
    expect(control.matches(':disabled')).toBe(true);
});

test('editing keeps more than ten options, and those that others add meanwhile', () => {
  const onSave = vi.fn();
  const dialog = (options: number[]) => (
    <EditPollDialog poll={poll(options)} onSave={onSave} onClose={vi.fn()} />
  );
  const before = Array.from({ length: 12 }, () => 0);
  const { rerender } = render(dialog(before));
  // The second button belongs to o1, which is therefore missing from the saved ids. The rerender
  // then brings o12 as a thirteenth option, which the dialog has to take in without bringing o1
  // back.
  const [, second] = screen.getAllByTitle('Remove option');
  if (second) fireEvent.click(second);
  rerender(dialog([...before, 0]));
  press('Save changes');
  // The third argument of onSave holds the options, after the question and whether others may add
  // some.
  const kept = onSave.mock.lastCall?.[2].map(({ id }: { id: string }) => id);
  expect(kept).toEqual(['o0', 'o2', 'o3', 'o4', 'o5', 'o6', 'o7', 'o8', 'o9', 'o10', 'o11', 'o12']);
});

test('editing undoes nothing that was changed on another device meanwhile', () => {
  const onSave = vi.fn();
  const dialog = (shown: Poll) => <EditPollDialog poll={shown} onSave={onSave} onClose={vi.fn()} />;
  const before = poll([0, 0, 0, 0]);
  const { rerender } = render(dialog(before));
  type('Option 1', 'Soup');
  // Elsewhere three options are renamed and the fourth is removed, while the question and the
  // switch change too. Here just the first option was typed in, so that text alone may win over
  // the newer poll.
  const options = before.options.slice(0, 3).map((option) => ({ ...option, text: `${option.text}, hot` }));
  rerender(dialog({ ...before, question: 'Dinner?', allowAdd: false, options }));
  press('Save changes');
  // Fields count from 1, but the texts made by the poll helper count from 0. The field Option 1 is
  // o0 and holds Soup, while “Option 1, hot” is the new text of o1.
  const texts = ['Soup', 'Option 1, hot', 'Option 2, hot'];
  expect(onSave).toHaveBeenCalledWith(
    'Dinner?',
    false,
    texts.map((text, index) => ({ id: `o${index}`, text })),
  );
});

test('a key closes no changed poll, also where something was only taken out or switched', () => {
  const onClose = vi.fn();
  render(<EditPollDialog poll={poll([0, 0, 0])} onSave={vi.fn()} onClose={onClose} />);
  const leave = () => fireEvent.keyDown(screen.getByRole('dialog'), { key: 'Escape' });
  const toggle = () => fireEvent.click(screen.getByRole('switch'));
  // What counts is the difference from the poll, not that something was touched. The switch is
  // turned and turned back, and the question later gets its old words again, after which Escape
  // closes the dialog.
  toggle();
  leave();
  toggle();
  type('Question', 'Lunch?');
  leave();
  expect(onClose).not.toHaveBeenCalled();
  type('Question', 'Supper?');
  leave();
  expect(onClose).toHaveBeenCalledOnce();
  // The mocked onClose leaves the dialog standing, so the test can go on with it. With an option
  // taken out there is a change again, and the count has to stay at one.
  fireEvent.click(screen.getAllByTitle('Remove option')[0] as Element);
  leave();
  expect(onClose).toHaveBeenCalledOnce();
});

test('what somebody was changing in a poll is shown when others delete that', async () => {
  const { unmount } = render(<EditPollDialog poll={poll([0, 0])} onSave={vi.fn()} onClose={vi.fn()} />);
  type('Question', 'Lunch?');
  type('Option 2', 'Soup');
  unmount();
  // The notice lists the changed question and option on lines of their own and leaves out the
  // untouched first option. It may come some time after the unmount, hence the wait.
  await waitFor(() =>
    expect(usePageNotices.getState().notices).toMatchObject([{ body: 'You were writing: “Lunch?\nSoup”' }]),
  );
});

test('a change that was being saved as the chat went is not called unsaved', async () => {
  // The store is shared by the tests and may still hold the notice from the one before.
  usePageNotices.setState({ notices: [] });
  let answer = () => {};
  const saved = new Promise<void>((resolve) => {
    answer = resolve;
  });
  const { unmount } = render(<EditPollDialog poll={poll([0, 0])} onSave={() => saved} onClose={vi.fn()} />);
  type('Question', 'Lunch?');
  press('Save changes');
  unmount();
  // First runs what the unmount left pending while the save is still open, then lets the save
  // succeed. Neither moment may bring up a notice.
  await act(async () => undefined);
  await act(async () => answer());
  expect(usePageNotices.getState().notices).toEqual([]);
});

test('an option that was saved although the answer was lost is not saved again', async () => {
  const onSave = vi.fn().mockRejectedValueOnce(new Error('No line.'));
  const dialog = (shown: Poll) => <EditPollDialog poll={shown} onSave={onSave} onClose={vi.fn()} />;
  const before = poll([0, 0]);
  const { rerender } = render(dialog(before));
  press('Add option');
  type('Option 3', 'Soup ');
  press('Save changes');
  await screen.findByText('No line.');
  // The failed save had in fact arrived: the poll now has Soup under an id of its own. The typed
  // “Soup ” differs by a space but has to be matched to it, or the option would be saved twice.
  rerender(dialog({ ...before, options: [...before.options, { id: 'new', text: 'Soup', voterIds: [] }] }));
  press('Save changes');
  expect(onSave.mock.lastCall?.[2].map(({ id }: { id: string }) => id)).toEqual(['o0', 'o1', 'new']);
});

test('an option that others added while the line was lost outlasts a change', async () => {
  const onSave = vi.fn();
  // The poll is renewed before it is saved. The first renewal fails and must stop the save, and
  // the second stays open until load is called.
  const renew = vi.fn().mockRejectedValueOnce(new Error('No line.'));
  let load = () => {};
  const loading = new Promise<void>((resolve) => {
    load = resolve;
  });
  renew.mockReturnValueOnce(loading);
  const dialog = (shown: Poll) => (
    <EditPollDialog poll={shown} renew={renew} onSave={onSave} onClose={vi.fn()} />
  );
  const before = poll([0, 0]);
  const { rerender } = render(dialog(before));
  type('Question', 'Lunch?');
  press('Save changes');
  await screen.findByText('No line.');
  expect(onSave).not.toHaveBeenCalled();
  press('Save changes');
  // The new option arrives while the renewal is still running. The save must use the poll as it is
  // after that, or it would drop the option along with its vote.
  rerender(
    dialog({ ...before, options: [...before.options, { id: 'new', text: 'Soup', voterIds: ['u2'] }] }),
  );
  await act(async () => load());
  expect(onSave.mock.lastCall?.[0]).toBe('Lunch?');
  expect(onSave.mock.lastCall?.[2].map(({ id }: { id: string }) => id)).toEqual(['o0', 'o1', 'new']);
});

test('pressing an option twice votes once', () => {
  const vote = vi.fn();
  const actions = { vote, end: vi.fn(), addOption: vi.fn() };
  render(<PollBlock poll={poll([0, 0])} currentUserId="u1" usersById={new Map()} actions={actions} />);
  const [first, second] = screen.getAllByTitle('Vote') as [HTMLElement, HTMLElement];
  // For a mouse, detail counts the clicks in a row, so a double click sends 1 and then 2.
  for (const detail of [1, 2]) fireEvent.click(first, { detail });
  // A browser makes no click when the keydown was prevented, and fireEvent then returns false. A
  // click that comes from a key has the detail 0.
  for (let time = 0; time < 2; time++)
    if (fireEvent.keyDown(second, { key: 'Enter' })) fireEvent.click(second, { detail: 0 });
  expect(vote.mock.calls).toEqual([
    ['p', 'o0'],
    ['p', 'o1'],
  ]);
});

test('a vote given on another device while the line was lost is not taken back by giving it again', async () => {
  const vote = vi.fn();
  const actions = { vote, end: vi.fn(), addOption: vi.fn() };
  let load = () => {};
  const loading = new Promise<void>((resolve) => {
    load = resolve;
  });
  vi.mocked(missedNews).mockReturnValue(loading);
  const block = (shown: Poll) => (
    <PollBlock poll={shown} currentUserId="u1" usersById={new Map()} actions={actions} />
  );
  const { rerender } = render(block(poll([0, 0])));
  // Leaving out the first letter lets the pattern match titles with “Vote” as well as “vote”, so
  // the positions stay right if an option's title changes once it has the person's vote.
  const press = (option: number) =>
    fireEvent.click(screen.getAllByTitle(/ote/)[option] as Element, { detail: 1 });
  press(0);
  // The first option now has the voter u1, who is the current user. Sending the waiting press
  // after this would take the vote back.
  rerender(block(poll([1, 0])));
  await act(async () => load());
  expect(vote).not.toHaveBeenCalled();
  press(1);
  await vi.waitFor(() => expect(vote.mock.calls).toEqual([['p', 'o1']]));
  // A result set without Once would hold for the following tests too, and their presses would wait
  // on this promise.
  vi.mocked(missedNews).mockReset();
});

test('an option whose answer was lost with the line is not added again before it is heard of', async () => {
  const addOption = vi.fn();
  let load = () => {};
  vi.mocked(missedNews).mockReturnValueOnce(new Promise<void>((resolve) => (load = resolve)));
  const block = (shown: Poll) => (
    <PollBlock
      poll={shown}
      currentUserId="u1"
      usersById={new Map()}
      actions={{ vote: vi.fn(), end: vi.fn(), addOption }}
    />
  );
  const before = poll([0, 0], { allowAdd: true });
  const { rerender } = render(block(before));
  press('Add option');
  type('New option', 'Ramen');
  press('Add');
  // The poll gains the same words while the option is still waiting for the news. It then counts
  // as added: nothing is sent and the field closes.
  rerender(block({ ...before, options: [...before.options, { id: 'new', text: 'Ramen', voterIds: [] }] }));
  await act(async () => load());
  expect(addOption).not.toHaveBeenCalled();
  expect(screen.queryByLabelText('New option')).toBeNull();
});

test('a new option outlives the answer to the one before, whose field was left', async () => {
  let answer = () => {};
  // A later call would replace answer, so it ends the latest request. Just Ramen is sent here, and
  // its answer comes when the field already holds Soup.
  const addOption = () => new Promise<void>((resolve) => (answer = resolve));
  const actions = { vote: vi.fn(), end: vi.fn(), addOption };
  const shown = poll([0, 0], { allowAdd: true });
  render(<PollBlock poll={shown} currentUserId="u1" usersById={new Map()} actions={actions} />);
  press('Add option');
  type('New option', 'Ramen');
  await act(async () => press('Add'));
  fireEvent.keyDown(screen.getByLabelText('New option'), { key: 'Escape' });
  press('Add option');
  // Changing the value sends no key event, so the keydown that comes with real typing is sent
  // separately.
  fireEvent.keyDown(screen.getByLabelText('New option'), { key: 'S' });
  type('New option', 'Soup');
  await act(async () => answer());
  expect(screen.getByLabelText('New option')).toHaveProperty('value', 'Soup');
  // A half-written option is kept for its poll, and the tests after this one use the same poll id.
  type('New option', '');
});

test('an option pressed again on a slow line keeps its vote', async () => {
  const answers: (() => void)[] = [];
  const vote = vi.fn(() => new Promise<void>((resolve) => answers.push(resolve)));
  const actions = { vote, end: vi.fn(), addOption: vi.fn() };
  render(<PollBlock poll={poll([0, 0])} currentUserId="u1" usersById={new Map()} actions={actions} />);
  const options = screen.getAllByTitle('Vote');
  const press = (option: number) => fireEvent.click(options[option] as HTMLElement, { detail: 1 });
  // A press on the option that was pressed last is dropped while its answer is out. Of 0, 0, 1, 0,
  // 0 the second and the fifth go, which leaves o0, o1, o0.
  for (const option of [0, 0, 1, 0, 0]) press(option);
  expect(vote.mock.calls.map((call: unknown[]) => call[1])).toEqual(['o0', 'o1', 'o0']);
  await act(async () => {
    for (const answer of answers) answer();
  });
  // With the answers in, pressing the same option is a new wish and makes the fourth call.
  press(0);
  expect(vote).toHaveBeenCalledTimes(4);
});

test('an option that could not be added keeps its words, also once the poll has ended', async () => {
  const addOption = vi.fn().mockRejectedValue(new Error('No line.'));
  const block = (closed: boolean) => (
    <PollBlock
      poll={poll([1, 0], { closed })}
      currentUserId="u1"
      usersById={new Map()}
      actions={{ vote: vi.fn(), end: vi.fn(), addOption }}
    />
  );
  const { rerender } = render(block(false));
  const message = document.body.appendChild(document.createElement('textarea'));
  message.focus();
  press('Add option');
  type('New option', 'Ramen');
  press('Add');
  expect(await screen.findByText('No line.')).toBeTruthy();
  expect(addOption).toHaveBeenCalledWith('p', 'Ramen');
  // Closing the poll must not take away the field with its words, though nothing can be added
  // until the poll is open again.
  rerender(block(true));
  expect(screen.getByLabelText('New option')).toHaveProperty('value', 'Ramen');
  await waitFor(() => expect(screen.getByText('Add')).toHaveProperty('disabled', true));

  rerender(block(false));
  addOption.mockResolvedValue(undefined);
  press('Add');
  // Whoever was writing a message goes on with that.
  await waitFor(() => expect(document.activeElement).toBe(message));
  message.remove();
});

test('a half-written option waits while one is in another channel, and is no message once its poll is gone', () => {
  const message = document.body.appendChild(document.createElement('textarea'));
  message.focus();
  const actions = { vote: vi.fn(), end: vi.fn(), addOption: vi.fn() };
  const look = () =>
    render(<PollBlock poll={poll([0, 0])} currentUserId="u1" usersById={new Map()} actions={actions} />);
  look();
  press('Add option');
  type('New option', 'Ram');
  // Unmounting is not the same as finishing: the words are kept, and the focus is not handed back
  // to the message.
  cleanup();
  expect(document.activeElement).not.toBe(message);
  message.remove();
  look();
  const field = screen.getByLabelText('New option');
  expect(field).toHaveProperty('value', 'Ram');
  // The restored field must not take the focus from whatever the person does on coming back.
  expect(document.activeElement).not.toBe(field);
  fireEvent.keyDown(field, { key: 'Escape' });
  cleanup();
  look();
  expect(screen.queryByLabelText('New option')).toBeNull();
});

test('an option that arrived although its answer was lost is not added again', async () => {
  const addOption = vi.fn().mockRejectedValue(new Error('No line.'));
  const actions = { vote: vi.fn(), end: vi.fn(), addOption };
  const block = (shown: Poll) => (
    <PollBlock poll={shown} currentUserId="u1" usersById={new Map()} actions={actions} />
  );
  const before = poll([1, 0]);
  const { rerender } = render(block(before));
  press('Add option');
  type('New option', 'Ramen');
  press('Add');
  // An enabled button shows that the failed attempt is over and the next press will be taken.
  await waitFor(() => expect(screen.getByText('Add')).toHaveProperty('disabled', false));
  const added = { id: 'new', text: 'Ramen', voterIds: [] };
  rerender(block({ ...before, options: [...before.options, added] }));
  // The poll has Ramen by now, so this press just closes the field. The one call counted below is
  // the attempt that failed.
  press('Add');
  await waitFor(() => expect(screen.queryByLabelText('New option')).toBeNull());
  expect(addOption).toHaveBeenCalledOnce();
});

test('a double click on an option votes once', () => {
  const vote = vi.fn();
  const actions = { vote, end: vi.fn(), addOption: vi.fn() };
  render(<PollBlock poll={poll([0, 0])} currentUserId="u1" usersById={new Map()} actions={actions} />);
  const [option] = screen.getAllByTitle('Vote');
  for (const detail of [1, 2]) fireEvent.click(option as HTMLElement, { detail });
  expect(vote).toHaveBeenCalledOnce();
});
