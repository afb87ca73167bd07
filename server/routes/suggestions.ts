/** The ideas board, which belongs to the whole platform. */
import type { Suggestion } from '@/core/wire/suggestions';
import { isStaff } from '../access';
import type { Area } from '../area';
import { forbidden, notFound, Refusal } from '../refusal';
import { newId, now, type SuggestionRecord, type UserRecord } from '../state';

/**
 * 10 MiB, which is 10,485,760 bytes.
 */
const MAX_IMAGE_BYTES = 10 * 1024 * 1024;

export function suggestionRoutes({ handle, world, hub, receiveUpload }: Area): void {
  // The event carries no ideas: `voted` differs from reader to reader, so one message could not
  // suit everybody.
  const changed = () => hub.toAll('SuggestionsChanged');

  function find(id: string): SuggestionRecord {
    const idea = world.suggestions.get(id);
    if (!idea) throw notFound('That idea');
    return idea;
  }

  /** Those who wrote an idea or voted for it, without the one who changed it. */
  const followers = (idea: SuggestionRecord, user: UserRecord): string[] =>
    [...new Set([idea.authorId, ...idea.voterIds])].filter((id) => id !== user.id);

  // The voters' ids are taken out here, so a reader learns the number of votes and their own, not
  // who else voted. An author whose account is gone still gets a name to show.
  const view = ({ voterIds, ...idea }: SuggestionRecord, user: UserRecord): Suggestion => ({
    ...idea,
    votes: voterIds.length,
    voted: voterIds.includes(user.id),
    authorName: world.users.get(idea.authorId)?.displayName ?? 'Former member',
  });

  handle('suggestions', ({ user }) => ({
    items: [...world.suggestions.values()].map((idea) => view(idea, user)),
    canModerate: isStaff(user),
  }));

  // `photoType` throws for other kinds of file, so a refused picture ends in a 415.
  handle('uploadSuggestionImage', ({ user, request }) =>
    receiveUpload(request, user.id, { maxBytes: MAX_IMAGE_BYTES, typeOf: photoType }),
  );

  handle('createSuggestion', ({ user, body }) => {
    // Read once, so that a new idea has exactly the same time in `createdAt` and `updatedAt`.
    const createdAt = now();
    // The author is the first voter: a new idea starts with one vote, which the author can take
    // back like anyone else.
    const idea: SuggestionRecord = {
      id: newId(),
      ...body,
      status: 0,
      statusNote: null,
      authorId: user.id,
      voterIds: [user.id],
      createdAt,
      updatedAt: createdAt,
    };
    world.suggestions.set(idea.id, idea);
    hub.toAll('SuggestionAdded', { authorId: user.id, authorName: user.displayName, title: idea.title });
    changed();
  });

  handle('voteSuggestion', ({ user, params }) => {
    const idea = find(params.suggestionId);
    const others = idea.voterIds.filter((id) => id !== user.id);
    // One call both gives and withdraws a vote. With voters a and b, a call by b leaves only a,
    // which is shorter, so the vote goes. A call by c removes nobody, so c is added.
    idea.voterIds = others.length < idea.voterIds.length ? others : [...others, user.id];
    changed();
  });

  handle('setSuggestionStatus', ({ user, params, body }) => {
    if (!isStaff(user)) throw forbidden();
    const idea = find(params.suggestionId);
    idea.status = body.status;
    // An empty note is stored as null, which also clears the note of an earlier status.
    idea.statusNote = body.note || null;
    idea.updatedAt = now();
    const { status, title, statusNote: note } = idea;
    hub.toUsers(followers(idea, user), 'SuggestionStatusChanged', { status, title, note });
    changed();
  });

  handle('deleteSuggestion', ({ user, params }) => {
    const idea = find(params.suggestionId);
    // Once it is on the roadmap, an idea belongs to everyone who voted for it.
    const isOwn = idea.authorId === user.id && idea.status === 0;
    if (!isOwn && !isStaff(user)) throw forbidden();
    world.suggestions.delete(idea.id);
    // The record is gone from the map, but `idea` still holds its author and voters, so they can
    // be told.
    hub.toUsers(followers(idea, user), 'SuggestionDeleted', { title: idea.title });
    changed();
  });
}

/** Told by the file's first bytes, whatever its name says. */
function photoType(start: Buffer): string {
  // One character per byte, so the signatures below can be written as plain strings.
  const text = start.toString('latin1');
  if (text.startsWith('\xff\xd8\xff')) return 'image/jpeg';
  if (text.startsWith('\x89PNG\r\n\x1a\n')) return 'image/png';
  // RIFF also opens other formats, such as WAV. Four bytes of size follow it, so the name of the
  // format starts at byte 8.
  if (text.startsWith('RIFF') && text.startsWith('WEBP', 8)) return 'image/webp';
  throw new Refusal(415, 'Choose a JPEG, PNG or WebP image.');
}
