/** A channel that is a table: what the friends want to watch, and what they thought of it. */
import type { ChannelTableColumn } from '@/core/wire/tables';
import { addChannel } from '../founding';
import { newId, type UserRecord, type World } from '../state';

/**
 * Creates a text channel and gives it a table filled from the entries below. The channel comes
 * first because the table is stored under its id, and the columns come before the rows because the
 * cells are keyed by column id. Names of authors and of people who reacted are turned into user
 * ids through who, so those people have to exist already.
 */
const DAY_MS = 24 * 60 * 60_000;

interface Entry {
  daysAgo: number;
  /**
   * The name that who looks up; the row keeps just the id.
   */
  author: string;
  /** Title, status, rating and notes. */
  cells: [string, string, string, string];
  /**
   * The emoji, each with the names of the people who chose it.
   */
  reactions?: Record<string, string[]>;
}

/**
 * Runs from the oldest to the newest, since the rows are stored in this order and a table record
 * keeps its oldest row first.
 */
const ENTRIES: Entry[] = [
  {
    daysAgo: 41,
    author: 'theo',
    cells: ['The Lighthouse Tenants', 'Finished', '5', 'Bring a blanket. Episode four is the one.'],
    reactions: { '❤️': ['ada', 'cleo', 'june'], '😮': ['ben'] },
  },
  {
    daysAgo: 36,
    author: 'cleo',
    cells: ['Broth', 'Finished', '4', 'Nobody speaks for the first half hour. Do not watch it hungry.'],
    reactions: { '🍜': ['lena', 'ada', 'theo', 'mika'] },
  },
  { daysAgo: 30, author: 'sam', cells: ['Nine Ways Down', 'Dropped', '2', 'There were, in fact, eleven.'] },
  {
    daysAgo: 22,
    author: 'lena',
    cells: ['Slow Trains of the North', 'Watching', '4', 'Perfect for folding laundry'],
    reactions: { '👍': ['june', 'kit'] },
  },
  {
    daysAgo: 15,
    author: 'ada',
    cells: ['A Small Museum of Weather', 'Watching', '5', 'Two left. No spoilers, Theo.'],
    reactions: { '😂': ['theo', 'ben'] },
  },
  { daysAgo: 12, author: 'ben', cells: ['Loop 7', 'Planned', '', 'The trail running one'] },
  {
    daysAgo: 8,
    author: 'june',
    cells: ['The Understudy’s Understudy', 'Finished', '3', 'Lovely hats'],
    reactions: { '🎉': ['lena'] },
  },
  {
    daysAgo: 3,
    author: 'mika',
    cells: ['Salt & Static', 'Planned', '', 'Radio play, but with pictures. Friday?'],
    reactions: { '👍': ['ada', 'theo', 'cleo', 'sam'] },
  },
  { daysAgo: 1, author: 'dan', cells: ['Paper Harbour', 'Planned', '', ''] },
];

export function addWatchlist(
  world: World,
  serverId: string,
  categoryId: string,
  who: (name: string) => UserRecord,
): void {
  const channel = addChannel(world, serverId, {
    name: 'watchlist',
    type: 'Text',
    topic: 'Candidates for the long sofa',
    categoryId,
  });
  // Makes a new id at each call, so the columns are built once and the same objects serve both the
  // table and its rows.
  const column = (name: string, type: ChannelTableColumn['type'], options: string[] = []) => ({
    id: newId(),
    name,
    type,
    options,
  });
  // The order has to match the cells of an entry, which are assigned by position: the third cell,
  // '5', lands under Rating. A changed order here would put values under the wrong heading.
  const columns = [
    column('Title', 'text'),
    column('Status', 'select', ['Planned', 'Watching', 'Finished', 'Dropped']),
    column('Rating', 'rating'),
    column('Notes', 'text'),
  ];
  // The table carries the id of its channel, which is also its key in the map.
  world.channelTables.set(channel.id, {
    id: channel.id,
    serverId,
    enabled: true,
    revision: 1,
    maxRows: 100,
    columns,
    rows: ENTRIES.map(({ daysAgo, author, cells, reactions = {} }) => ({
      id: newId(),
      authorId: who(author).id,
      createdAt: new Date(Date.now() - daysAgo * DAY_MS).toISOString(),
      revision: 1,
      cells: Object.fromEntries(columns.map(({ id }, index) => [id, cells[index] ?? ''])),
      reactions: Object.entries(reactions).map(([emoji, names]) => ({
        emoji,
        userIds: names.map((name) => who(name).id),
      })),
    })),
  });
}
