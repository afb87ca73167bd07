/**
 * Messages in channels and in direct conversations. Both follow the same rules and differ only in who may
 * do what, who is told, and the names of the events.
 */

import { isNewsTo } from '@/core/messages/callLines';
import { plainWords } from '@/core/messages/marks';
import { mentionedNames } from '@/core/messages/mentions';
import { type Attachment, DEN_INVITE_MIME, type Poll, type RoleMention } from '@/core/wire/messages';
import { Permission, type PermissionBit } from '@/core/wire/permissions';
import {
  channelFor,
  conversationFor,
  isTimedOut,
  may,
  memberKey,
  otherOf,
  readersOf,
  timeoutText,
} from './access';
import type { HubCaller } from './area';
import { audit, duration } from './audit';
import type { HubConnection, HubConnections } from './hub/connections';
import { requirePostRights } from './postRights';
import type { Push } from './push';
import { withReaction } from './reactions';
import { isUnread, markRead, markUnread, unreadCount } from './reads';
import { badRequest, forbidden, notFound, Refusal } from './refusal';
import { roleMentionsIn } from './roleMentions';
import {
  type ChannelRecord,
  type ConversationRecord,
  type MessageEntry,
  now,
  type UserRecord,
  type World,
} from './state';
import { chatMessage, conversationState, directMessage, preview } from './views';

/**
 * Carries a message from a draft to everyone who should see it, and does the same for edits,
 * deletions, reactions, pins and read marks. Callers first get a Place, by `place` or from a
 * message by `find`, which is where access is checked; the `direct` flag then decides which rights
 * apply and which events are sent. Methods check everything first, then change the records in the
 * shared World, and only then tell connections through the hub. `post` also sends push notices and
 * runs the listeners that were added with `onPosted`.
 */
export type Place =
  | { direct: false; id: string; channel: ChannelRecord }
  | { direct: true; id: string; conversation: ConversationRecord };

/**
 * Null and a missing field both mean "none". A `systemType` marks a line written by the server:
 * `post` then skips the checks for emptiness, the right to write, tables, post rights and
 * slowmode, so it must not be taken over from what a client sends.
 */
export interface Draft {
  content: string;
  attachment?: Attachment | null;
  replyToId?: number | null;
  forwardedFromName?: string | null;
  poll?: Poll | null;
  systemType?: string | null;
  callDurationSeconds?: number | null;
}

/**
 * Apart from the slowmode times and the listeners it keeps no state of its own; messages, members
 * and read marks live in the World.
 */
export class Chat {
  /** When people last wrote in channels with slowmode, by a clock that nobody can set. */
  private readonly lastPosts = new Map<string, number>();

  private readonly posted: ((place: Place, author: UserRecord, entry: MessageEntry) => void)[] = [];

  constructor(
    private readonly world: World,
    private readonly hub: HubConnections,
    private readonly push: Push,
  ) {}

  /** Runs after every new message, once everyone has been told of it. */
  onPosted(run: (place: Place, author: UserRecord, entry: MessageEntry) => void): void {
    this.posted.push(run);
  }

  /** The channel or conversation, for someone who may see it. */
  place(user: UserRecord, direct: boolean, id: string): Place {
    return direct
      ? { direct, id, conversation: conversationFor(this.world, user, id) }
      : { direct, id, channel: channelFor(this.world, user, id) };
  }

  /**
   * The place comes from the stored message and not from the caller, so nobody can reach a message
   * by naming a place they may see. An id of the other kind, direct or not, is answered like one
   * that does not exist.
   */
  find(user: UserRecord, direct: boolean, messageId: number): { entry: MessageEntry; place: Place } {
    const entry = this.world.messages.get(messageId);
    if (!entry || entry.direct !== direct) throw notFound('That message');
    return { entry, place: this.place(user, direct, entry.placeId) };
  }

  /**
   * In a direct conversation every right is granted, because `place` has already let in only those
   * who belong there. Where that is too much, as in deleting, the caller must check `direct`
   * itself.
   */
  may(user: UserRecord, place: Place, right: PermissionBit): boolean {
    return place.direct || may(this.world, user.id, place.channel.serverId, right);
  }

  /**
   * The screens do not wait for edits, votes and the like, so a refusal in a channel is also told as an event,
   * which appears beside the composer.
   */
  tellRefusal<T>(caller: HubCaller, channelId: string | undefined, act: () => T): T {
    // Catches only what `act` throws at once; a promise that rejects later passes by without the
    // event.
    try {
      return act();
    } catch (error) {
      if (channelId && error instanceof Refusal) {
        this.hub.send([caller.connection], 'MessageRejected', { channelId, reason: error.message });
      }
      // Thrown on in any case, so the call itself still fails for the caller; the event is an
      // addition.
      throw error;
    }
  }

  /** The connections that see the messages of a place. */
  audience(place: Place): HubConnection[] {
    // A direct message reaches all connections of both people, a channel message only the
    // connections that have joined the channel.
    return place.direct
      ? place.conversation.userIds.flatMap((id) => this.hub.of(id))
      : this.hub.joined(place.id);
  }

  /**
   * All refusals come before the first change, and slowmode comes last among them, because passing
   * it starts the next pause: a message refused for another reason must not cost its author the
   * wait.
   */
  post(place: Place, author: UserRecord, draft: Draft): MessageEntry {
    const { content, replyToId = null, poll = null, systemType = null } = draft;
    const attachment = draft.attachment ? this.genuine(place, draft.attachment) : null;
    if (!content && !attachment && !poll && !systemType) throw badRequest('The message is empty.');
    if (!systemType) this.requireMayWrite(author, place);
    // Behind the table nobody would see it, as of a message that was planned while there was a chat.
    if (!systemType && this.world.channelTables.get(place.id)?.enabled) {
      throw forbidden('This channel is a table now.');
    }
    const original = replyToId ? this.world.messages.get(replyToId) : undefined;
    // A reply to a message in another place is refused with the same words, so the answer does not
    // reveal that the message exists.
    if (replyToId && original?.placeId !== place.id) throw badRequest('The message you reply to is gone.');
    if (!place.direct && !systemType) {
      const { serverId } = place.channel;
      requirePostRights(this.world, { authorId: author.id, serverId, attachment, original });
      this.keepPace(author, place.channel);
    }
    if (original) original.replyCount += 1;
    // What the author may do is settled now and stored with the message. A right that is given or
    // taken later does not change how old messages look, until they are edited.
    const entry = this.world.messages.add({
      placeId: place.id,
      direct: place.direct,
      authorId: author.id,
      content,
      createdAt: now(),
      systemType,
      callDurationSeconds: draft.callDurationSeconds,
      attachment,
      replyToId: original?.id ?? null,
      forwardedFromName: draft.forwardedFromName || null,
      poll,
      plainLinks: this.hasPlainLinks(author, place),
      plainEveryone: this.hasPlainEveryone(author, place, content),
      roleMentions: this.roleMentions(author, place, content),
    });
    this.announce(place, author, entry);
    // It now has one more reply.
    if (original) this.tellChanged(place, original);
    // Listeners run one after another within this call, in the order they were added, so a slow
    // one holds up the answer to the author.
    for (const run of this.posted) run(place, author, entry);
    return entry;
  }

  /** An invitation to a Den bears its owner's name, whoever passes it on and whatever they call it. */
  private genuine(place: Place, attachment: Attachment): Attachment {
    // The address holds the owner's id after "den:", so "den:u7" leads to the user "u7". Name and
    // size are written anew and whatever the client sent for them is dropped.
    if (attachment.type !== DEN_INVITE_MIME) return attachment;
    const owner = this.world.users.get(attachment.url.slice('den:'.length));
    if (!owner) throw notFound('That Den');
    if (!place.direct) throw badRequest('Invitations to a Den go to one person at a time.');
    return { url: attachment.url, name: `${owner.displayName}'s room`, type: attachment.type, size: 0 };
  }

  requireMayWrite(user: UserRecord, place: Place): void {
    if (this.may(user, place, Permission.SendMessages)) return;
    // Looked up only to choose the words: somebody timed out learns that, anybody else gets the
    // general refusal. Direct conversations have already returned above.
    const member = !place.direct && this.world.members.get(memberKey(place.channel.serverId, user.id));
    throw forbidden(member && isTimedOut(member) ? timeoutText(member) : 'You can’t send messages here.');
  }

  /** Missing where links may show what they lead to. */
  private hasPlainLinks(author: UserRecord, place: Place): true | undefined {
    return this.may(author, place, Permission.EmbedLinks) ? undefined : true;
  }

  /** Missing where "@everyone" calls everyone, or does not stand in the text. */
  private hasPlainEveryone(author: UserRecord, place: Place, content: string): true | undefined {
    const isSaid = mentionedNames(content).has('everyone');
    return isSaid && !this.may(author, place, Permission.MentionEveryone) ? true : undefined;
  }

  private roleMentions(author: UserRecord, place: Place, content: string): RoleMention[] | undefined {
    if (place.direct) return;
    return roleMentionsIn(this.world, { content, authorId: author.id, serverId: place.channel.serverId });
  }

  private keepPace(author: UserRecord, { id, serverId, slowmodeSeconds }: ChannelRecord): void {
    const { BypassSlowmode, ManageMessages } = Permission;
    const isExempt = [BypassSlowmode, ManageMessages].some((right) =>
      may(this.world, author.id, serverId, right),
    );
    // Returns without noting the time, so when slowmode is switched on, earlier messages do not
    // count against anyone.
    if (!slowmodeSeconds || isExempt) return;
    const key = `${id}:${author.id}`;
    // With 30 seconds of slowmode and a last message 28.5 seconds ago, 1.5 are left, which is
    // rounded up to "2 seconds". Without an earlier message the time passed is infinite, so the
    // result is below zero and the message goes through.
    const secondsLeft =
      slowmodeSeconds - (performance.now() - (this.lastPosts.get(key) ?? Number.NEGATIVE_INFINITY)) / 1000;
    if (secondsLeft > 0) {
      throw badRequest(`Slowmode is on. You can write again in ${duration(Math.ceil(secondsLeft))}.`);
    }
    // Noted only for a message that is let through, so trying too early does not lengthen the
    // wait.
    this.lastPosts.set(key, performance.now());
  }

  edit(user: UserRecord, direct: boolean, messageId: number, content: string): void {
    const { entry, place } = this.find(user, direct, messageId);
    // System lines have an author too, but even that person can't rewrite them.
    if (entry.authorId !== user.id || entry.systemType)
      throw forbidden('You can edit only your own messages.');
    // Asked anew, so someone who was timed out after writing can't go on speaking by editing old
    // messages.
    this.requireMayWrite(user, place);
    if (!content && !entry.attachment && !entry.poll) throw badRequest('The message is empty.');
    entry.content = content;
    entry.editedAt = now();
    entry.plainLinks = this.hasPlainLinks(user, place);
    entry.plainEveryone = this.hasPlainEveryone(user, place, content);
    entry.roleMentions = this.roleMentions(user, place, content);
    this.tellChanged(place, entry);
  }

  /**
   * Also used when only the reply count has changed, so clients get the edit event for messages
   * whose text is the same.
   */
  private tellChanged(place: Place, entry: MessageEntry): void {
    const to = this.audience(place);
    if (place.direct) this.hub.send(to, 'DirectMessageEdited', directMessage(this.world, entry));
    else this.hub.send(to, 'MessageEdited', chatMessage(this.world, entry));
    if (entry.id === this.world.messages.newestId(place.id)) this.tellState(place);
  }

  /** Lists of conversations show the newest message, which has come, changed or gone. */
  tellState(place: Place): void {
    if (!place.direct) return;
    const { id: conversationId, userIds } = place.conversation;
    const state = conversationState(this.world, place.conversation);
    this.hub.toUsers(userIds, 'ConversationUpdated', { conversationId, ...state });
  }

  /** Message id 0 stands for the newest. */
  read(user: UserRecord, place: Place, messageId: number): void {
    markRead(this.world, user.id, place.id, messageId);
    this.tellUnread(user.id, place);
  }

  /** Makes a message and all after it unread again. */
  unread(user: UserRecord, place: Place, messageId: number): void {
    markUnread(this.world, user.id, place.id, messageId);
    this.tellUnread(user.id, place);
  }

  /** All devices of a person show the same count. */
  private tellUnread(userId: string, { direct, id }: Place): void {
    const count = unreadCount(this.world, userId, id);
    if (direct) this.hub.toUsers([userId], 'DirectUnreadChanged', { conversationId: id, count });
    else this.hub.toUsers([userId], 'ChannelUnreadChanged', { channelId: id, count });
  }

  remove(user: UserRecord, direct: boolean, messageId: number): void {
    const { entry, place } = this.find(user, direct, messageId);
    // `may` grants everything in direct conversations, so without `!direct` each person could
    // delete what the other wrote.
    const moderates = !direct && this.may(user, place, Permission.ManageMessages);
    if (entry.authorId !== user.id && !moderates) throw forbidden('You can delete only your own messages.');
    // Must be asked before the removal, after which another message is the newest.
    const wasNewest = entry.id === this.world.messages.newestId(place.id);
    this.world.messages.remove(entry);
    if (!place.direct && entry.authorId !== user.id) {
      const target = this.world.users.get(entry.authorId)?.displayName;
      audit(this.world, place.channel.serverId, user, { action: 'message_delete', target });
    }
    const original = entry.replyToId ? this.world.messages.get(entry.replyToId) : undefined;
    if (original) {
      // The original may itself be gone by now, in which case there is nothing to count down. The
      // count never falls below zero.
      original.replyCount = Math.max(0, original.replyCount - 1);
      this.tellChanged(place, original);
    }
    const to = this.audience(place);
    if (direct) this.hub.send(to, 'DirectMessageDeleted', { conversationId: place.id, messageId });
    else this.hub.send(to, 'MessageDeleted', { channelId: place.id, messageId });
    if (wasNewest) this.tellState(place);
    const readers = place.direct ? place.conversation.userIds : readersOf(this.world, place.channel.serverId);
    for (const id of readers) {
      // Only those who had not read the message have a count that changes. It is counted after the
      // removal, so the message is no longer in it; people without a connection are skipped.
      if (this.hub.of(id).length > 0 && isUnread(this.world, id, entry)) this.tellUnread(id, place);
    }
  }

  react(user: UserRecord, direct: boolean, messageId: number, emoji: string, on: boolean): void {
    const { entry, place } = this.find(user, direct, messageId);
    if (!this.may(user, place, Permission.AddReactions)) throw forbidden('You can’t react here.');
    const reactions = withReaction(entry.reactions, emoji, user.id, on);
    // The same list coming back means that nothing changed, such as a second click on the same
    // emoji, so nobody is told. This relies on `withReaction` returning the very list it was given
    // in that case.
    if (reactions === entry.reactions) return;
    entry.reactions = reactions;
    const to = this.audience(place);
    // Only a reaction that is added to somebody else's message is worth a notice; taking one back,
    // or reacting to oneself, stays quiet.
    const told = on && entry.authorId !== user.id ? [entry.authorId] : [];
    const notice = { reactorName: user.displayName, emoji, preview: preview(entry) };
    if (place.direct) {
      const conversationId = place.id;
      this.hub.send(to, 'DirectReactionsUpdated', { conversationId, messageId, reactions });
      this.hub.toUsers(told, 'DirectMessageReactionNotification', { conversationId, ...notice });
    } else {
      const { id: channelId, serverId } = place.channel;
      this.hub.send(to, 'ReactionsUpdated', { channelId, messageId, reactions });
      // The author may have left the server, or been removed from it.
      const readers = told.filter((id) => may(this.world, id, serverId, Permission.ViewChannels));
      this.hub.toUsers(readers, 'MessageReactionNotification', { serverId, channelId, ...notice });
    }
  }

  pin(user: UserRecord, direct: boolean, messageId: number, isPinned: boolean): void {
    const { entry, place } = this.find(user, direct, messageId);
    // Either right is enough. In a direct conversation both are granted, so both people can pin
    // and unpin.
    const allowed =
      this.may(user, place, Permission.PinMessages) || this.may(user, place, Permission.ManageMessages);
    if (!allowed) throw forbidden('You can’t pin messages here.');
    entry.isPinned = isPinned;
    const to = this.audience(place);
    if (direct) this.hub.send(to, 'DirectPinChanged', { conversationId: place.id, messageId, isPinned });
    else this.hub.send(to, 'MessagePinChanged', { channelId: place.id, messageId, isPinned });
  }

  private announce(place: Place, author: UserRecord, entry: MessageEntry): void {
    if (place.direct) {
      this.tellState(place);
      this.hub.send(this.audience(place), 'DirectMessageReceived', directMessage(this.world, entry));
      const other = this.world.users.get(otherOf(place.conversation, author.id));
      // Nobody is called into a voice channel that they have muted.
      const places = [place.id, entry.attachment?.url.split(':')[2] ?? ''];
      // The third part of the attachment's address, "c" in "a:b:c", is compared with the muted ids
      // as well as the conversation itself. Muting either one stops the push notice, while the
      // message above has been sent all the same.
      if (other && isNewsTo(other.id, entry) && !places.some((id) => other.mutedIds.includes(id))) {
        this.push.notifyAbsent(other, {
          title: author.displayName,
          body: plainWords(preview(entry)),
          urgent: false,
          data: { type: 'dm', conversationId: place.id },
        });
      }
      return;
    }
    const { id: channelId, serverId } = place.channel;
    // The author gets the message on every device, joined or not: nothing was added when it was sent.
    const readers = new Set([...this.audience(place), ...this.hub.of(author.id)]);
    this.hub.send(readers, 'MessageReceived', chatMessage(this.world, entry));
    const members = readersOf(this.world, serverId).filter((id) => id !== author.id);
    // Whoever may read the channel but has not joined it on that connection gets only ids, enough
    // to mark something as new without its text.
    const others = members.flatMap((id) => this.hub.of(id)).filter((one) => !readers.has(one));
    this.hub.send(others, 'ServerActivity', { serverId, channelId, messageId: entry.id });
    const mentioned = mentionedNames(
      entry.content,
      entry.roleMentions?.map(({ name }) => name),
    );
    // A set, so a person who has several of the mentioned roles appears once. Together with the
    // single pass over the members below, each person gets at most one notice per message.
    const byRole = new Set(entry.roleMentions?.flatMap(({ userIds }) => userIds));
    if (mentioned.size + byRole.size === 0) return;
    const toAll = mentioned.has('everyone') && !entry.plainEveryone;
    // The author was taken out of `members` above, so mentioning oneself, one's own role or
    // everyone sends the author no notice.
    for (const id of members) {
      const user = this.world.users.get(id);
      if (!user || !(toAll || byRole.has(id) || mentioned.has(user.userName.toLowerCase()))) continue;
      this.push.notifyAbsent(user, {
        title: `${author.displayName} mentioned you`,
        body: plainWords(preview(entry)),
        urgent: false,
        data: { type: 'channel', serverId, channelId },
      });
    }
  }
}
