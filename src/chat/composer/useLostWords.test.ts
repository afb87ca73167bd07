/*
 * Leaves something unsent in a draft, takes its channel, server or thread away, and checks which
 * page notices give it back. The hook gets the key of a draft, and the tests fill that same draft
 * through `draftFor`. Drafts outlive the components and the tests, which is why most tests use a
 * key of their own. Notices and the server's layout are set up anew before each test, while the
 * live features are attached to the fake hub once for all.
 */
import { act, renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import type { ChatHubConnection } from '@/core/hub/hub';
import { followFeatures } from '@/core/hub/liveFeatures';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { serverLayout } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import type { MessageRecord, UploadedFile } from '@/core/wire/messages';
import type { CurrentUser } from '@/core/wire/people';
import type { Channel, Server } from '@/core/wire/servers';
import { useMessageEdits } from '../messages/useMessageEdits';
import { scheduledEdits } from '../scheduled/scheduledEdits';
import { draftFor } from './draft';
import { threadDraft, useLostWords } from './useLostWords';

const features = [...followFeatures(() => undefined)];
// Done by hand in place of a real connection, so that what the fake hub pushes later reaches the
// features.
for (const feature of features) feature.attach?.(fakeHub as unknown as ChatHubConnection);

beforeEach(async () => {
  // The notices and drafts handle files here, and a fixed address does where no real object URL is
  // needed.
  URL.createObjectURL = () => 'blob:';
  usePageNotices.setState({ notices: [] });
  useServersStore.setState({ loaded: true, servers: [{ id: 'club' } as Server] });
  useChatStore.getState().registerChannels('club', ['plans']);
  vi.spyOn(api, 'serverChannels').mockResolvedValue([{ id: 'plans' } as Channel]);
  vi.spyOn(api, 'serverCategories').mockResolvedValue([]);
  // Comes after the mocks, whose answers it loads. The tests then take the channel out of this
  // layout.
  await serverLayout.load('club');
});

const place = { channelId: 'plans', channelName: 'plans', draft: 'plans' };
const notices = () => usePageNotices.getState().notices.map(({ title, body }) => `${title}: ${body}`);
/**
 * What was written ends in a space, “Shall we ”, which the notice leaves out.
 */
const words = '#plans takes no messages any more: You were writing: “Shall we”';

// Each case gets a function that shows the channel as a table. Only the last one calls it; the
// others change the stores or nothing at all.
test.each([
  ['leaves it', () => undefined, []],
  ['sees it deleted', () => serverLayout.edit('club', (all) => ({ ...all, channels: [] })), [words]],
  ['is removed from the server', () => useServersStore.setState({ servers: [] }), [words]],
  ['sees it made a table', (showTable: () => void) => showTable(), [words]],
])(
  'whoever writes in a channel and %s is shown their words unless they are still there',
  (_, happen, told) => {
    draftFor('plans').write('Shall we ');
    const { rerender, unmount } = renderHook((isChat: boolean) => useLostWords({ ...place, isChat }), {
      initialProps: true,
    });
    // Happens while the view is still on screen. The notices are only read after it has gone.
    happen(() => rerender(false));
    unmount();
    expect(notices()).toEqual(told);
  },
);

// Each case has its own draft, as the words of the one before would still be there under a shared
// key.
test.each([
  ['deleted', 'barn', []],
  ['made a table', 'shed', [{ id: 'plans', isTable: true } as Channel]],
])(
  'whoever has gone on from a half-written message is shown it when its channel is %s later',
  (_, draft, channels) => {
    draftFor(draft).write('Soup');
    // The view is gone before anything happens to the channel. As the channel still exists,
    // nothing is told yet.
    renderHook(() => useLostWords({ ...place, draft })).unmount();
    expect(notices()).toEqual([]);
    // The same change comes twice, but the words must be told only once.
    for (let times = 0; times < 2; times++) serverLayout.edit('club', (all) => ({ ...all, channels }));
    expect(notices()).toEqual(['#plans takes no messages any more: You were writing: “Soup”']);
  },
);

test('whoever has closed a thread on a half-written reply is shown it when the first message is deleted', () => {
  draftFor(threadDraft(7)).write('Both, and');
  renderHook(() => useLostWords({ ...place, draft: threadDraft(7) })).unmount();
  // Message 6 is not the one that was answered and must tell nothing. The second 7 must not repeat
  // the notice.
  for (const messageId of [6, 7, 7]) fakeHub.push('MessageDeleted', { channelId: 'plans', messageId });
  expect(notices()).toEqual(['The message you were answering was deleted: You were writing: “Both, and”']);
});

// Only a 404 proves that the thread is gone; a 502 leaves that open, so nothing is said. Nor is
// anything said to those who had already seen that the first message was gone when they left.
test.each([
  ['deleted meanwhile', { status: 404 }, {}, 1],
  ['deleted before they discarded it', { status: 404 }, { isRootGone: true }, 0],
  ['perhaps still there', { status: 502 }, {}, 0],
])(
  'a half-written reply is shown after a lost line if its thread was %s',
  async (_, answer, state, shown) => {
    const draft = threadDraft(8);
    draftFor(draft).write('Both, and');
    vi.spyOn(api, 'thread').mockRejectedValue(new ApiError(answer.status, ''));
    renderHook(() => useLostWords({ ...place, draft, rootId: 8, ...state })).unmount();
    // Stands for the line coming back. The last feature is taken to be the one that asks after
    // threads, so this depends on the order in which the modules register theirs.
    await features.at(-1)?.catchUp?.();
    expect(notices()).toHaveLength(shown);
    // The cases share thread 8, so its words are cleared for the next one.
    draftFor(draft).write('');
  },
);

test('files for a channel that is deleted are unsaved work until their notice is dismissed', () => {
  const draft = draftFor('picnic');
  draft.addFiles([new File(['abc'], 'map.pdf')]);
  draft.keepVoice({ recording: new File(['la'], 'voice.webm'), reason: '' });
  renderHook(() => useLostWords({ ...place, draft: 'picnic' })).unmount();
  serverLayout.edit('club', (all) => ({ ...all, channels: [] }));
  const { notices, dismiss } = usePageNotices.getState();
  expect(notices).toHaveLength(2);
  // With two notices, there must still be unsaved work after the first is dismissed, and none
  // after the second.
  for (const notice of notices) {
    expect(holdsUnsavedWork()).toBe(true);
    dismiss(notice);
  }
  expect(holdsUnsavedWork()).toBe(false);
});

test('whoever is changing a message in a channel that is deleted is shown the new words', () => {
  // The change is kept under the same key, “cellar”, that the other hook gets below. That key is
  // all that connects the two.
  const { result } = renderHook(() => useMessageEdits('cellar', vi.fn()));
  act(() => result.current.start({ id: 1, content: 'Soup' } as MessageRecord));
  act(() => result.current.write(1, 'Soup at eight'));
  const { unmount } = renderHook(() => useLostWords({ ...place, draft: 'cellar' }));
  serverLayout.edit('club', (all) => ({ ...all, channels: [] }));
  unmount();
  expect(notices()).toEqual(['#plans takes no messages any more: You were writing: “Soup at eight”']);
});

// Everything written in one place goes into a single notice: first the changed scheduled message,
// then the question and its options, each on a line of its own.
test('whoever is writing a poll and changing a scheduled message in a channel that is deleted is shown both', () => {
  const options = ['The pier', 'At home'].map((text) => ({ id: null, text }));
  draftFor('attic').poll.current = { question: 'Where?', options, allowAdd: false, minutes: null };
  const message = { id: 's1', content: 'Soup', sendAt: '2030-01-01' };
  scheduledEdits.set({ channelId: 'attic' }, message, 'Soup at eight');
  const { unmount } = renderHook(() => useLostWords({ ...place, draft: 'attic' }));
  serverLayout.edit('club', (all) => ({ ...all, channels: [] }));
  unmount();
  expect(notices()).toEqual([
    '#plans takes no messages any more: You were writing: “Soup at eight\nWhere?\nThe pier\nAt home”',
  ]);
});

test('whoever has files and a recording waiting in a channel that is deleted hears that they did not go out', async () => {
  const draft = draftFor('trip');
  draft.addFiles([new File(['abc'], 'map.pdf')]);
  const { unmount } = renderHook(() => useLostWords({ ...place, draft: 'trip' }));
  serverLayout.edit('club', (all) => ({ ...all, channels: [] }));
  unmount();
  // Kept only after the view has gone, as when leaving stops a recording. The place must still be
  // watched then.
  draft.keepVoice({
    recording: new File(['la'], 'voice.webm'),
    reason: 'Stopped as you left',
    isUntried: true,
  });
  const told = '#plans takes no messages any more: Not sent:';
  // The file and the recording get a notice each, and the second may come a little later.
  await vi.waitFor(() => expect(notices()).toEqual([`${told} map.pdf`, `${told} your voice message`]));
  // A recording is nowhere else, nor is a picture that was pasted.
  const saved = usePageNotices.getState().notices.flatMap(({ files = [] }) => files);
  // The notices carry the files themselves, not just their names, so that they can be saved from
  // there.
  expect(saved.map(({ name }) => name)).toEqual(['map.pdf', 'voice.webm']);
});

test('whoever has long uploads under way to a channel that is deleted hears in the end that they did not go out', async () => {
  // Has to come before anything is sent, so that timers started by the uploads or the hook are
  // fake as well.
  vi.useFakeTimers();
  let arrive = () => {};
  // Both uploads get this one promise, so a single call of `arrive` completes them together.
  const answer = new Promise<UploadedFile>((resolve) => (arrive = () => resolve({} as UploadedFile)));
  vi.spyOn(api, 'upload').mockReturnValue(answer);
  const refuse = () => Promise.reject(new Error('No such channel'));
  const draft = draftFor('cinema');
  draft.addFiles([new File(['abc'], 'film.mp4')]);
  // Not awaited here: the channel has to disappear while both are still uploading.
  const sent = [draft.send(refuse), draft.sendVoice(new File(['la'], 'voice.webm'), refuse)];
  const { unmount } = renderHook(() => useLostWords({ ...place, draft: 'cinema' }));
  serverLayout.edit('club', (all) => ({ ...all, channels: [] }));
  unmount();
  // A minute passes without a notice, as the uploads may still succeed. Real timers return before
  // anything is awaited.
  vi.advanceTimersByTime(60_000);
  vi.useRealTimers();
  expect(notices()).toEqual([]);
  arrive();
  await Promise.all(sent);
  const told = '#plans takes no messages any more: Not sent:';
  // Sorted, as it does not matter which of the two fails first.
  expect(notices().toSorted()).toEqual([`${told} film.mp4`, `${told} your voice message`]);
});

test('whoever has reloaded the page on a half-written message is shown it when its channel is gone', async () => {
  const user = { id: 'ada' } as CurrentUser;
  useAuthStore.setState({ user });
  draftFor('pier').write('Soup');
  for (const draft of ['pier', 'quay']) renderHook(() => useLostWords({ ...place, draft }));
  // What a browser fires when the page is left. The drafts are written to the session storage on
  // it.
  window.dispatchEvent(new Event('pagehide'));
  // Nothing was written there: such places would only grow in number.
  expect(sessionStorage.getItem('velmora:drafts')).not.toContain('quay');

  // On a slow line, the code for chats comes after all that it asks about.
  for (const isLate of [false, true]) {
    // The imports below give new copies of the modules with empty stores, as after a reload, while
    // the session storage stays. The user therefore has to be set again.
    vi.resetModules();
    (await import('@/core/auth/authStore')).useAuthStore.setState({ user });
    const { api: nextApi } = await import('@/core/api/api');
    // The server now has no channels, so the one that the words were for is gone.
    vi.spyOn(nextApi, 'serverChannels').mockResolvedValue([]);
    vi.spyOn(nextApi, 'serverCategories').mockResolvedValue([]);
    const { followFeatures: followNext } = await import('@/core/hub/liveFeatures');
    const { usePageNotices: nextNotices } = await import('@/core/notifications/pageNotices');
    const told = () => nextNotices.getState().notices.map(({ body }) => body);
    // Importing the module registers its features, so they can only be attached after that.
    const start = async () => {
      await import('./useLostWords');
      for (const feature of followNext(() => undefined))
        feature.attach?.(fakeHub as unknown as ChatHubConnection);
    };
    if (!isLate) await start();
    const { useServersStore: nextServers } = await import('@/core/servers/serversStore');
    // Nothing is gone before the page knows what there is.
    nextServers.setState({ currentId: 'club' });
    // The server list is not loaded yet, so a missing channel proves nothing.
    expect(told()).toEqual([]);
    nextServers.setState({ loaded: true, servers: [{ id: 'club' } as Server] });
    await (await import('@/core/servers/serverLists')).serverLayout.load('club');
    // Here everything was loaded before the code came, so it has to look at what is already known
    // instead of waiting for a change.
    if (isLate) await start();
    expect(told()).toEqual(['You were writing: “Soup”']);
  }
});
