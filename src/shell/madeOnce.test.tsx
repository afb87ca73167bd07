/*
 * Checks for five kinds of things that creating one succeeds even if the reply to the request gets
 * lost. A stubbed fetch plays the server: it counts the POST, then fails as a broken connection
 * would, and later GETs show the new entry. Each row of the table brings the lists before and
 * after and a way to create; the shared test body waits for done and counts the requests.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { RemindMeDialog } from '@/chat/reminders/RemindMeDialog';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { serverRoles } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import type { ChatMessage } from '@/core/wire/messages';
import type { WatchCollection } from '@/core/wire/watch';
import { AddTitleDialog } from '@/media/watch/collections/AddTitleDialog';
import { CollectionEditor } from '@/media/watch/collections/CollectionEditor';
import { NewRoleDialog } from '@/servers/settings/roles/NewRoleDialog';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

afterEach(cleanup);

type Done = () => void;
const none = () => undefined;
const message = { id: 7 } as ChatMessage;
/**
 * Called while the table is built, so the time lies slightly less than an hour after the click.
 */
const inAnHour = () => new Date(Date.now() + 3_600_000).toISOString();
const empty = { id: 'c', entries: [] as unknown } as WatchCollection;

/**
 * Types 'Soup ' with a space at its end, while the server's lists hold 'Soup': the new entry must
 * be recognised by the trimmed name.
 */
function submit(label: string) {
  const field = screen.getByLabelText(label);
  fireEvent.change(field, { target: { value: 'Soup ' } });
  fireEvent.submit(field);
}

// Each row holds the label, what a GET answers before the POST, what it answers after it, and the
// action that has to end in done.
it.each<[string, unknown, unknown, (done: Done) => unknown]>([
  [
    'server',
    [],
    [{ id: 's', name: 'Soup', role: 'Owner' }],
    async (done) => {
      // Loads before anything is posted, so that the empty list is what the store knows
      // beforehand.
      await useServersStore.getState().load();
      await useServersStore.getState().create('Soup');
      done();
    },
  ],
  [
    'role',
    [{ id: 'old', name: 'Moderator' }],
    [
      { id: 'old', name: 'Moderator' },
      { id: 'new', name: 'Moderator' },
    ],
    async (done) => {
      // A Moderator exists already and the new one has the same name, so the name alone proves
      // nothing; the ids 'old' and 'new' tell them apart.
      await serverRoles.load('s');
      render(<NewRoleDialog serverId="s" refresh={async () => undefined} onClose={done} />, {
        wrapper: WindowStoresProvider,
      });
      fireEvent.click(screen.getByText('Moderator'));
    },
  ],
  [
    'reminder',
    [],
    [{ id: 'r', message, remindAt: inAnHour() }],
    (done) => {
      render(<RemindMeDialog message={message} onClose={done} />);
      fireEvent.click(screen.getByText('In 1 hour'));
    },
  ],
  [
    'collection',
    [],
    [{ id: 'c', name: 'Soup' }],
    (done) => {
      render(<CollectionEditor others={[]} onSaved={done} onClose={none} />);
      submit('Name');
    },
  ],
  [
    'title',
    empty,
    { ...empty, entries: [{ id: 't', title: 'Soup' }] },
    (done) => {
      render(<AddTitleDialog collection={empty} kind="tv" onKind={none} onAdded={done} onClose={none} />);
      submit('Manual title');
    },
  ],
])(
  'a %s that the server has made counts as made, also if its answer is lost',
  async (_, before, after, make) => {
    await fakeHub.start();
    let posts = 0;
    // A request without a method counts as a GET. Any other is counted first and then fails, which
    // is how a request looks that arrived and whose answer did not.
    vi.stubGlobal('fetch', async (_address: string, { method = 'GET' }: RequestInit) => {
      if (method === 'GET') return Response.json(posts ? after : before);
      posts++;
      throw new TypeError('Failed to fetch');
    });
    const done = vi.fn();
    await make(done);
    await vi.waitFor(() => expect(done).toHaveBeenCalled(), 4000);
    // A second POST would mean that the thing was made twice.
    expect(posts).toBe(1);
  },
);
