/** Fills an empty world: two servers of friends who talk, play and share pictures. */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { Attachment, Poll } from '@/core/wire/messages';
import { MEMBER_PERMISSIONS, Permission, permissionMask } from '@/core/wire/permissions';
import { memberKey, pairKey } from '../access';
import { addChannel, createInvite, createServer } from '../founding';
import type { MessageDraft } from '../messageLog';
import { createUser } from '../people';
import { markRead } from '../reads';
import { type MessageEntry, newId, type UserRecord, type World } from '../state';
import { UPLOAD_PATH } from '../uploads';
import { type Picture, pictures } from './art';
import { CHANNEL_TALK, DIRECT_TALK } from './conversations';
import { addDeals } from './deals';
import { addDens } from './dens';
import { addEvents } from './events';
import { addIdeas } from './ideas';
import { addDeeds } from './moderation';
import { addPastimes } from './pastimes';
import { FRIENDS, PEOPLE, SERVERS } from './people';
import { type Line, readTalk } from './readTalk';
import { addSounds } from './sounds';
import { STICKERS } from './stickers';
import { addWatchlist } from './watchlist';
import { addWatchShelves } from './watchShelves';

/**
 * Times here are counted in milliseconds, as Date.now() gives them.
 */
const MINUTE_MS = 60_000;
/**
 * A fixed 24 hours, which differs from a calendar day when the clocks change.
 */
const DAY_MS = 24 * 60 * MINUTE_MS;

/**
 * Works in stages that depend on each other: people first, because later stages look them up by
 * name, then friendships, servers and extras, and the messages last. Talk is only collected along
 * the way; it is sorted and stored once every place has added its part, and read marks follow
 * because they need the stored ids. It changes the given world in place and writes picture files
 * into the folder.
 */
export function buildWorld(world: World, uploadFolder: string): void {
  // Must come before the first picture, since writeFileSync does not create folders. With
  // recursive set, a folder that already exists is no error.
  mkdirSync(uploadFolder, { recursive: true });
  // Writes one drawing and registers it as an upload that belongs to nobody. The name alone
  // decides the id, so keeping the same name again overwrites the file and its entry instead of
  // adding a second: "ramen" gives "ramen.svg" however often it is posted.
  const keep = (name: string, content: string): Attachment => {
    const id = `${name}.svg`;
    writeFileSync(join(uploadFolder, id), content);
    // The size is counted in bytes, not characters, to match the UTF-8 file even if a drawing
    // holds characters beyond ASCII.
    const file = { name: id, type: 'image/svg+xml', size: Buffer.byteLength(content) };
    world.uploads.set(id, { id, ...file, ownerId: null });
    return { url: `${UPLOAD_PATH}/${id}`, ...file };
  };
  // Draws the picture again on each call, which does no harm because keep ends up with the same
  // file and entry.
  const draw = (picture: Picture): Attachment => keep(picture, pictures[picture]());

  // Finds people by user name, the way the seed data refers to them; the world's own records link
  // by id.
  const people = new Map<string, UserRecord>();
  // Picture, banner and character are taken out here because they need converting first; the rest
  // is handed to createUser as it stands. Since that rest is spread last, a person's own entry
  // wins over a value set above it.
  for (const { picture, banner, character, ...given } of PEOPLE) {
    const user = createUser(world, {
      email: `${given.userName}@velmora.example`,
      emailVerified: true,
      avatarUrl: picture ? draw(picture).url : null,
      bannerUrl: banner ? draw(banner).url : null,
      character: normaliseAppearance(character),
      ...given,
    });
    people.set(user.userName, user);
  }
  // Throws on an unknown name, so a typing error in the seed data stops the build at once instead
  // of leaving a record without a valid person.
  const who = (name: string): UserRecord => {
    const user = people.get(name);
    if (!user) throw new Error(`The demo world has no ${name}.`);
    return user;
  };

  // The order of the two names counts: the first is the one who asked, the second the one who was
  // asked.
  for (const [one, other, accepted] of FRIENDS) {
    const [requesterId, targetId] = [who(one).id, who(other).id];
    const id = pairKey(requesterId, targetId);
    world.friendships.set(id, { id, requesterId, targetId, accepted });
  }

  // Collects the messages of all places. They can't be stored straight away, because each place is
  // told from start to end while conversations elsewhere overlap with it in time.
  const told: Told[] = [];
  /** How many of the newest messages of a place nobody has read. */
  const waiting = new Map<string, number>();
  /** Some of those who are there, not always the same ones. */
  const some = (ids: readonly string[], count: number, turn: number): string[] =>
    [...ids.slice(turn % ids.length), ...ids].slice(0, Math.min(count, ids.length));

  // Turns the vote counts of a written poll into real voters from those present. A line without a
  // poll gives null.
  function pollOf({ author, text, poll }: Line, createdAt: number, present: readonly string[]): Poll | null {
    if (!poll) return null;
    // A copy, because splice below empties the list and the caller goes on using the original.
    const voters = [...present];
    // Each option takes the next people off the list, so nobody votes twice. When the written
    // votes exceed those present, later options go short: 5, 3 and 1 votes among 8 people become
    // 5, 3 and 0.
    const options = poll.options.map(([option, votes]) => ({
      id: newId(),
      text: option,
      voterIds: voters.splice(0, votes),
    }));
    // The total counts the voters actually handed out, so it agrees with the options even when
    // people ran out. A closed poll takes no new options and has no closing time; an open one ends
    // two days after it was posted.
    return {
      id: newId(),
      question: text,
      options,
      totalVotes: options.reduce((sum, { voterIds }) => sum + voterIds.length, 0),
      allowAdd: !poll.closed,
      closed: poll.closed,
      closesAt: poll.closed ? null : new Date(createdAt + 2 * DAY_MS).toISOString(),
      creatorId: who(author).id,
    };
  }

  /** Adds what was said to a place among those who are there, to be written down once everything is known. */
  function tell(placeId: string, direct: boolean, talk: string, present: readonly string[]): void {
    // Lives outside the loop over the blocks, so a reply that opens a new block answers the last
    // line of the block before. It starts afresh with each place, so a reply never crosses into
    // another one.
    let earlier: Told | undefined;
    for (const { daysAgo, start, lines } of readTalk(talk)) {
      // The time the whole block takes, needed below to count back from the present.
      const length = lines.reduce((sum, line) => sum + pause(line), 0);
      // Midnight by the local clock of the machine that runs this, as the number of milliseconds
      // that setHours returns.
      const midnight = new Date(Date.now() - daysAgo * DAY_MS).setHours(0, 0, 0, 0);
      // The start means two things. For earlier days it is an hour of that day; for today it is
      // how many minutes ago the last line was said. With start 18 and two lines whose pauses are
      // 25 and 37 seconds, counting begins 18 minutes and 62 seconds ago, so the lines fall 18
      // minutes 37 seconds and 18 minutes ago. This keeps today's talk recent at whatever hour the
      // world is built.
      let time = daysAgo > 0 ? midnight + start * 60 * MINUTE_MS : Date.now() - start * MINUTE_MS - length;
      for (const line of lines) {
        // The pause comes before the line, so even the first message is later than the block's
        // start. It depends on the text length modulo 9 and lies between 25 and 121 seconds: 8
        // characters give 121, 9 give 25. As it is never zero, messages of one block stay in
        // order.
        time += pause(line);
        const { author, text, picture, pictureText, isPinned } = line;
        const turn = text.length;
        // Leaves out the author, so nobody reacts to their own message or is listed as having seen
        // it. Reactions are capped by this list: a written count of 8 among 6 others yields 6.
        const others = present.filter((id) => id !== who(author).id);
        // A poll's text becomes its question, so the content stays empty rather than showing it
        // twice. The picture name is cast without a check; a name that pictures lacks makes draw
        // throw.
        const draft: MessageDraft = {
          placeId,
          direct,
          authorId: who(author).id,
          content: line.poll ? '' : text,
          createdAt: new Date(time).toISOString(),
          attachment: picture ? { ...draw(picture as Picture), alt: pictureText } : null,
          reactions: line.reactions.map(([emoji, count]) => ({ emoji, userIds: some(others, count, turn) })),
          isPinned,
          poll: pollOf(line, time, present),
          seenBy: direct ? [] : some(others, 3, turn),
        };
        // The right side still sees the previous message, so a reply points to the line directly
        // before it. A reply that opens a place has nothing to answer and becomes an ordinary
        // message.
        earlier = { draft, answers: line.isReply ? earlier : undefined };
        // The very same object must go into the list, because replies are later resolved by object
        // identity.
        told.push(earlier);
      }
    }
  }

  // Within a server the order matters: members, then roles, then channels with their talk, as each
  // step reads what the one before stored.
  for (const { name, color, icon, banner, members, roles, categories, watchlistIn, unread } of SERVERS) {
    const server = createServer(world, who('ada'), name, color);
    if (icon) server.iconUrl = draw(icon).url;
    if (banner) server.bannerUrl = draw(banner).url;
    for (const member of members) {
      const id = memberKey(server.id, who(member).id);
      // Sixty days back, which is earlier than the oldest block of talk, so nobody speaks before
      // joining.
      const joinedAt = new Date(Date.now() - 60 * DAY_MS).toISOString();
      // The role list starts empty and is filled by the loop over the roles below.
      world.members.set(id, { id, serverId: server.id, userId: who(member).id, roleIds: [], joinedAt });
    }
    for (const [index, role] of roles.entries()) {
      // Above the role that everyone has.
      const position = roles.length - index;
      const id = newId();
      // The rights are joined as BigInt because the bitwise operators on plain numbers cut them to
      // 32 bits and would lose any higher permission. The result goes back to a number for
      // storage.
      const permissions = role.hosts
        ? Number(BigInt(MEMBER_PERMISSIONS) | BigInt(HOST_RIGHTS))
        : MEMBER_PERMISSIONS;
      const look = { name: role.name, color: role.color, hoist: true, mentionable: true, isDefault: false };
      world.roles.set(id, { id, serverId: server.id, position, permissions, ...look });
      // Someone listed in a role but not among the server's members is skipped without an error.
      for (const member of role.members)
        world.members.get(memberKey(server.id, who(member).id))?.roleIds.push(id);
    }
    // Read back from the world once the members are stored. These ids are the pool for votes,
    // reactions and views in the server's channels.
    const present = [...world.members.values()]
      .filter(({ serverId }) => serverId === server.id)
      .map(({ userId }) => userId);
    for (const [position, category] of categories.entries()) {
      const categoryId = newId();
      world.categories.set(categoryId, {
        id: categoryId,
        serverId: server.id,
        name: category.name,
        position,
        isBots: false,
      });
      for (const channel of category.channels) {
        const type = channel.voice ? 'Voice' : 'Text';
        // The voice entry does double duty: its presence makes the channel a voice channel, and
        // its value is the room's theme.
        const { id } = addChannel(world, server.id, {
          name: channel.name,
          type,
          topic: channel.topic ?? null,
          roomTheme: channel.voice ?? 'None',
          categoryId,
        });
        // The talk is found by server and channel name together, such as "Sunday Society/plans". A
        // missing key falls back to empty text, so renaming a channel without its key leaves it
        // silent, with no error.
        tell(id, false, CHANNEL_TALK[`${name}/${channel.name}`] ?? '', present);
        waiting.set(id, unread[channel.name] ?? 0);
      }
    }
    if (watchlistIn) {
      // Compares the server as well as the name, since categories of all servers share one map.
      const category = [...world.categories.values()].find(
        (one) => one.serverId === server.id && one.name === watchlistIn,
      );
      if (category) addWatchlist(world, server.id, category.id, who);
    }
    for (const [index, [title, drawing]] of Object.entries(STICKERS).entries()) {
      // The file is named by position, not title, so every server reuses the same files.
      // Reordering the stickers changes which file holds which drawing.
      const { url, type } = keep(`sticker-${index}`, drawing);
      const id = newId();
      // The first sticker is credited to ben and the others to the server's owner.
      const createdById = index ? server.ownerId : who('ben').id;
      world.stickers.set(id, { id, serverId: server.id, name: title, url, type, createdById });
    }
    createInvite(world, server.id, true);
  }

  addPastimes({ world, who, draw });
  addWatchShelves(world, who);
  addIdeas({ world, who, draw });
  addDens(world, who);
  // A Map keeps insertion order, so in a world that started empty this is the first server created
  // above.
  const [firstServer] = world.servers.keys();
  if (firstServer) {
    // Those who are always seen doing something make its members' list lively.
    for (const user of people.values()) {
      // Only people who have a scene share their activity, with friends and on the first server.
      if (user.scene) user.activitySharing = { enabled: true, friends: true, serverIds: [firstServer] };
    }
    addEvents({ world, who, draw }, firstServer);
    const { placeId, posts } = addDeals(world, firstServer);
    // The deals come back as drafts and join the common list, so they are sorted in time with the
    // talk. They answer nothing.
    told.push(...posts.map((draft) => ({ draft })));
    waiting.set(placeId, 0);
    addDeeds(world, firstServer);
    addSounds(world, uploadFolder, { serverId: firstServer, createdById: who('ada').id });
  }

  for (const [pair, talk] of Object.entries(DIRECT_TALK)) {
    // The empty defaults satisfy the type checker; a key without a slash still fails, because who
    // rejects the empty name.
    const [one = '', other = ''] = pair.split('/');
    const userIds: [string, string] = [who(one).id, who(other).id];
    const id = newId();
    world.conversations.set(id, { id, userIds, backgroundUrl: null });
    // Direct talk records no viewers, and the two in the conversation are the whole pool for
    // reactions.
    tell(id, true, talk, userIds);
    // Only conversations whose second name is theo keep one unread message, so the order of names
    // in the key matters.
    waiting.set(id, other === 'theo' ? 1 : 0);
  }

  // Ids follow time across the whole world.
  told.sort((a, b) => a.draft.createdAt.localeCompare(b.draft.createdAt));
  // Links each collected message to its stored entry. Replies need this because ids exist only
  // once a message has been added.
  const entries = new Map<Told, MessageEntry>();
  for (const one of told) {
    // Relies on the sort above: the answered message is older, so it has already been stored and
    // can be looked up.
    const original = one.answers && entries.get(one.answers);
    // Raises the count on the stored entry itself, which keeps it in step with the replies that
    // point to it.
    if (original) original.replyCount += 1;
    entries.set(one, world.messages.add({ ...one.draft, replyToId: original?.id ?? null }));
  }
  // A few things are still unread, so that the first look around finds something.
  for (const [placeId, count] of waiting) {
    // Finds the newest message that counts as read. With 0 waiting it is the last one, with 2 the
    // third from the end. If a place has no more messages than are waiting, the result is
    // undefined and no mark is set.
    const seen = world.messages.in(placeId).at(-1 - count);
    if (seen) for (const user of people.values()) markRead(world, user.id, placeId, seen.id);
  }
  // Channels listed in channelTables get the mark 0 instead of a message id.
  for (const channelId of world.channelTables.keys())
    for (const user of people.values()) markRead(world, user.id, channelId, 0);
}

/**
 * A message on its way into the world. It points to the one it answers as an object, since there
 * is no id to refer to yet.
 */
interface Told {
  draft: MessageDraft;
  answers?: Told;
}

/**
 * The extra rights of a hosting role, added to those every member has. It may stand below
 * buildWorld because it is set when the module loads, before the function can be called.
 */
const HOST_RIGHTS = permissionMask(
  Permission.ManageChannels,
  Permission.ManageMessages,
  Permission.KickMembers,
  Permission.TimeoutMembers,
  Permission.ManageEvents,
);

/** Longer lines take longer to write. */
const pause = (line: Line): number => 25_000 + (line.text.length % 9) * 12_000;
