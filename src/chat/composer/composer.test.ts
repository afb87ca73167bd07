/*
 * Drives drafts through sending, failing, leaving the page and coming back, and checks what goes
 * out, in which order, and what stands in the field afterwards. Most tests take a bare draft from
 * `createDraft` and hand it a fake `deliver`, whose recorded calls `sent` boils down to words,
 * file name and reply. Uploads are mocked, and promises that a test settles by hand decide the
 * order of events. Tests about reloads either hand `unsentText` and `unsentRest` of one draft to
 * `restore` of another, or load the modules anew over the same browser storage. The last few check
 * triggers, music commands and mention candidates, which need no draft.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { useAuthStore } from '@/core/auth/authStore';
import type { Deliver } from '@/core/messages/assuredDelivery';
import { NOT_ARRIVED, UnsureDelivery } from '@/core/messages/UnsureDelivery';
import type { MessageRecord } from '@/core/wire/messages';
import { findMusicCommands } from '@/core/wire/musicCommands';
import type { CurrentUser } from '@/core/wire/people';
import type { Role, ServerMember } from '@/core/wire/servers';
import { createDraft, draftFor } from './draft';
import { mentionCandidates } from './mentions';
import { MAX_UPLOAD_BYTES } from './pendingAttachment';
import { typedTrigger } from './typedTrigger';

/**
 * The size is defined on the file itself and hides the real one of three bytes, so a file of 1 GB
 * or of none can be had without its content.
 */
const file = (name: string, size = 3) =>
  Object.defineProperty(new File(['abc'], name, { type: 'image/png' }), 'size', { value: size });
const message = { id: 7, authorId: 'bob' } as MessageRecord;

beforeEach(() => {
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  // Each preview address differs, and both functions are new for each test, so a count of revoked
  // addresses starts at zero.
  URL.createObjectURL = vi.fn(() => `blob:${Math.random()}`);
  URL.revokeObjectURL = vi.fn();
  // Answers with the file's own name, type and size, by which the tests recognise in `deliver`
  // what was uploaded.
  vi.spyOn(api, 'upload').mockImplementation(async ({ name, type, size }) => ({
    url: `/up/${name}`,
    name,
    type,
    size,
  }));
});

/**
 * A text without a file is delivered with `null` as its attachment, so its name reads `undefined`
 * here, while a missing reply stays `null`.
 */
const sent = (deliver: ReturnType<typeof vi.fn<Deliver>>) =>
  deliver.mock.calls.map(([content, attachment, replyToId]) => [content, attachment?.name, replyToId]);

test('files go out one by one, and only the first carries words and reply', async () => {
  const draft = createDraft();
  const deliver = vi.fn<Deliver>(async () => undefined);
  draft.write(' Look ');
  draft.reply(message);
  draft.addFiles([file('a'), file('b'), file('c')]);
  const [first] = draft.getState().files;
  // A name of blanks is trimmed to nothing and falls back to the name the upload returned, hence
  // 'a' below. The description is trimmed too and goes out as `alt`.
  draft.changeFile(first?.id ?? '', { name: '  ', description: ' A cat ', spoiler: true });
  await draft.send(deliver);
  expect(sent(deliver)).toEqual([
    ['Look', 'a', 7],
    ['', 'b', null],
    ['', 'c', null],
  ]);
  expect(deliver.mock.calls[0]?.[1]).toMatchObject({ alt: 'A cat', spoiler: true });
  expect(draft.getState()).toMatchObject({
    text: '',
    replyTo: null,
    files: [],
    uploading: false,
    error: null,
  });
  // `removeFile` runs after each delivery and releases that file's preview: three files, three
  // calls.
  expect(URL.revokeObjectURL).toHaveBeenCalledTimes(3);
});

test('another try sends only what was not sent, and uploads nothing twice', async () => {
  const draft = createDraft();
  const deliver = vi.fn<Deliver>(async () => undefined);
  draft.write('Look');
  draft.addFiles([file('a'), file('b')]);
  // The upload of 'a' succeeds and its delivery fails, which ends the loop before 'b' is uploaded.
  // 'a' keeps its `uploaded` result, so the next try goes straight to `deliver`.
  deliver.mockRejectedValueOnce(new Error('Slow down.'));
  await draft.send(deliver);
  expect(draft.getState()).toMatchObject({ text: 'Look', error: 'Slow down.' });
  expect(draft.getState().files).toHaveLength(2);

  deliver.mockResolvedValueOnce().mockRejectedValueOnce(new Error('Slow down.'));
  await draft.send(deliver);
  // This time 'a' went out with the words and 'b' was refused. The words were dropped after the
  // first delivery, so nothing comes back into the field but the error.
  expect(draft.getState()).toMatchObject({ text: '', error: 'Slow down.' });
  await draft.send(deliver);
  // The first call, refused, is cut off. 'b' appears twice because its delivery was tried twice,
  // yet it was uploaded once: two uploads for four deliveries.
  expect(sent(deliver).slice(1)).toEqual([
    ['Look', 'a', null],
    ['', 'b', null],
    ['', 'b', null],
  ]);
  expect(api.upload).toHaveBeenCalledTimes(2);
});

test('words that come back again with their file leave alone what begins like them', async () => {
  const draft = createDraft();
  const refuse = () => Promise.reject(new Error('Slow down.'));
  draft.write('Look');
  draft.addFiles([file('a')]);
  await draft.send(refuse);
  const again = draft.send(refuse);
  // Sending again empties the list of returned texts. Were 'Look' still on it, 'Looks good?' would
  // count as beginning with it, and the field would end up as 'Look', 'Look' and 's good?'.
  draft.write('Looks good?');
  await again;
  expect(draft.getState().text).toBe('Look\nLooks good?');
});

test('one of several files that is refused is named, as the others wait behind it', async () => {
  const draft = createDraft();
  // The name is put in front for an `ApiError` alone, and while more than one file is in the
  // draft. 'b' is not tried after it.
  vi.mocked(api.upload).mockRejectedValueOnce(new ApiError(413, 'Too large.'));
  draft.addFiles([file('a'), file('b')]);
  await draft.send(async () => undefined);
  expect(draft.getState().error).toBe('a: Too large.');
});

test('a recording that could not be sent waits for another try', async () => {
  const draft = createDraft();
  const deliver = vi.fn<Deliver>(async () => undefined).mockRejectedValueOnce(new Error('offline'));
  const recording = file('voice.webm');
  await draft.sendVoice(recording, deliver);
  expect(draft.getState()).toMatchObject({ uploading: false, unsentVoice: { recording } });
  await draft.sendVoice(recording, deliver);
  expect(draft.getState().unsentVoice).toBeNull();

  // Hands the resolver out of the promise, so that the test can decide later whether the message
  // arrived.
  let tell: (arrived: boolean) => void = () => undefined;
  const arrived = new Promise<boolean>((resolve) => {
    tell = resolve;
  });
  deliver.mockRejectedValueOnce(new UnsureDelivery(null, arrived));
  await draft.sendVoice(recording, deliver);
  // While the outcome is open the recording stays visible but is marked unsure, and `sendVoice`
  // returns at once if given the same one. It goes away when the answer is yes.
  expect(draft.getState().unsentVoice).not.toBeNull();
  tell(true);
  await vi.waitFor(() => expect(draft.getState().unsentVoice).toBeNull());
});

test('a voice message alone answers what it was recorded for, also at another try', async () => {
  const draft = createDraft();
  const deliver = vi.fn<Deliver>(async () => undefined);
  vi.mocked(api.upload).mockRejectedValueOnce(new Error('offline'));
  draft.reply(message);
  const recording = file('voice.webm');
  // `sendVoice` takes the reply out of the draft before its first await. The text written on the
  // next line therefore goes out with a reply of `null`, although the recording is still
  // uploading.
  const sending = draft.sendVoice(recording, deliver);
  draft.write('Who brings bread?');
  await draft.send(deliver);
  await sending;
  draft.write('And salt?');
  await draft.send(deliver);
  const other = { ...message, id: 8 };
  draft.reply(other);
  // The draft now answers message 8, but this same recording was tried before and remembers 7. It
  // goes out with 7, and the newer choice stays in the draft for the next text.
  await draft.sendVoice(recording, deliver);
  expect(sent(deliver)).toEqual([
    ['Who brings bread?', undefined, null],
    ['And salt?', undefined, null],
    ['', 'Voice message', 7],
  ]);
  expect(draft.getState().replyTo).toBe(other);
});

test('texts go on beside an upload, which ends when its file is taken out', async () => {
  const draft = createDraft();
  const deliver = vi.fn<Deliver>(async () => undefined);
  // An upload that ends in no other way than by being aborted, with the signal's reason as its
  // error. The draft takes such an error as a file that was removed, not as a failure.
  vi.mocked(api.upload).mockImplementation(
    (_file, _onProgress, signal) =>
      new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  );
  draft.write('With it');
  draft.addFiles([file('a')]);
  const sending = draft.send(deliver);
  draft.write('Meanwhile');
  await draft.send(deliver);
  expect(sent(deliver)).toEqual([['Meanwhile', undefined, null]]);
  // The batch was fixed when send was pressed, so this file is not part of it. It stands behind
  // 'a' in the list, which is why index 0 below is still the one being uploaded.
  draft.addFiles([file('later')]);

  draft.removeFile(draft.getState().files[0]?.id ?? '');
  await sending;
  expect(deliver).toHaveBeenCalledTimes(1);
  // With every file of the batch gone, the words had nothing to go with. They return without an
  // error.
  expect(draft.getState()).toMatchObject({ text: 'With it', uploading: false, error: null });
  expect(draft.getState().files.map(({ name }) => name)).toEqual(['later']);

  draft.write('');
  draft.reply(message);
  // This batch has a reply but no words. Once another text is in the field, nothing is given back:
  // the reply would otherwise attach itself to 'Something else'.
  const sendingAlone = draft.send(deliver);
  draft.write('Something else');
  draft.removeFile(draft.getState().files[0]?.id ?? '');
  await sendingAlone;
  expect(draft.getState()).toMatchObject({ text: 'Something else', replyTo: null });
});

test('a file taken out as the line broke under it takes no other along', async () => {
  const draft = createDraft();
  draft.addFiles([file('a'), file('b')]);
  await draft.send(async () => {
    // Takes out 'a' while it is being delivered. When its arrival is confirmed, the draft removes
    // it by id once more, which finds nothing and must not touch 'b'.
    draft.removeFile(draft.getState().files[0]?.id ?? '');
    throw new UnsureDelivery(null, Promise.resolve(true));
  });
  // A timer fires after all promise callbacks queued so far, so the whole chain behind the settled
  // promise has run by then.
  await new Promise((resolve) => setTimeout(resolve));
  expect(draft.getState().files.map(({ name }) => name)).toEqual(['b']);
});

test.each([
  ['and was alone needs no word', ['a'], null],
  [
    'says so where it leaves others behind',
    ['a', 'b'],
    'The connection was lost, and not all files were sent.',
  ],
])('a file that arrived as the line broke %s', async (_name, names, error) => {
  const draft = createDraft();
  draft.addFiles(names.map((name) => file(name)));
  // The loop stops at the first file, whose arrival is confirmed later. With 'a' and 'b', 'b' was
  // never tried and stays behind, which the error has to explain. With 'a' alone nothing is left
  // to explain.
  await draft.send(() => Promise.reject(new UnsureDelivery(null, Promise.resolve(true))));
  await new Promise((resolve) => setTimeout(resolve));
  expect(draft.getState().files.map(({ name }) => name)).toEqual(names.slice(1));
  expect(draft.getState().error).toBe(error);
});

test('files and a voice message go out side by side, each once and with its own words', async () => {
  const draft = createDraft();
  const deliver = vi.fn<Deliver>(async () => undefined);
  // Holds the resolver of each upload by file name, so that uploads can be finished in another
  // order than they began.
  const finish = new Map<string, () => void>();
  vi.mocked(api.upload).mockImplementation(
    ({ name, type, size }) =>
      new Promise((resolve) => finish.set(name, () => resolve({ url: `/up/${name}`, name, type, size }))),
  );
  const voice = ['', 'Voice message', null];
  draft.addFiles([file('a')]);
  const sendingFile = draft.send(deliver);
  const sendingVoice = draft.sendVoice(file('first'), deliver);
  finish.get('first')?.();
  await sendingVoice;
  // 'a' is already on its way and does not count as waiting, so these words go out at once as a
  // plain text.
  draft.write('Meanwhile');
  void draft.send(deliver);
  expect(sent(deliver)).toEqual([voice, ['Meanwhile', undefined, null]]);
  finish.get('a')?.();
  await sendingFile;
  expect(sent(deliver).slice(2)).toEqual([['', 'a', null]]);

  void draft.sendVoice(file('second'), deliver);
  draft.addFiles([file('b')]);
  draft.write('Look');
  void draft.send(deliver);
  // What is said of a file that is added meanwhile does not go ahead without it.
  draft.addFiles([file('c')]);
  draft.write('And this');
  void draft.send(deliver);
  // 'c' finishes before 'b', and its message goes out first: each press of send is a batch of its
  // own with its own words. `uploading` stays true as long as a file of any batch is still
  // sending.
  finish.get('c')?.();
  await vi.waitFor(() => expect(sent(deliver).slice(3)).toEqual([['And this', 'c', null]]));
  expect(draft.getState().uploading).toBe(true);
  finish.get('b')?.();
  await vi.waitFor(() => expect(draft.getState().uploading).toBe(false));
  expect(sent(deliver).slice(4)).toEqual([['Look', 'b', null]]);
});

test('refused texts come back in their order, before anything newer, and outlast it', async () => {
  const draft = createDraft();
  const refuse: ((error: Error) => void)[] = [];
  const deliver: Deliver = () => new Promise((_, reject) => refuse.push(reject));
  draft.reply(message);
  for (const text of ['one', 'two']) {
    draft.write(text);
    void draft.send(deliver);
  }
  expect(draft.getState()).toMatchObject({ text: '', replyTo: null });
  // 'on' is also how 'one' begins. The first refusal gives 'one' and 'on'. The second cuts 'one'
  // off the front, finds 'on' as the newer part, and puts 'two' between them.
  draft.write('on');
  for (const reject of refuse) reject(new Error('No.'));
  await vi.waitFor(() => expect(draft.getState().text).toBe('one\ntwo\non'));
  expect(draft.getState()).toMatchObject({ error: 'No.', replyTo: message });
  // Cuts this from the end and leaves the refused texts before it. Their reply stays while any
  // text is left, and goes with the last of it.
  draft.takeOut('on');
  expect(draft.getState()).toMatchObject({ text: 'one\ntwo', replyTo: message });
  draft.takeOut('one\ntwo');
  expect(draft.getState()).toMatchObject({ text: '', replyTo: null });
});

test.each([
  ['arrived after all is taken out of the field again', true, { text: 'and more', error: null }],
  [
    'did not arrive stays there',
    false,
    { text: 'Hello\nand more', error: 'The connection was lost, and the message was not sent.' },
  ],
])('a message that %s, and until then nothing else is sent', async (_name, hasArrived, left) => {
  const draft = createDraft();
  let tell: (arrived: boolean) => void = () => undefined;
  const arrived = new Promise<boolean>((resolve) => {
    tell = resolve;
  });
  draft.write('Hello');
  await draft.send(() => Promise.reject(new UnsureDelivery(null, arrived)));
  draft.write('Hello\nand more');
  const deliver = vi.fn<Deliver>(async () => undefined);
  // `send` returns at once while a message is in doubt, as its words stand in the field and would
  // go out twice. `sendMedia` waits instead, and delivers as soon as the doubt is settled either
  // way.
  await draft.send(deliver);
  void draft.sendMedia({ url: '/gif', type: 'image/gif', name: 'clap' }, deliver);
  expect(deliver).not.toHaveBeenCalled();
  tell(hasArrived);
  await vi.waitFor(() => expect(sent(deliver)).toEqual([['', 'clap', null]]));
  expect(draft.getState()).toMatchObject(left);
  await draft.send(deliver);
  expect(sent(deliver).slice(1)).toEqual([[left.text, undefined, null]]);
});

test('a second answer to a message stays one when the first turns out to have arrived', async () => {
  const draft = createDraft();
  draft.reply(message);
  draft.write('Yes');
  await draft.send(async () => {
    // Chooses the same message again while the first answer is under way. An arrival normally
    // clears a reply with the same id, so the draft then has to forget the reply of the first
    // answer, or 'And no' would lose its own.
    draft.reply(message);
    draft.write('And no');
    throw new UnsureDelivery(null, Promise.resolve(true));
  });
  await vi.waitFor(() => expect(draft.getState()).toMatchObject({ text: 'And no', replyTo: message }));
});

test('a GIF that is refused can be sent again, until something else is said', async () => {
  const draft = createDraft();
  const clap = { url: '/gif', type: 'image/gif', name: 'clap' };
  const refuse = () => Promise.reject(new Error('Slow down.'));
  await draft.sendMedia(clap, refuse);
  expect(draft.getState()).toMatchObject({ error: 'Slow down.', unsentMedia: [clap] });
  draft.write('Bravo');
  // Sending clears the error, and a change of the error while the list of unsent GIFs stays the
  // same empties that list. The new refusal reads the same as the old one, but no longer belongs
  // to the GIF.
  await draft.send(refuse);
  expect(draft.getState()).toMatchObject({ error: 'Slow down.', unsentMedia: [] });
});

test('a page that goes away keeps every text that may not have arrived, and asks about files', async () => {
  const draft = draftFor('photos');
  const kept = () => JSON.parse(sessionStorage.getItem('velmora:drafts') ?? '{}').ada.photos;
  // `dispatchEvent` returns false when a listener has prevented the default, which is how a page
  // asks before it closes. So true here means that it asks.
  const asks = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  let arrive = () => {};
  draft.write('On its way');
  const sending = draft.send(
    () =>
      new Promise((resolve) => {
        arrive = resolve;
      }),
  );
  draft.write('Half a');
  // A phone ends pages that are out of sight without a further word.
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  expect(kept()).toBe('On its way\nHalf a');
  arrive();
  await sending;
  // The words leave the set of those under way before the count of sendings falls. That fall
  // triggers the storing, so what is stored no longer holds them.
  expect(kept()).toBe('Half a');
  hidden.mockRestore();
  // Whoever duplicates the tab once they have sent the rest would find it there.
  await draft.send(async () => undefined);
  expect(kept()).toBeUndefined();

  draft.write('Tomorrow');
  // Text alone does not make the page ask, since it is kept; a file does, as the end of this test
  // shows.
  expect(asks()).toBe(false);
  expect(kept()).toBe('Tomorrow');
  // By "Send later", which nobody wants to be posted now.
  draft.takeOut('Tomorrow');
  expect(kept()).toBeUndefined();
  draft.addFiles([file('a')]);
  expect(asks()).toBe(true);
});

test('a half-written poll is there again on the next page', async () => {
  const poll = { question: 'Supper?', allowAdd: false, options: [], minutes: 60 };
  draftFor('memes').poll.current = poll;
  window.dispatchEvent(new Event('pagehide'));
  // Loading the modules anew gives an empty map of drafts, as on a new page, while the browser
  // storage stays. The new auth store must be given the same person again, or the poll would not
  // be found.
  vi.resetModules();
  const { useAuthStore: nextAuth } = await import('@/core/auth/authStore');
  nextAuth.setState({ user: useAuthStore.getState().user });
  const next = await import('./draft');
  expect(next.draftFor('memes').poll.current).toEqual(poll);
});

test('a recording and files are there again for whoever was signed out by a new password', async () => {
  const recording = new File(['sound'], 'voice-message.webm', { type: 'audio/webm' });
  const unsent = { recording, reason: 'Stopped as you left', isUntried: true };
  const { draftFor: before } = await openPage();
  before('talk').keepVoice(unsent);
  before('talk').addFiles([file('shot')]);
  before('talk').changeFile(before('talk').getState().files[0]?.id ?? '', { description: 'My desk' });
  // The stub from `beforeEach` sits on the `api` of the first module instance. This page has its
  // own, whose upload is made to hang so that the recording is still on its way when the session
  // ends.
  vi.spyOn((await import('@/core/api/api')).api, 'upload').mockReturnValue(new Promise(() => undefined));
  before('plans').reply(message);
  void before('plans').sendVoice(recording, vi.fn());
  // Neither this nor the next is a real `File`: they carry a name, type and size but no content
  // that could be read.
  before('films').addFiles([{ name: 'ferry.mp4', type: 'video/mp4', size: 2 ** 23 } as File]);
  before('memes').addFiles([{ name: 'unreadable.png', type: 'image/png', size: 9 } as File]);
  await (await import('@/core/auth/sessionEnd')).runSessionEndJobs();
  window.dispatchEvent(new Event('pagehide'));

  // Ben opens the same place first. Had he used up what was kept, the checks for Ada below would
  // fail.
  const ben = (await openPage('ben')).draftFor('talk');
  const { getState } = (await openPage()).draftFor('talk');
  await vi.waitFor(() => expect(getState().unsentVoice).toMatchObject({ ...unsent, recording: {} }));
  const { name, type, size } = getState().unsentVoice?.recording ?? {};
  expect([name, type, size]).toEqual([recording.name, recording.type, recording.size]);
  const plans = (await import('./draft')).draftFor('plans');
  await vi.waitFor(() => expect(plans.getState().unsentVoice?.recording.size).toBe(recording.size));
  // While it was uploading, the recording's reply was held apart from the draft's own, and it is
  // stored along with it.
  expect(plans.getState().unsentVoice?.replyTo?.id).toBe(message.id);
  await vi.waitFor(() => expect(getState().files).toMatchObject([{ name: 'shot', description: 'My desk' }]));
  expect(ben.getState()).toMatchObject({ unsentVoice: null, files: [] });
  // Sent or discarded from there, they do not come back.
  expect(JSON.stringify(sessionStorage)).not.toMatch('voice-message|shot');
  // There was no room for the one, and the other has gone from its folder.
  expect(JSON.stringify(sessionStorage)).toMatch(/ferry.mp4.*unreadable.png/);
});

test('files that were discarded by logging out do not go out with the next message', async () => {
  (await openPage()).draftFor('talk').addFiles([file('wrong')]);
  // With neither a user nor an error left, the job returns before it stores anything. A session
  // that ends by itself would leave an error and have its files kept.
  (await import('@/core/auth/authStore')).useAuthStore.setState({ user: null, error: null });
  await (await import('@/core/auth/sessionEnd')).runSessionEndJobs();
  expect(JSON.stringify(sessionStorage)).not.toMatch('wrong');
});

const never = new Promise<never>(() => undefined);
const unsure = () => Promise.reject(new UnsureDelivery(null, never));
/**
 * Has the same words as the text sent below, and was loaded before it. A message 'Yes' with id 7
 * is therefore the new one, while one with id 6 proves nothing.
 */
const said = { id: 6, authorId: 'ada', content: 'Yes' } as MessageRecord;
test.each([
  ['was on its way and arrived', () => never, 7, { text: 'Half a', error: null }],
  ['was on its way and did not arrive', () => never, 6, { text: 'Yes\nHalf a', error: NOT_ARRIVED }],
  ['may have been lost and was not', unsure, 7, { text: 'Half a', error: null }],
])('a reload sends nothing twice that %s, and answers the same message', async (_, deliver, id, left) => {
  const later = { id: 9, authorId: 'bob', content: 'Hm' } as MessageRecord;
  // The server is not back yet when it is first asked, and others have written pages since.
  const fetchPage = vi.fn(async (before?: number) => (before ? [{ ...said, id }] : [later]));
  const history = { loaded: () => [said], fetchPage };
  const before = createDraft(false, history);
  before.write('Yes');
  void before.send(deliver);
  // Gives a rejected delivery time to put 'Yes' back into the field. One that hangs leaves the
  // field empty, so the next line joins whatever is there with 'Half a'. Either way `unsentText`
  // yields 'Yes' and 'Half a'.
  await Promise.resolve();
  before.write([before.getState().text, 'Half a'].filter(Boolean).join('\n'));
  // Chosen after 'Yes' was sent, so it belongs to what is written now. It has to survive whichever
  // way the search ends.
  before.reply(message);

  vi.useFakeTimers();
  fetchPage.mockRejectedValueOnce(new TypeError('No line.'));
  const after = createDraft(false, history);
  after.restore(before.unsentText(), before.unsentRest());
  const next = vi.fn<Deliver>(async () => undefined);
  await after.send(next);
  expect(next).not.toHaveBeenCalled();
  // Lets the retry after the failed first request run without real waiting. Until then the
  // restored draft refuses to send.
  await vi.advanceTimersByTimeAsync(2000);
  vi.useRealTimers();
  expect(after.getState()).toMatchObject(left);
  await after.send(next);
  expect(sent(next)).toEqual([[left.text, undefined, message.id]]);
});

test.each([
  ['was refused', () => Promise.reject(new Error('Slow down.')), 5],
  ['was on its way', () => never, 5],
  ['was on its way and arrived', () => never, 7],
])('a GIF that %s before a reload can be sent again unless it is there', async (_, deliver, id) => {
  const clap = { url: '/gif', type: 'image/gif', name: 'clap' };
  const gif = { id, authorId: 'ada', content: '', attachmentUrl: clap.url } as MessageRecord;
  const history = { loaded: () => [said], fetchPage: async () => [gif] };
  const before = createDraft(false, history);
  void before.sendMedia(clap, deliver);
  await new Promise((resolve) => setTimeout(resolve));
  const after = createDraft(false, history);
  after.restore(before.unsentText(), before.unsentRest());
  // The GIF has no words, so it is recognised by its address. Found with id 5 it is an older post
  // of the same GIF, because message 6 was loaded before sending; with id 7 it has arrived.
  const left = id > said.id ? { error: null, unsentMedia: [] } : { unsentMedia: [clap] };
  await vi.waitFor(() => expect(after.getState()).toMatchObject({ text: '', ...left }));
});

test('lost GIFs can be sent again, whatever comes out later about words sent after them', async () => {
  const gifs = ['clap', 'wave'].map((name) => ({ url: `/${name}`, type: 'image/gif', name }));
  const draft = createDraft();
  let tell: (arrived: boolean) => void = () => undefined;
  const arrived = new Promise<boolean>((resolve) => {
    tell = resolve;
  });
  draft.write('Bravo');
  await Promise.all([
    ...gifs.map((gif) =>
      draft.sendMedia(gif, () => Promise.reject(new UnsureDelivery(null, Promise.resolve(false)))),
    ),
    draft.send(() => Promise.reject(new UnsureDelivery(null, arrived))),
  ]);
  await new Promise((resolve) => setTimeout(resolve));
  // A later change of the error would empty the list of unsent GIFs. The draft therefore holds
  // lost GIFs back until every other doubt is settled, and lists them after the words have had
  // their say.
  tell(false);
  await new Promise((resolve) => setTimeout(resolve));
  expect(draft.getState()).toMatchObject({ text: 'Bravo', error: NOT_ARRIVED, unsentMedia: gifs });
});

test('a lost GIF can be sent again beside files of which only the first has arrived', async () => {
  const gif = { url: '/clap', type: 'image/gif', name: 'clap' };
  const draft = createDraft();
  draft.addFiles([file('a'), file('b')]);
  const breakUnder = (arrived: boolean) => () =>
    Promise.reject(new UnsureDelivery(null, Promise.resolve(arrived)));
  await Promise.all([draft.send(breakUnder(true)), draft.sendMedia(gif, breakUnder(false))]);
  await new Promise((resolve) => setTimeout(resolve));
  // 'b' was left behind, which would normally be said in the error. That is left out while an
  // error stands, since replacing it would take the GIF off the list.
  expect(draft.getState()).toMatchObject({ files: [{ name: 'b' }], unsentMedia: [gif] });
});

test('an answer that had arrived by a reload takes along whom it answers', async () => {
  const history = { loaded: () => [message], fetchPage: async () => [{ ...said, id: 8 }] };
  const before = createDraft(false, history);
  before.write('Yes');
  before.reply(message);
  void before.send(unsure);
  await vi.waitFor(() => expect(before.getState().replyTo).toBe(message));
  const after = createDraft(false, history);
  after.restore(before.unsentText(), before.unsentRest());
  // The restored reply has been through JSON and is no longer the same object, so it is matched by
  // id with the answer that was found as message 8.
  await vi.waitFor(() => expect(after.getState()).toMatchObject({ text: '', replyTo: null }));
});

/** In a tab of its own. */
async function openPage(id = 'ada') {
  vi.resetModules();
  const { useAuthStore: auth } = await import('@/core/auth/authStore');
  auth.setState({ user: { id } as CurrentUser });
  return import('./draft');
}

test.each([
  ['found in the next tab when its own was closed too early', 'closed', () => never, 'Yes\nHalf a'],
  ['not found there once it has arrived', 'closed', async () => undefined, ''],
  ['found only in its own tab after a reload', 'reloaded', () => never, ''],
])('a sent text is %s', async (_, end, deliver, found) => {
  sessionStorage.clear();
  const before = (await openPage()).draftFor('talk');
  before.write('Yes');
  void before.send(deliver);
  // Lets a delivery that succeeds at once finish, so that in that case nothing is in doubt when
  // the page goes away.
  await Promise.resolve();
  before.write('Half a');
  window.dispatchEvent(new Event('pagehide'));
  // Browsers also call a page hidden that is gone.
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  hidden.mockRestore();
  if (end === 'reloaded') expect((await openPage()).draftFor('talk').getState().text).toBe('Yes\nHalf a');
  // Session storage belongs to one tab. Emptying it stands for opening another, where only what
  // was left outside that tab can be found.
  sessionStorage.clear();
  // Somebody else on the same device neither gets it nor loses it.
  expect((await openPage('ben')).draftFor('talk').getState().text).toBe('');
  sessionStorage.clear();
  expect((await openPage()).draftFor('talk').getState().text).toBe(found);
  sessionStorage.clear();
  // What the tab before took over is gone, so a text turns up in one further tab at most.
  expect((await openPage()).draftFor('talk').getState().text).toBe('');
});

test.each([
  ['the desktop app is started anew, such as for an update', () => vi.stubGlobal('velmora', {})],
  [
    'a phone has ended the installed page',
    () => {
      vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('iPhone');
      vi.stubGlobal('matchMedia', () => ({ matches: true }));
    },
  ],
])('a half-written text is there again when %s', async (_, install) => {
  install();
  sessionStorage.clear();
  (await openPage()).draftFor('talk').write('Half a');
  window.dispatchEvent(new Event('pagehide'));
  // The stubs are undone before the next page opens: it is the page being left that decides to
  // keep the text.
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  sessionStorage.clear();
  expect((await openPage()).draftFor('talk').getState().text).toBe('Half a');
});

test('a text that is too long is not even tried', async () => {
  const draft = createDraft();
  const deliver = vi.fn<Deliver>(async () => undefined);
  // One character over the limit. The refusal comes before the field is emptied, so the text
  // stays; 4000 exactly goes out.
  draft.write('x'.repeat(4001));
  await draft.send(deliver);
  expect(draft.getState()).toMatchObject({ text: 'x'.repeat(4001), error: expect.stringContaining('4,000') });
  draft.write('x'.repeat(4000));
  await draft.send(deliver);
  expect(deliver).toHaveBeenCalledTimes(1);
});

test('files that cannot be sent are refused aloud, the others stay', () => {
  const draft = createDraft(true);
  // The limit itself still fits. Of three files chosen one is empty, hence 'One of the files'; a
  // single choice would read 'The file is empty.'
  draft.addFiles([file('fits', MAX_UPLOAD_BYTES), file('big', MAX_UPLOAD_BYTES + 1), file('empty', 0)]);
  expect(draft.getState().files.map(({ name }) => name)).toEqual(['fits']);
  expect(draft.getState().error).toBe('1 file(s) exceed the 1 GB limit. One of the files is empty.');
});

test.each([
  ['@', { kind: 'mention', query: '', start: 0 }],
  ['hi @Bo', { kind: 'mention', query: 'Bo', start: 3 }],
  ['me@exam', null],
  ['/n', { kind: 'command', query: 'n', start: 0 }],
  ['say /n', null],
  ['/play song', null],
])('typing %j offers %j', (text, trigger) => {
  expect(typedTrigger(text)).toEqual(trigger);
});

test('completions are found by every name, and only who may be mentioned is offered', () => {
  // 'skip' does not begin with n, so it is found by another of its names.
  expect(findMusicCommands((word) => word.startsWith('n'))).toEqual(['skip', 'nowplaying']);
  expect(findMusicCommands((word) => word.startsWith('x'))).toEqual([]);
  const roles = [
    { id: 'r1', name: 'Evening choir', mentionable: true },
    { id: 'r2', name: 'Eve hosts', mentionable: false },
  ] as Role[];
  const people = new Map(
    Array.from({ length: 12 }, (_, n) => {
      const person = { id: `${n}`, userName: `user${n}`, displayName: `Eve ${n}`, isBot: n === 0, roles };
      return [person.id, person as ServerMember];
    }),
  );
  const found = (canMentionAll: boolean) =>
    mentionCandidates('EVE', people, canMentionAll).map(({ id }) => id);
  // Person 0 is a bot and left out. People stop after six although eleven match, so that roles
  // still find a place behind them. 'Eve hosts' may not be mentioned by everybody and appears only
  // with `canMentionAll`.
  expect(found(false)).toEqual(['everyone', '1', '2', '3', '4', '5', '6', 'r1']);
  expect(found(true).slice(-2)).toEqual(['r1', 'r2']);
});
