/** What people put on their profiles beyond the account itself. */
import type { ProfileExtras } from '@/core/wire/social';
import { areFriends, isStaff } from '../access';
import type { Area } from '../area';
import { forbidden, notFound } from '../refusal';
import { newId, type UserRecord } from '../state';

/**
 * Shows a person's profile extras together with the notes left there, and lets users change their
 * own extras and add or delete notes. Reading and saving both answer through extrasFor, which also
 * works out what this viewer may do. Names of note authors are looked up at each reading, so they
 * follow a changed display name.
 */
export function profileRoutes({ handle, world }: Area): void {
  function ownerOf({ userId }: { userId: string }): UserRecord {
    const owner = world.users.get(userId);
    if (!owner) throw notFound('That person');
    return owner;
  }
  const canModerate = (viewer: UserRecord, ownerId: string) => viewer.id === ownerId || isStaff(viewer);
  const extrasFor = (viewer: UserRecord, owner: UserRecord): ProfileExtras => ({
    ...owner.extras,
    notes: [...world.profileNotes.values()]
      .filter(({ ownerId }) => ownerId === owner.id)
      .map(({ ownerId: _, ...note }) => ({
        ...note,
        authorName: world.users.get(note.authorId)?.displayName ?? 'Former member',
      })),
    canNote: areFriends(world, viewer.id, owner.id),
    canModerate: canModerate(viewer, owner.id),
  });

  handle('profileExtras', ({ user, params }) => extrasFor(user, ownerOf(params)));

  handle('saveProfileExtras', ({ user, body }) => {
    // Merged over the old values, so a field that the body leaves out keeps what it had.
    user.extras = { ...user.extras, ...body };
    return extrasFor(user, user);
  });

  handle('addProfileNote', ({ user, params, body }) => {
    const { id: ownerId, displayName } = ownerOf(params);
    if (!areFriends(world, user.id, ownerId))
      throw forbidden(`Only friends of ${displayName} can leave notes.`);
    world.profileNotes.add({
      id: newId(),
      ownerId,
      authorId: user.id,
      ...body,
    });
  });
  handle('deleteProfileNote', ({ user, params }) => {
    const note = world.profileNotes.get(params.noteId);
    // Covers a note that does not exist as well as one on another person's profile.
    if (note?.ownerId !== params.userId) throw notFound('That note');
    // The note's author, the owner of the profile and staff may delete it.
    if (note.authorId !== user.id && !canModerate(user, note.ownerId)) throw forbidden();
    world.profileNotes.delete(note.id);
  });

  // The user is in the list too, beside their friends.
  handle('friendsNow', ({ user }) =>
    [...world.users.values()]
      .filter(({ id }) => id === user.id || areFriends(world, id, user.id))
      .map(({ id, extras: { mood, nowType, nowText } }) => ({ userId: id, mood, nowType, nowText })),
  );
}
