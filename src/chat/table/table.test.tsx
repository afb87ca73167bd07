/*
 * Tests the table of a channel from its plain helpers up to the rendered editor, settings dialog
 * and channel view. The API and the hub are replaced, so a test decides what the server answers
 * and when a request fails. The columns, entries and table built near the top are shared by the
 * tests, which spread them into changed copies. Drafts and notices live outside the components, so
 * the order of cancelling, unmounting and opening again matters throughout.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ApiError } from '@/core/api/apiError';
import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { usePageNotices } from '@/core/notifications/pageNotices';
import type { CurrentUser } from '@/core/wire/people';
import type { Channel } from '@/core/wire/servers';
import type { ChannelTable, ChannelTableEntry } from '@/core/wire/tables';
import { ChannelView, type ChannelViewProps } from '../ChannelView';
import { ChannelTypeSettings } from './ChannelTypeSettings';
import { tableKind, watchlistColumns } from './columns';
import { isOutdated } from './isOutdated';
import { shownEntries } from './shownEntries';
import { TableEntryEditor } from './TableEntryEditor';

/**
 * vi.mock is moved above the imports, so what its factory hands out has to be hoisted as well.
 */
const api = vi.hoisted(() => ({
  channelTable: vi.fn(),
  configureChannelTable: vi.fn(),
  saveTableRow: vi.fn(),
}));
vi.mock('@/core/api/api', () => ({ api }));
// A hub that never reports anything: tables change in these tests only by a new answer or a
// rerender. onHubReconnected still returns a function, because useChannelTable calls it on
// unmount.
vi.mock('@/core/hub/hub', () => ({
  getHubConnection: () => ({ on: vi.fn(), off: vi.fn() }),
  onHubReconnected: () => () => undefined,
  HubLinkState: { Connected: 'Connected' },
}));

// This observer never reports a size; it only lets components create one and disconnect it.
beforeEach(() => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
});

/** Whoever only goes finds their words again, also in the next test. */
function cancel() {
  // The click comes before the unmount because unmounting alone keeps a draft. Where no dialog is
  // open the list is empty and nothing is clicked.
  for (const button of screen.queryAllByText('Cancel')) fireEvent.click(button);
  cleanup();
}
// Cancels while the mocks still have their answers, and only then resets them.
afterEach(() => {
  cancel();
  vi.resetAllMocks();
});

/**
 * Made once for the whole run: the ids are random, and the cells below are keyed by them.
 */
const columns = watchlistColumns();
/**
 * These are column ids, not names. Status is skipped, and Notes is left off the end.
 */
const [title, , rating] = columns.map(({ id }) => id) as [string, string, string];
/**
 * The id doubles as the title. Empty stars spread to nothing, so the Rating cell is then missing
 * rather than an empty string.
 */
const entry = (id: string, authorId: string, stars: string): ChannelTableEntry => ({
  id,
  authorId,
  createdAt: '2026-12-01T20:00:00Z',
  revision: 1,
  cells: { [title]: id, ...(stars && { [rating]: stars }) },
  reactions: [],
});
const rows = [entry('Loop 10', 'ben', '4'), entry('loop 9', 'ada', ''), entry('Broth', 'ben', '2')];
/**
 * Revision 3 stands for the columns as an editor found them; tests pass 4 for columns that changed
 * since.
 */
const table: ChannelTable = {
  enabled: true,
  revision: 3,
  maxRows: 10,
  columns,
  rows,
  canAdd: true,
  canModerate: false,
  canManage: true,
};

// ' LOOP ' is trimmed and lowered to 'loop', which both Loop titles contain. 'ben w' stands in no
// cell and matches through the author's name 'Ben West'. Sorted by rating, the missing one counts
// as '' and comes before '2' and '4'.
it.each([
  ['everything in the server’s order', '', '', ['Loop 10', 'loop 9', 'Broth']],
  ['cells in any case', ' LOOP ', '', ['Loop 10', 'loop 9']],
  ['what a person added', 'ben w', '', ['Loop 10', 'Broth']],
  ['numbers by their size', '', title, ['Broth', 'loop 9', 'Loop 10']],
  ['missing ratings first', '', rating, ['loop 9', 'Broth', 'Loop 10']],
])('shows %s', (_what, search, sortBy, expected) => {
  const nameOf = ({ authorId }: ChannelTableEntry) => (authorId === 'ben' ? 'Ben West' : 'Ada');
  expect(shownEntries(table, search, sortBy, nameOf).map(({ id }) => id)).toEqual(expected);
});

// Each change is laid over the table at revision 3 and compared with the first entry at revision
// 1. For the entry that is gone, the lookup gives undefined, which differs from 1 and so counts as
// outdated.
it.each([
  ['nothing changed', {}, false],
  ['the columns changed', { revision: 4 }, true],
  ['another entry changed', { rows: [rows[0], { ...rows[1], revision: 2 }] }, false],
  ['the entry changed', { rows: [{ ...rows[0], revision: 2 }] }, true],
  ['the entry is gone', { rows: rows.slice(1) }, true],
])('knows whether an editor is out of date: %s', (_what, change, expected) => {
  expect(isOutdated({ ...table, ...change } as ChannelTable, table, rows[0])).toBe(expected);
});

it('keeps what was typed when a save is refused, and saves no more once outdated', async () => {
  api.saveTableRow.mockRejectedValue(new Error('Too late'));
  const props = { channelId: 'c', row: rows[0], onClose: vi.fn(), onSaved: vi.fn(async () => {}) };
  const { rerender } = render(<TableEntryEditor {...props} table={table} />);
  fireEvent.change(screen.getByLabelText('Title'), { target: { value: 'Loop 11' } });
  fireEvent.click(screen.getByText('Save entry'));
  await screen.findByText('Too late');
  // The save carries the table revision and the entry as they were when the editor opened, next to
  // the new cells.
  expect(api.saveTableRow).toHaveBeenCalledWith(
    'c',
    3,
    expect.objectContaining({ [title]: 'Loop 11' }),
    rows[0],
  );
  // onSaved runs after a refusal too: the table is loaded anew to show whether somebody else was
  // faster.
  expect(props.onSaved).toHaveBeenCalled();

  // The entry is missing from the newly loaded table, which makes the editor outdated: saving is
  // blocked, but the typed title has to stay readable.
  rerender(<TableEntryEditor {...props} table={{ ...table, rows: [] }} />);
  screen.getByText(/^This entry or its columns changed/);
  expect(screen.getByText<HTMLButtonElement>('Save entry').disabled).toBe(true);
  expect(screen.getByLabelText<HTMLTextAreaElement>('Title').value).toBe('Loop 11');
  expect(props.onClose).not.toHaveBeenCalled();
});

it('keeps an entry open from which something was only taken out', () => {
  const props = { channelId: 'c', row: rows[0], onClose: vi.fn(), onSaved: vi.fn(async () => {}) };
  render(<TableEntryEditor {...props} table={table} />);
  const leave = () => fireEvent.keyDown(screen.getByRole('dialog'), { key: 'Escape' });
  // Going from '4' to nothing is a change although no text is left, so Escape must not close the
  // editor. With '4' back in place it equals the entry as opened, and Escape closes it.
  fireEvent.change(screen.getByLabelText('Rating'), { target: { value: '' } });
  leave();
  expect(props.onClose).not.toHaveBeenCalled();
  fireEvent.change(screen.getByLabelText('Rating'), { target: { value: '4' } });
  leave();
  expect(props.onClose).toHaveBeenCalled();
});

it('a half-written entry outlives its editor where the columns change or the channel goes, until somebody closes it', () => {
  // Opens an editor for a new entry, as no row is passed, and returns a way to hand that same
  // editor a later table.
  const open = (now = table) => {
    const props = { channelId: 'c', onClose: vi.fn(), onSaved: vi.fn(async () => {}) };
    const { rerender } = render(<TableEntryEditor {...props} table={now} />);
    return (later: ChannelTable) => rerender(<TableEntryEditor {...props} table={later} />);
  };
  const field = () => screen.getByLabelText<HTMLTextAreaElement>('Title');
  open();
  fireEvent.change(field(), { target: { value: 'Kites' } });
  // Unmounts without Cancel, as when the person goes to another page, so the draft must survive.
  cleanup();
  const change = open();
  expect(field().value).toBe('Kites');
  const later = { ...table, revision: 4 };
  change(later);
  // This editor was opened at revision 3 and now sees 4, so Cancel closes it without giving up the
  // words.
  fireEvent.click(screen.getByText('Cancel'));
  cleanup();
  open(later);
  expect(field().value).toBe('Kites');
  // Now the editor was opened at revision 4 and is up to date, so the same button does discard the
  // draft.
  fireEvent.click(screen.getByText('Cancel'));
  cleanup();
  open(later);
  expect(field().value).toBe('');
});

it('changes to an entry outlive the page, unless somebody closes them or changes the entry first', () => {
  const open = (row = rows[0]) => {
    cleanup();
    render(<TableEntryEditor channelId="c" row={row} table={table} onClose={vi.fn()} onSaved={vi.fn()} />);
    return screen.getByLabelText<HTMLTextAreaElement>('Notes');
  };
  fireEvent.change(open(), { target: { value: 'Bring goggles' } });
  // A draft belongs to the revision it was written on: the entry at revision 2 opens with empty
  // notes, while the one at revision 1 gets its draft back afterwards.
  expect(open({ ...entry('Loop 10', 'ben', '4'), revision: 2 }).value).toBe('');
  expect(open().value).toBe('Bring goggles');
  fireEvent.click(screen.getByText('Cancel'));
  expect(open().value).toBe('');
});

it.each([
  ['whose channel others delete', 'films', rows[0], table],
  ['that somebody else has changed first', 'c', rows[0], { ...table, revision: 4 }],
  ['whose channel has become a chat', 'c', undefined, { ...table, revision: 4, enabled: false }],
])('shows what was written in an entry %s', async (_what, channelId, row, later) => {
  // The store outlives a test, and the array match below also checks the length, so a leftover
  // notice would fail it.
  usePageNotices.setState({ notices: [] });
  const props = { channelId, row, onClose: vi.fn(), onSaved: vi.fn(async () => {}) };
  const { rerender } = render(<TableEntryEditor {...props} table={table} />);
  fireEvent.change(screen.getByLabelText('Notes'), { target: { value: 'Bring goggles' } });
  useChatStore.getState().registerChannels('club', ['films']);
  rerender(<TableEntryEditor {...props} table={later} />);
  cancel();
  const words = 'You were writing: “Notes: Bring goggles”';
  await vi.waitFor(() =>
    expect(usePageNotices.getState().notices).toMatchObject([{ body: words, stays: true }]),
  );
});

it('says nothing of words that were saved although the answer was lost', async () => {
  usePageNotices.setState({ notices: [] });
  const props = { channelId: 'c', row: rows[0], onClose: vi.fn(), onSaved: vi.fn(async () => {}) };
  const { rerender } = render(<TableEntryEditor {...props} table={table} />);
  fireEvent.change(screen.getByLabelText('Title'), { target: { value: 'Loop 11' } });
  // The same cells that the editor holds, at revision 2: the save went through and only its answer
  // is missing.
  const saved = {
    ...entry('Loop 10', 'ben', '4'),
    revision: 2,
    cells: { [title]: 'Loop 11', [rating]: '4' },
  };
  // The higher revision makes the editor outdated, yet no word is lost, so closing it must not
  // raise a notice.
  rerender(<TableEntryEditor {...props} table={{ ...table, rows: [saved] }} />);
  screen.getByText(/^This entry or its columns changed/);
  cancel();
  // Gives a late notice the time to appear. Waiting for an empty list would succeed at once and
  // prove nothing.
  await new Promise((resolve) => setTimeout(resolve));
  expect(usePageNotices.getState().notices).toEqual([]);
});

// Run once as the entry's author and once as somebody else, since authorId stays 'ben' in both.
it.each(['ben', 'a moderator'])('closes an entry that %s saved although the answer was lost', async (id) => {
  const saved = {
    ...entry('Loop 10', 'ben', '4'),
    revision: 2,
    cells: { [title]: 'Loop 11', [rating]: '4' },
  };
  // fetch rejects with a TypeError when no answer arrives, which leaves open whether the server
  // saved. The table loaded next holds the typed title at revision 2, and that settles it.
  api.saveTableRow.mockRejectedValue(new TypeError('Failed to fetch'));
  api.channelTable.mockResolvedValue({ ...table, rows: [saved] });
  useAuthStore.setState({ user: { id } as CurrentUser });
  const onClose = vi.fn();
  render(<TableEntryEditor channelId="c" row={rows[0]} table={table} onClose={onClose} onSaved={vi.fn()} />);
  fireEvent.change(screen.getByLabelText('Title'), { target: { value: 'Loop 11' } });
  fireEvent.click(screen.getByText('Save entry'));
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
});

it('closes columns that were saved although the answer was lost', async () => {
  const [name, status] = columns;
  const options = ['Planned', 'Finished'];
  const saved = { ...table, revision: 4, columns: [name, { ...status, options }] };
  // The first answer fills the dialog at revision 3; later ones show the columns as already saved
  // at revision 4.
  api.channelTable.mockResolvedValueOnce({ ...table, columns: [name, status] }).mockResolvedValue(saved);
  api.configureChannelTable.mockRejectedValue(new TypeError('Failed to fetch'));
  const onClose = vi.fn();
  render(<ChannelTypeSettings channel={{ id: 'c', name: 'films' } as Channel} onClose={onClose} />);
  const lines = await screen.findByLabelText('Options (one per line)');
  // The last line break leaves an empty line, which must not count as a third option, or the
  // columns would not equal the saved ones.
  fireEvent.change(lines, { target: { value: 'Planned\nFinished\n' } });
  fireEvent.click(screen.getByText('Save changes'));
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
});

it('sets up a channel that never was a table', async () => {
  // Such a channel has no revision yet, and the save below passes it on as undefined.
  const never = { ...table, enabled: false, revision: undefined, columns: [], rows: [] };
  api.channelTable.mockRejectedValueOnce(new ApiError(404, 'Gone.')).mockResolvedValue(never);
  api.configureChannelTable.mockResolvedValue(undefined);
  const onClose = vi.fn();
  render(<ChannelTypeSettings channel={{ id: 'c', name: 'films' } as Channel} onClose={onClose} />);
  // The selector keeps the lookup to dropdowns, should another element carry the same label.
  const choose = (label: string, value: string) =>
    fireEvent.change(screen.getByLabelText(label, { selector: 'select' }), { target: { value } });

  await screen.findByText('Gone.');
  fireEvent.click(screen.getByText('Retry'));
  await screen.findByText('Save changes');
  // Choosing a table starts from the watchlist, whose fourth column is Notes.
  choose('Channel type', 'table');
  expect(screen.getByLabelText<HTMLInputElement>('Column 4 name').value).toBe('Notes');
  choose('Table template', 'custom');
  // The custom template starts with one column, and the last one left cannot be removed.
  expect(screen.getByLabelText<HTMLButtonElement>('Remove column 1').disabled).toBe(true);
  choose('Column 1 type', 'select');
  expect(screen.getByLabelText<HTMLTextAreaElement>('Options (one per line)').value).toBe(
    'Planned\nFinished',
  );
  fireEvent.click(screen.getByText('Add column'));
  // Unsaved changes keep the dialog open on Escape.
  fireEvent.keyDown(screen.getByRole('dialog'), { key: 'Escape' });
  expect(onClose).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('Save changes'));
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(api.configureChannelTable).toHaveBeenCalledWith('c', {
    enabled: true,
    revision: undefined,
    maxRows: 10,
    columns: [
      expect.objectContaining({ name: 'Name', type: 'select', options: ['Planned', 'Finished'] }),
      expect.objectContaining({ name: 'New column', type: 'text', options: [] }),
    ],
  });
  // Without its first column the watchlist has three of four names, so it counts as Custom.
  expect([tableKind(table), tableKind({ columns: columns.slice(1) })]).toEqual(['Watchlist', 'Custom']);
});

it('takes no vote for another entry as the word that the line is lost comes or goes above', async () => {
  api.channelTable.mockResolvedValue(table);
  const props = { channel: { id: 'c', isTable: true }, currentUser: { id: 'ada' }, usersById: new Map() };
  render(<ChannelView {...(props as unknown as ChannelViewProps)} />);
  const [vote] = await screen.findAllByLabelText('Add reaction');
  // fireEvent returns false when a handler prevented the default, so true means that the press was
  // let through.
  const isTaken = () => fireEvent.pointerDown(vote as Element);
  const now = vi.spyOn(performance, 'now');
  // The first load fails, which brings the word above the table; the second succeeds and takes it
  // away. Both move the rows under the pointer.
  for (const load of [() => Promise.reject(new Error('Lost')), () => Promise.resolve(table)]) {
    // The inner call runs first, so each round starts a second after the time read there. The
    // clock then stands still, and nothing measured by it can run out while waitFor polls.
    now.mockReturnValue(performance.now() + 1000);
    expect(isTaken()).toBe(true);
    api.channelTable.mockImplementation(load);
    // useChannelTable loads again when the window gets the focus, which sets off the answer chosen
    // above.
    fireEvent.focus(window);
    await waitFor(() => expect(isTaken()).toBe(false));
  }
});
