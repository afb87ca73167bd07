// @vitest-environment node
import { randomUUID } from 'node:crypto';
import { afterAll, expect, test } from 'vitest';
import type { Channel } from '@/core/wire/servers';
import type { ChannelTable, ChannelTableColumn } from '@/core/wire/tables';
import { firstChannel, next, startServer } from './testServer';

/**
 * Plays through a channel's table against one running server: settings and entries go over HTTP,
 * while a hub connection shows what others are told. The first test is a single story in which
 * later steps need the rows and revisions that earlier ones left behind. The second uses the same
 * server and settings on another channel.
 */
const { app, signIn } = await startServer(afterAll);
const [ada, ben, dan] = [await signIn('ada'), await signIn('ben'), await signIn('dan')];
const { channel, server } = await firstChannel(ada);
const path = `/api/channels/${channel.id}/table/`;
const rows = `${path}rows`;
const load = (person = ada) => person.call<ChannelTable>('GET', path);

const column = (name: string, type = 'text', options: string[] = []) =>
  ({ id: randomUUID(), name, type, options }) as ChannelTableColumn;
/**
 * The blank, the trailing space and the repeated option are there to be tidied: the server gives
 * back "Planned" and "Done".
 */
const [title, status, day] = [
  column('Title'),
  column('Status', 'select', ['Planned', '', 'Done ', 'Planned']),
  column('Day', 'date'),
] as const;
/**
 * Two rows at most, so that a third entry is enough to meet the limit.
 */
const settings = { enabled: true, maxRows: 2, columns: [title, status, day] };

test('two people change one table, and the slower one is told instead of overwriting', async () => {
  const never = await load(ben);
  expect(never).toMatchObject({ enabled: false, columns: [], canAdd: true, canManage: false });
  expect(never).not.toHaveProperty('revision');
  await expect(ben.call('PUT', path, settings)).rejects.toThrow('Manage Channels');

  const benHub = await ben.openHub();
  // Listening has to start before the change, or the event could pass unheard.
  const switched = next(benHub, 'ChannelTableChanged');
  await ada.call('PUT', path, settings);
  expect(await switched).toEqual({ channelId: channel.id });
  // Without a revision the settings were accepted while nothing was stored; now the same request
  // counts as outdated.
  await expect(ada.call('PUT', path, settings)).rejects.toThrow('in the meantime');
  // Turning this object into text would throw, as its `toString` is no function. It has to be
  // refused like other wrong input.
  const odd = { ...settings, revision: { toString: 1 } };
  await expect(ada.call('PUT', path, odd)).rejects.toThrow('must be a number');
  const { revision, columns } = await load();
  expect(columns[1]?.options).toEqual(['Planned', 'Done']);

  // Adds an entry, or changes the given one based on the revision that `row` carries.
  // `schemaRevision` stays the one loaded above, so these calls become outdated once the settings
  // change.
  const save = (person: typeof ada, cells: object, row?: { id: string; revision?: unknown }) =>
    person.call(row ? 'PUT' : 'POST', row ? `${rows}/${row.id}` : rows, {
      schemaRevision: revision,
      revision: row?.revision,
      cells,
    });
  const added = next(benHub, 'ChannelTableEntryAdded');
  await save(ada, { [title.id]: 'Broth', [status.id]: 'Done', [day.id]: '2026-02-28' });
  expect(await added).toMatchObject({ channelName: channel.name, authorName: 'Ada', entryTitle: 'Broth' });

  // One value is not among the options, one is a day that would roll over into March, and one is a
  // number instead of text. The refusal has to name the column.
  for (const wrong of [{ [status.id]: 'Later' }, { [day.id]: '2026-02-31' }, { [title.id]: 7 }]) {
    await expect(save(ben, wrong)).rejects.toThrow(/“(Status|Day|Title)”/);
  }
  await save(ben, { [title.id]: 'Loop 7' });
  // Even an empty entry counts: Ada's and Ben's fill the two places.
  await expect(save(ben, {})).rejects.toThrow('it holds 2 entries');

  const [broth, loop] = (await load()).rows;
  if (!broth || !loop) throw new Error('Entries are missing');
  await expect(save(ben, {}, broth)).rejects.toThrow('only your own');
  // The owner moderates, and is faster than the author.
  await save(ada, { [title.id]: 'Loop 8' }, loop);
  // `loop` still has the revision from before Ada's change, so Ben's edit and his deletion both
  // come too late.
  await expect(save(ben, { [title.id]: 'Loop 9' }, loop)).rejects.toThrow('in the meantime');
  await expect(ben.call('DELETE', `${rows}/${loop.id}?revision=${loop.revision}`)).rejects.toThrow(
    'in the meantime',
  );

  // A reaction does not make anybody's open editor useless.
  const react = (person: typeof ada, selected: boolean) =>
    person.call('PUT', `${rows}/${broth.id}/reactions`, { emoji: '🍜', selected });
  await react(ben, true);
  expect(await react(dan, true)).toEqual([{ emoji: '🍜', userIds: [ben.user.id, dan.user.id] }]);
  // `broth` was read before both reactions, and its revision is still accepted.
  await save(ada, { [title.id]: 'Broth!' }, broth);

  // Loads the settings anew each time, so that a refusal is due to the change and not to an old
  // revision.
  const configure = async (change: object) => ada.call('PUT', path, { ...(await load()), ...change });
  await expect(configure({ columns: [title, day] })).rejects.toThrow('cannot be removed');
  await expect(configure({ maxRows: 1 })).rejects.toThrow('from 2 to 500');
  // The new name comes with the old id, under which the cells are kept, so they survive the
  // renaming.
  await configure({ columns: [{ ...title, name: 'Name' }, status, day] });
  // The settings were changed after `save` took its `schemaRevision`, which is what the refusal is
  // about.
  await expect(save(ada, {}, { ...broth, revision: 2 })).rejects.toThrow('settings of this table');

  const say = () => benHub.invoke('SendMessage', channel.id, 'Unseen', null, null);
  await expect(say()).rejects.toThrow('is a table now');

  // As a chat it keeps everything, and takes no entries.
  await configure({ enabled: false });
  expect(await load()).toMatchObject({
    enabled: false,
    rows: [],
    rowCount: 2,
    columns: [{ name: 'Name' }, {}, {}],
  });
  await expect(react(ben, false)).rejects.toThrow('no longer a table');
  await configure({ enabled: true });
  // Both entries are back with their last accepted texts; "Loop 9" has left no trace.
  expect((await load()).rows.map(({ cells }) => cells[title.id])).toEqual(['Broth!', 'Loop 8']);
  expect(app.world.channelTables.has(channel.id)).toBe(true);
});

test('bot channels stay chats', async () => {
  const channels = await ada.call<Channel[]>('GET', `/api/servers/${server.id}/channels`);
  const bots = channels.find(({ name }) => name === 'free-games');
  await expect(ada.call('PUT', `/api/channels/${bots?.id}/table/`, settings)).rejects.toThrow(
    'Bot channels always use Chat.',
  );
});
