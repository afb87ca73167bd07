// @vitest-environment node
import { afterAll, expect, test } from 'vitest';
import { firstChannel, next, startServer } from './testServer';

const { app, signIn } = await startServer(afterAll);
const [ada, ben] = [await signIn('ada'), await signIn('ben')];
const [adaId, benId] = [ada.user.id, ben.user.id];
const { channel } = await firstChannel(ada);

/**
 * Both join the channel, so that Ben's connection hears what Ada does there.
 */
async function bothHubs() {
  const hubs = [await ada.openHub(), await ben.openHub()] as const;
  for (const hub of hubs) await hub.invoke('JoinChannel', channel.id);
  return hubs;
}

test('votes, added options and edits reach everybody, until the poll ends', async () => {
  const [adaHub, benHub] = await bothHubs();
  // Listening starts before the call, or the event could arrive before anybody waits for it.
  const posted = next(benHub, 'MessageReceived');
  await adaHub.invoke('CreatePoll', channel.id, ' Supper? ', ['Soup', 'Tacos', 'Pie'], true, 60);
  const { poll } = await posted;
  if (!poll) throw new Error('No poll');
  const [soup, tacos, pie] = poll.options.map(({ id }) => id);
  // Whoever acts, the change is read from Ben's connection, so each step also shows that it
  // reached him.
  const act = async (hub: typeof adaHub, method: string, ...args: unknown[]) => {
    const change = next(benHub, 'PollUpdated');
    await hub.invoke(method, poll.id, ...args);
    return (await change).poll;
  };
  // One list of voters for each option, in the order of the options.
  const votes = ({ options }: typeof poll) => options.map(({ voterIds }) => voterIds);

  await act(benHub, 'VotePoll', soup);
  expect(votes(await act(adaHub, 'VotePoll', tacos))).toEqual([[benId], [adaId], []]);
  // The poll takes one choice: Ben's vote leaves the soup when he picks tacos. Picking tacos again
  // takes it back, and only Ada's vote is left.
  expect(votes(await act(benHub, 'VotePoll', tacos))).toEqual([[], [adaId, benId], []]);
  expect(await act(benHub, 'VotePoll', tacos)).toMatchObject({ totalVotes: 1 });

  await act(benHub, 'AddPollOption', 'Bread');
  // Ada's editor was open before Ben's option arrived, so leaving it out does not mean to remove it.
  const edited = await act(adaHub, 'EditPoll', 'Dinner?', false, [
    { id: pie, text: 'Pie' },
    { id: tacos, text: 'Tacos!' },
    { id: null, text: 'Ramen' },
  ]);
  expect(edited.question).toBe('Dinner?');
  // Soup was known to Ada's editor and is gone; Bread was not, and stays at the end.
  expect(edited.options.map(({ text }) => text)).toEqual(['Pie', 'Tacos!', 'Ramen', 'Bread']);
  // Votes follow the id of an option, so Ada's survives both the new text and the new place.
  expect(votes(edited)).toEqual([[], [adaId], [], []]);

  // The edit passed `false` where the poll was created with `true`, and since then others can't
  // add options.
  await expect(benHub.invoke('AddPollOption', poll.id, 'Rice')).rejects.toThrow('Nobody can add');
  await expect(benHub.invoke('EndPoll', poll.id)).rejects.toThrow('Only its creator');
  // A poll in a channel can't be reached by the method for direct ones, even with its right id.
  await expect(benHub.invoke('VoteDirectPoll', poll.id, pie)).rejects.toThrow('does not exist');

  // Its time comes: the server says so by itself.
  const ending = next(benHub, 'PollUpdated', (change) => change.poll.closed);
  const kept = app.world.messages.in(channel.id).find((entry) => entry.poll?.id === poll.id)?.poll;
  // Changes the server's own record, so the poll runs out now. The listener above waits for
  // `closed`, as other updates carry the same event.
  if (kept) kept.closesAt = new Date().toISOString();
  await ending;
  await expect(benHub.invoke('VotePoll', poll.id, pie)).rejects.toThrow('has ended');
  await expect(benHub.invoke('CreatePoll', channel.id, 'One?', ['Yes'], false, null)).rejects.toThrow(
    'least 2',
  );
});
