/*
 * Breaks the fake connection in the middle of sending, deleting or changing something, and checks
 * what its author is left with once it is known whether that arrived. The call under test loses
 * the line and throws, the test looks at the state in between, and then the line comes back and a
 * mocked history decides the outcome. The fake hub and the stores are shared by the tests, so a
 * signed-in user, one old message and a started hub are set up before each of them.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { assuredDelivery, type Deliver } from '@/core/messages/assuredDelivery';
import { NOT_ARRIVED, UnsureDelivery } from '@/core/messages/UnsureDelivery';
import { directDelivery } from '@/core/social/directDelivery';
import { useSocialStore } from '@/core/social/socialStore';
import type { ChatMessage } from '@/core/wire/messages';
import type { CurrentUser } from '@/core/wire/people';
import type { DirectMessage } from '@/core/wire/social';
import { channelSource } from '../channelSource';
import { assuredEdit } from '../messages/assuredEdit';
import { assuredRemoval } from '../messages/assuredRemoval';
import { createDraft } from './draft';

// The code under test thus connects to the very module that the tests import, so that losing the
// line here is felt there.
vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

/**
 * The message with id 1 is an hour old and the others are from now. Their words may be equal, so
 * age and id are all that tells an earlier “Soup?” from the one just sent.
 */
const message = (id: number, content: string) =>
  ({
    ...{ id, content, authorId: 'ada', attachmentUrl: null },
    createdAt: new Date(Date.now() - (id === 1 ? 3_600_000 : 0)).toISOString(),
  }) as DirectMessage;

beforeEach(async () => {
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  useSocialStore.setState({ dmMessages: { talk: [message(1, 'Soup?')] } });
  await fakeHub.start();
});

const older = [message(1, 'Soup?')];
// Each case gives what was loaded before sending, what the server got besides the old message, and
// the text that is left in the field at the end.
test.each([
  ['stays, when only an older message says the same', older, [], 'Soup?'],
  ['stays, when that was not loaded yet', undefined, [], 'Soup?'],
  ['goes, when it turns out to have arrived', older, [message(2, 'Soup?')], ''],
  ['goes, when it arrived before anything was loaded', undefined, [message(2, 'Soup?')], ''],
])('a text that the connection broke under comes back, and %s', async (_name, loaded, arrived, left) => {
  useSocialStore.setState({ dmMessages: loaded ? { talk: loaded } : {} });
  // The line is gone before the call fails, so the sender cannot tell whether the server had heard
  // it.
  fakeHub.answer = () => {
    fakeHub.lose();
    throw new Error('closed');
  };
  const draft = createDraft();
  draft.write('Soup?');
  await draft.send(directDelivery('talk'));
  // The words are back in the field before anyone knows whether they arrived.
  expect(draft.getState()).toMatchObject({ text: 'Soup?', error: expect.any(String) });

  const messages = [...older, ...arrived];
  // Pages backwards as the server does: without an id to start from, 9 lies above both ids and
  // everything is returned; before 2, only the old message is.
  vi.spyOn(api, 'dmHistory').mockImplementation(async (_id, before) =>
    messages.filter(({ id }) => id < (before ?? 9)),
  );
  fakeHub.comeBack();
  useSocialStore.setState({ dmMessages: { talk: messages } });
  await vi.waitFor(() =>
    expect(draft.getState()).toMatchObject({ text: left, error: left ? NOT_ARRIVED : null }),
  );
});

// Both cases begin without a line and differ in when the post fails: at once, or after 5 ms. Only
// the later failure leaves it open whether the text arrived.
test.each([
  ['is down has not arrived', () => Promise.reject(new Error('down')), false],
  [
    'comes up and breaks again may have',
    () => new Promise<void>((_, reject) => setTimeout(() => reject(new Error('closed')), 5)),
    true,
  ],
])('a text sent while the line %s', async (_, post, isUnsure) => {
  fakeHub.lose();
  const deliver = assuredDelivery({ loaded: () => [], fetchPage: async () => [] }, post);
  const error = await deliver('Soup?', null, null).catch((reason) => reason);
  expect(error instanceof UnsureDelivery).toBe(isUnsure);
});

// The history holds a poll that asks “Soup?”. Whoever asked “Stew?” finds no counterpart there and
// has to hear of a failure.
test.each([
  ['arrived', 'Soup?', true],
  ['was lost', 'Stew?', false],
])('whoever creates a poll waits to hear that it %s', async (_name, question, hasArrived) => {
  fakeHub.answer = () => {
    fakeHub.lose();
    throw new Error('closed');
  };
  // Nothing is loaded, so the poll can only be found by asking the history.
  useChatStore.setState({ messages: { plans: [] } });
  const poll = {
    id: 2,
    authorId: 'ada',
    content: '',
    attachmentUrl: null,
    poll: { question: 'Soup?' },
  } as ChatMessage;
  // The poll has id 2: it is on the first page, as 9 > 2, while a page before 2 is empty and ends
  // the search.
  vi.spyOn(api, 'history').mockImplementation(async (_id, before) => ((before ?? 9) > 2 ? [poll] : []));
  // Both outcomes become a boolean at once, so that a rejection is handled even if it comes before
  // the test awaits it.
  const isCreated = channelSource('plans')
    .createPoll(question, ['Yes', 'No'], false, null)
    .then(
      () => true,
      () => false,
    );
  // The failure is heard before the line is back.
  await new Promise((resolve) => setTimeout(resolve));
  fakeHub.comeBack();
  expect(await isCreated).toBe(hasArrived);
});

test.each([
  ['had arrived', true],
  ['was discarded', false],
])(
  'a recording that %s is not offered again, nor sent again meanwhile, and ends its reply',
  async (_, hasArrived) => {
    vi.spyOn(api, 'upload').mockResolvedValue({ url: '/u/1', type: 'audio/webm', size: 1, name: 'voice' });
    let arrive = (_: boolean) => {};
    // Settled by hand further down, so that the test can look at the draft while the outcome is
    // still open.
    const arrived = new Promise<boolean>((resolve) => {
      arrive = resolve;
    });
    const draft = createDraft();
    draft.reply(message(1, 'Soup?'));
    const recording = new File(['la'], 'voice.webm');
    await draft.sendVoice(recording, async () => {
      throw new UnsureDelivery(new Error('closed'), arrived);
    });
    const again = vi.fn<Deliver>();
    // The same recording must not go out twice while the first attempt may yet turn out to have
    // arrived. It stays in the draft meanwhile.
    await draft.sendVoice(recording, again);
    expect(again).not.toHaveBeenCalled();
    expect(draft.getState().unsentVoice?.recording).toBe(recording);
    // Discarded while the answer is pending: the news that it did not arrive must not bring the
    // recording back.
    if (!hasArrived) draft.keepVoice(null);
    arrive(hasArrived);
    // A timeout runs after the pending promise callbacks, so the draft has heard the answer by
    // then.
    await new Promise((resolve) => setTimeout(resolve));
    expect(draft.getState()).toMatchObject({ unsentVoice: null, replyTo: null });
  },
);

/**
 * A function rather than one shared promise, so that each rejection only comes into being when
 * something is there to handle it.
 */
const refuse = () => Promise.reject(new Error('Refused.'));
// The second attempt decides first. If it is refused, the history does: with only message 1 left,
// message 2 is gone after all; with 2 still there, the refusal was real.
test.each([
  ['had not heard it', async () => undefined, [], true],
  ['had', refuse, [{ id: 1 }], true],
  ['refuses it', refuse, [{ id: 2 }], false],
])(
  'a message deleted as the line breaks is gone once that is back, or its author is told, if the server %s',
  async (_, again, left, isGone) => {
    // Only the first call breaks the line. Those after it answer as the case says.
    const remove = vi.fn<() => Promise<void>>(again).mockImplementationOnce(async () => {
      fakeHub.lose();
      throw new Error('closed');
    });
    const history = { loaded: () => undefined, fetchPage: async () => left as ChatMessage[] };
    const removal = assuredRemoval({ remove, history }, 2).then(
      () => true,
      () => false,
    );
    await new Promise((resolve) => setTimeout(resolve));
    // While the line is down, there is no second attempt.
    expect(remove).toHaveBeenCalledOnce();
    fakeHub.comeBack();
    expect(await removal).toBe(isGone);
    expect(remove).toHaveBeenCalledTimes(2);
  },
);

// What the message says once the line is back settles it: “Soup at nine” is the change that was
// asked for, “Soup at seven” is not.
test.each([
  ['as the line breaks', 'is not taken for lost', 'Soup at nine', true],
  ['as the line breaks', 'comes back to its author', 'Soup at seven', false],
  ['on a lost line', 'comes back to its author', 'Soup at seven', false],
])('a change to a message %s %s if that then says “%s”', async (when, _, content, isSaved) => {
  // Here the line is already lost before the change is tried, whereas in the other cases the
  // change itself loses it.
  if (when === 'on a lost line') fakeHub.lose();
  const edit = async () => {
    fakeHub.lose();
    throw new Error('closed');
  };
  const history = { loaded: () => undefined, fetchPage: async () => [{ id: 2, content }] as ChatMessage[] };
  const settled = vi.fn();
  void assuredEdit({ edit, history }, 2, 'Soup at nine').then(
    () => settled(true),
    () => settled(false),
  );
  await new Promise((resolve) => setTimeout(resolve));
  // Neither success nor failure is reported before the line is back.
  expect(settled).not.toHaveBeenCalled();
  fakeHub.comeBack();
  await vi.waitFor(() => expect(settled).toHaveBeenCalledWith(isSaved));
});
