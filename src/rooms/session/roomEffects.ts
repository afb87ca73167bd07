/*
 * Collects what the hub tells of emotes, reactions and pets in maps by connection id. The
 * constructor subscribes to the events, and a later event of the same kind replaces the entry of
 * that connection. Nothing is removed when its time is up: entries stay until they are replaced,
 * forgotten or cleared.
 */
import type { RoomLink } from './roomLink';

const EMOTE_MS = 1800;
const REACTION_MS = 1400;
const PET_ACTION_MS = 2200;

interface Passing {
  id: number;
  expiresAt: number;
}

/** What people's figures and pets just did. The scene itself looks away from what has expired. */
export class RoomEffects {
  readonly emotes = new Map<string, Passing & { emote: string }>();
  readonly reactions = new Map<string, Passing & { emoji: string }>();
  readonly petFx = new Map<string, Passing & { emoji: string }>();
  /**
   * Tricks carry no end time; a new id is what tells a repeated trick from the one before.
   */
  readonly petTricks = new Map<string, { id: number; kind: string }>();
  /**
   * A null from the server is kept as a value, unlike a connection with no entry.
   */
  readonly petFollows = new Map<string, string | null>();
  /**
   * Shared by all effects and not reset by `clear`, so an id isn't given out twice.
   */
  private lastId = 0;

  constructor({ connection }: RoomLink) {
    connection.on('RoomEmote', ({ connectionId, emote }) => {
      this.emotes.set(connectionId, { emote, ...this.passing(EMOTE_MS) });
    });
    connection.on('RoomReaction', ({ connectionId, emoji }) => {
      this.reactions.set(connectionId, { emoji, ...this.passing(REACTION_MS) });
    });
    connection.on('PetAction', ({ connectionId, kind }) => {
      this.petFx.set(connectionId, { emoji: kind === 'feed' ? '🍖' : '💗', ...this.passing(PET_ACTION_MS) });
    });
    connection.on('PetTrick', ({ connectionId, kind }) => {
      this.petTricks.set(connectionId, { kind, id: ++this.lastId });
    });
    connection.on('PetFollow', ({ connectionId, userId }) => {
      this.petFollows.set(connectionId, userId);
    });
  }

  forget(connectionId: string): void {
    for (const map of this.all()) map.delete(connectionId);
  }

  clear(): void {
    for (const map of this.all()) map.clear();
  }

  /**
   * `forget` and `clear` reach only the maps listed here; one left out would keep entries of
   * people who are gone.
   */
  private all() {
    return [this.emotes, this.reactions, this.petFx, this.petTricks, this.petFollows];
  }

  private passing(ms: number): Passing {
    // `expiresAt` is on the clock of `performance.now()` and can't be compared with `Date.now()`.
    return { id: ++this.lastId, expiresAt: performance.now() + ms };
  }
}
