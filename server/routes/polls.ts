/** Polls stand in their message. Every change sends the whole poll to those who see it. */

import { MAX_POLL_OPTIONS } from '@/core/wire/input/messages';
import type { Poll, PollOption, PollOptionEdit } from '@/core/wire/messages';
import { Permission } from '@/core/wire/permissions';
import type { Area, HubCaller } from '../area';
import { badRequest, forbidden, notFound } from '../refusal';
import { later } from '../safely';
import { type MessageEntry, newId, type UserRecord } from '../state';

/**
 * Runs polls in channels and direct conversations. A poll lives on its message, and messageIds
 * leads from the poll's id to that message. Posting goes through create; voting, adding, editing
 * and ending are small functions wrapped by change, which finds the poll, checks that the user may
 * write and that it is still open, then recounts and publishes. A clock closes polls whose time
 * has come. The direct flag decides where a message is looked up and who hears of the change.
 */
const MIN_OPTIONS = 2;
const CLOCK_MS = 1000;
/** For this long, an editor may not have seen yet what somebody else has added. */
const ARRIVAL_MS = 3000;

const newOption = (text: string): PollOption => ({ id: newId(), text, voterIds: [] });

function checkCount(options: unknown[]): void {
  if (options.length < MIN_OPTIONS) throw badRequest(`A poll needs at least ${MIN_OPTIONS} options.`);
  if (options.length > MAX_POLL_OPTIONS) throw badRequest('This poll has enough options.');
}

export function pollRoutes({ every, method, world, hub, chat }: Area): void {
  /** Message ids by poll id. */
  const messageIds = new Map<string, number>();
  // The map lives only in memory, so it is filled again from the stored messages at the start.
  for (const { id, poll } of world.messages.all()) if (poll) messageIds.set(poll.id, id);
  // Lets edit tell an option that its editor may not have seen from one that was left out on
  // purpose.
  const justAdded = new Set<string>();

  function publish({ id: messageId, placeId, direct }: MessageEntry, poll: Poll): void {
    if (direct) {
      const people = world.conversations.get(placeId)?.userIds ?? [];
      hub.toUsers(people, 'DirectPollUpdated', { conversationId: placeId, messageId, poll });
    } else hub.toChannel(placeId, 'PollUpdated', { channelId: placeId, messageId, poll });
  }

  // The time is checked here as well as the flag, because the clock may set closed up to a tick
  // late. A closesAt of null means that the poll runs until somebody ends it.
  const hasEnded = ({ closed, closesAt }: Poll): boolean =>
    closed || (closesAt !== null && Date.parse(closesAt) <= Date.now());

  every(CLOCK_MS, () => {
    for (const [pollId, messageId] of messageIds) {
      const entry = world.messages.get(messageId);
      // The message is gone or no longer holds a poll, so its id is forgotten here instead of
      // wherever messages are deleted.
      if (!entry?.poll) messageIds.delete(pollId);
      else if (!entry.poll.closed && hasEnded(entry.poll)) {
        entry.poll.closed = true;
        publish(entry, entry.poll);
      }
    }
  });

  const create =
    (direct: boolean) =>
    (
      { user }: HubCaller,
      placeId: string,
      question: string,
      options: string[],
      allowAdd: boolean,
      minutes: number | null,
    ): void => {
      const place = chat.place(user, direct, placeId);
      if (!chat.may(user, place, Permission.CreatePolls)) throw forbidden('You can’t create polls here.');
      const poll: Poll = {
        id: newId(),
        question,
        options: options.map(newOption),
        totalVotes: 0,
        allowAdd,
        closed: false,
        closesAt: minutes === null ? null : new Date(Date.now() + minutes * 60_000).toISOString(),
        creatorId: user.id,
      };
      // Checked before the post, so a refused poll leaves neither a message nor an entry in
      // messageIds.
      checkCount(poll.options);
      messageIds.set(poll.id, chat.post(place, user, { content: '', poll }).id);
    };

  /** Changes an open poll, in channels or in direct conversations. */
  const change =
    <Rest extends unknown[]>(direct: boolean, act: (user: UserRecord, poll: Poll, ...rest: Rest) => void) =>
    (caller: HubCaller, pollId: string, ...rest: Rest): void => {
      const messageId = messageIds.get(pollId);
      if (!messageId) throw notFound('That poll');
      const { entry, place } = chat.find(caller.user, direct, messageId);
      const { poll } = entry;
      if (!poll) throw notFound('That poll');
      chat.tellRefusal(caller, direct ? undefined : place.id, () => {
        chat.requireMayWrite(caller.user, place);
        if (hasEnded(poll)) throw badRequest('This poll has ended.');
        act(caller.user, poll, ...rest);
      });
      // Counted afresh from the voters instead of adjusted by each act. Options with 3, 0 and 2
      // voters give 5, and if an edit drops the last one, the total becomes 3.
      poll.totalVotes = poll.options.reduce((sum, { voterIds }) => sum + voterIds.length, 0);
      publish(entry, poll);
    };

  function vote(user: UserRecord, poll: Poll, optionId: string): void {
    const chosen = poll.options.find(({ id }) => id === optionId);
    if (!chosen) throw notFound('That option');
    // Has to be read before the loop, which removes the user from every option. Somebody who voted
    // for A and picks B moves the vote to B; picking B again leaves them with no vote at all.
    const takesBack = chosen.voterIds.includes(user.id);
    for (const option of poll.options) option.voterIds = option.voterIds.filter((id) => id !== user.id);
    if (!takesBack) chosen.voterIds.push(user.id);
  }

  function addOption(_user: UserRecord, poll: Poll, text: string): void {
    if (!poll.allowAdd) throw forbidden('Nobody can add options to this poll.');
    const option = newOption(text);
    // The count is tried on a copy that already has the new option, so a full poll throws and
    // stays as it was.
    checkCount([...poll.options, option]);
    poll.options.push(option);
    justAdded.add(option.id);
    // Once this has run, an edit that leaves the option out removes it like any other.
    later(ARRIVAL_MS, () => justAdded.delete(option.id));
  }

  function onlyCreator(user: UserRecord, poll: Poll): void {
    if (poll.creatorId !== user.id) throw forbidden('Only its creator can change this poll.');
  }

  function end(user: UserRecord, poll: Poll): void {
    onlyCreator(user, poll);
    poll.closed = true;
  }

  /** Options that the list leaves out go with their votes. */
  function edit(
    user: UserRecord,
    poll: Poll,
    question: string,
    allowAdd: boolean,
    edits: PollOptionEdit[],
  ): void {
    onlyCreator(user, poll);
    const present = new Map(poll.options.map((option) => [option.id, option]));
    // The order of the edits becomes the order of the options. Taking each match out of present
    // leaves only what the edits did not mention, and an id that comes twice matches only once:
    // the second becomes a new option without votes.
    const options = edits.map(({ id, text }) => {
      const known = present.get(id ?? '');
      present.delete(id ?? '');
      // A known option keeps its id and its voters and only gets the new text.
      return { ...(known ?? newOption(text)), text };
    });
    // With A and B in the poll and C added by somebody a second ago, an edit that lists only A
    // drops B with its votes but keeps C, at the end.
    options.push(...[...present.values()].filter(({ id }) => justAdded.has(id)));
    // Counted after the late additions are back in, and before anything is written to the poll, so
    // a refused edit changes nothing.
    checkCount(options);
    Object.assign(poll, { question, allowAdd, options });
  }

  method('CreatePoll', create(false));
  method('VotePoll', change(false, vote));
  method('AddPollOption', change(false, addOption));
  method('EditPoll', change(false, edit));
  method('EndPoll', change(false, end));

  method('CreateDirectPoll', create(true));
  method('VoteDirectPoll', change(true, vote));
  method('AddDirectPollOption', change(true, addOption));
  method('EndDirectPoll', change(true, end));
}
