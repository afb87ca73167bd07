/**
 * What people leave behind in a room: photos on its walls and notes in its guestbook. Two screens of a Den ask for
 * the guestbook, each in its own way; both see the same notes.
 */
import type { DenNote, RoomMemory, RoomPhoto } from '@/core/wire/rooms';
import type { Area } from '../area';
import { badRequest, forbidden, notFound } from '../refusal';
import { type MemoryRecord, now, type UserRecord } from '../state';
import type { Rooms } from './rooms';

/** A place whose memories somebody wants to see. */
interface MemoryPlace {
  id: string;
  admits(userId: string): boolean;
  /** May take away what others left. */
  moderates(userId: string): boolean;
}

/**
 * "added" is also sent when an existing photo is pinned again, so it does not prove that the photo
 * is new.
 */
export type PhotoChange = 'added' | 'reworded' | 'removed';
type Photo = Pick<MemoryRecord, 'text'> & { imageUrl: string };

export function memoryRoutes(
  { handle, world }: Area,
  rooms: Rooms,
  placeOf: (id: string) => MemoryPlace | undefined,
  onPhoto: (roomId: string, photo: Photo, change: PhotoChange) => boolean,
): void {
  // Ids continue from the highest one stored: with 3 and 7 the next is 8. The 0 covers an empty
  // store, where Math.max alone would give -Infinity.
  let lastId = Math.max(0, ...world.memories.keys());

  const isPhoto = ({ imageUrl }: MemoryRecord) => imageUrl !== null;
  // Notes outlive the accounts of their authors, so a missing user gets a neutral name.
  const authorName = ({ authorId }: MemoryRecord) => world.users.get(authorId)?.displayName ?? 'Member';

  /** The place, for somebody who may be there. To others it does not exist. */
  function placeFor(user: UserRecord, id: string): MemoryPlace {
    const place = placeOf(id);
    // An unknown place and one that does not admit the person give the same answer, so ids cannot
    // be tried out to see what exists.
    if (!place?.admits(user.id)) throw notFound('That room');
    return place;
  }
  const memoriesOf = ({ id }: MemoryPlace) =>
    [...world.memories.values()].filter(({ roomId }) => roomId === id);
  const photosOf = (place: MemoryPlace): RoomPhoto[] =>
    memoriesOf(place).flatMap((memory) => {
      const { id, authorId, imageUrl, text: caption, createdAt } = memory;
      if (!imageUrl) return [];
      return [
        { id: String(id), authorId, authorName: authorName(memory), imageUrl, text: caption, createdAt },
      ];
    });
  // Newest first, while photos keep the order of the store. The filter makes a new array, so
  // reversing it in place does not disturb the stored order.
  const notesOf = (place: MemoryPlace) =>
    memoriesOf(place)
      .filter((memory) => !isPhoto(memory))
      .reverse();

  function memoryIn(place: MemoryPlace, id: string): MemoryRecord {
    // Text that is no number becomes NaN and finds nothing. A memory of another room is refused in
    // the same way, so rights in one place give no hold on the memories of another.
    const memory = world.memories.get(Number(id));
    if (memory?.roomId !== place.id) throw notFound('That memory');
    return memory;
  }

  // Called after the store has changed, so a page that asks again on the event gets the new state.
  function tell(place: MemoryPlace, memory: MemoryRecord, change: PhotoChange): void {
    // There may be no open room under this id. The events are then skipped, but a photo change is
    // still passed on.
    const room = rooms.byId(place.id);
    const { text: words, imageUrl } = memory;
    // The answer is ignored here: a photo is kept even if no board has room for it. Pinning,
    // further down, does look at it.
    if (imageUrl) onPhoto(place.id, { text: words, imageUrl }, change);
    room?.toAll('MemoriesChanged');
    // A note sends both events, because both views of the guestbook show it; a photo is none of
    // the second one's business.
    if (!isPhoto(memory)) room?.toAll('NotesChanged');
  }

  function add(
    user: UserRecord,
    roomId: string,
    what: Pick<MemoryRecord, 'text' | 'imageUrl' | 'gift'>,
  ): void {
    const place = placeFor(user, roomId);
    // The id is raised and used in one step, so two additions cannot share one.
    tell(
      place,
      world.memories.add({ id: ++lastId, roomId: place.id, authorId: user.id, createdAt: now(), ...what }),
      'added',
    );
  }
  function reword(user: UserRecord, roomId: string, id: string, kind: 'photo' | 'note', words: string): void {
    const place = placeFor(user, roomId);
    const memory = memoryIn(place, id);
    // Captions are shorter than notes, so neither may come in as the other.
    if (isPhoto(memory) !== (kind === 'photo')) throw notFound('That memory');
    // Moderators may remove what others wrote but not put words in their mouths, so unlike remove
    // this asks for the author alone.
    if (memory.authorId !== user.id) throw forbidden();
    memory.text = words;
    tell(place, memory, 'reworded');
  }
  function remove(user: UserRecord, roomId: string, id: string): void {
    const place = placeFor(user, roomId);
    const memory = memoryIn(place, id);
    if (memory.authorId !== user.id && !place.moderates(user.id)) throw forbidden();
    world.memories.delete(memory.id);
    // The record is gone from the store but still in hand, and its text and picture tell the
    // listener which photo to take down.
    tell(place, memory, 'removed');
  }

  handle('memories', ({ user, params }) => {
    const place = placeFor(user, params.roomId);
    // Gift and words become one text here: "🍪" with "" gives "🍪", and a null gift drops out, so no
    // stray blank is left.
    const notes = notesOf(place).map((memory): RoomMemory => {
      const { id, authorId, text: words, gift, createdAt } = memory;
      return {
        ...{ id, authorId, createdAt, authorName: authorName(memory) },
        text: [gift, words].filter(Boolean).join(' '),
      };
    });
    return { canModerate: place.moderates(user.id), notes, photos: photosOf(place) };
  });
  // The imageUrl comes from the body, so this one route can leave a photo as well as a note.
  handle('addMemory', ({ user, params, body }) => add(user, params.roomId, { ...body, gift: null }));
  handle('updateMemory', ({ user, params, body }) =>
    reword(user, params.roomId, params.memoryId, 'note', body.text),
  );
  // The kind is not asked for, so this removes photos as well as notes; the Den routes below use
  // the same function.
  handle('deleteMemory', ({ user, params }) => remove(user, params.roomId, params.memoryId));

  handle('denPhotos', ({ user, params }) => {
    const place = placeFor(user, params.ownerId);
    return { canModerate: place.moderates(user.id), photos: photosOf(place) };
  });
  handle('addDenPhoto', ({ user, params, body }) =>
    add(user, params.ownerId, { imageUrl: body.imageUrl, text: body.caption, gift: null }),
  );
  handle('updateDenPhoto', ({ user, params, body }) =>
    reword(user, params.ownerId, params.photoId, 'photo', body.caption),
  );
  handle('deleteDenPhoto', ({ user, params }) => remove(user, params.ownerId, params.photoId));
  handle('pinDenPhoto', ({ user, params }) => {
    const place = placeFor(user, params.ownerId);
    const { authorId, imageUrl, text: words } = memoryIn(place, params.photoId);
    if (!imageUrl) throw notFound('That photo');
    if (authorId !== user.id && !place.moderates(user.id)) throw forbidden();
    // The memory itself stays as it is, so this goes straight to the boards without telling the
    // room through tell. False means that no board took the photo, and the person who asked for it
    // has to hear that.
    if (!onPhoto(place.id, { imageUrl, text: words }, 'added')) {
      throw badRequest('No photo board has room for this photo.');
    }
  });

  handle('denNotes', ({ user, params }) => {
    const place = placeFor(user, params.ownerId);
    // Unlike the room's view this one gives ids as text and keeps gift and words apart.
    const notes = notesOf(place).map((memory): DenNote => {
      const { id, authorId, text: words, gift } = memory;
      const mine = authorId === user.id;
      return { id: String(id), authorName: authorName(memory), text: words, gift, mine };
    });
    return { canModerate: place.moderates(user.id), notes };
  });
  handle('addDenNote', ({ user, params, body }) => add(user, params.ownerId, { ...body, imageUrl: null }));
  handle('deleteDenNote', ({ user, params }) => remove(user, params.ownerId, params.noteId));
}
