/*
 * Brings one avatar's view in line with the session's short-lived events, once per frame. Gestures
 * and pet tricks are handed to the body once per id. Reactions and pet emojis go through `begin`,
 * which makes a sprite that is then moved and resized each frame until it ends. Chat bubbles are
 * only faded, placed and ended here.
 */
import { Vector3 } from 'three';
import type { RoomAvatar } from '@/core/wire/lounge';
import type { SceneState } from '../sceneState';
import { type AvatarView, endPassing, type Passing } from './avatarView';
import { emojiBubble } from './bubbles';

const POP_MS = 150;
const REACTION_SIZE = 1.1;
const PET_FX = { size: 0.45, ms: 2200, rise: 0.35 };
const at = new Vector3();

/** Begins what the session tells for the first time; answers whether it did. */
function begin(
  passing: Passing,
  told: { id: number; emoji: string; expiresAt: number } | undefined,
  time: number,
) {
  if (!told || told.id === passing.id || time >= told.expiresAt) return false;
  // The former sprite has to end first, because the assignment below overwrites the only reference
  // to it held here.
  endPassing(passing);
  Object.assign(passing, {
    id: told.id,
    since: time,
    until: told.expiresAt,
    sprite: emojiBubble(told.emoji),
  });
  return true;
}

/** Plays what somebody does for a moment: gestures, reactions, words, and all that concerns their pet. */
export function showEffects(
  { session, scene }: SceneState,
  view: AvatarView,
  { connectionId }: RoomAvatar,
  time: number,
): void {
  const { body, overlay, reaction, chat, petFx } = view;

  const emote = session.emotes.get(connectionId);
  if (body && emote && emote.id !== view.emoteId) {
    // Noted even when the gesture has expired, so it is never tried again. Without a body nothing
    // is noted, and the gesture can still play if the body arrives in time.
    view.emoteId = emote.id;
    if (time < emote.expiresAt) body.emote(emote.emote);
  }
  const trick = session.petTricks.get(connectionId);
  if (body && trick && trick.id !== view.trickId) {
    view.trickId = trick.id;
    body.petTrick?.(trick.kind);
  }

  if (begin(reaction, session.reactions.get(connectionId), time) && reaction.sprite)
    overlay.add(reaction.sprite);
  if (reaction.sprite) {
    const age = (time - reaction.since) / POP_MS;
    // Half a sine wave: 75 ms in, age is 0.5 and the sprite is 1.28 times its size; from 150 ms on
    // it stays at 1.
    const pop = age < 1 ? 1 + 0.28 * Math.sin(age * Math.PI) : 1;
    // Dividing by the overlay's scale cancels the enlargement that the sprite inherits from its
    // parent.
    reaction.sprite.scale.setScalar((REACTION_SIZE * pop) / overlay.scale.x);
    reaction.sprite.position.y = view.stackTop + 0.22;
    if (time >= reaction.until) endPassing(reaction);
  }

  if (chat.sprite) {
    const left = chat.until - time;
    // Fades over the last second: 250 ms before the end the opacity is 0.25.
    chat.sprite.material.opacity = Math.min(1, Math.max(0, left) / 1000);
    chat.sprite.position.y = view.stackTop + 0.12 + chat.sprite.scale.y / 2;
    if (left <= 0) endPassing(chat);
  }

  const tag = body?.petTag;
  if (tag && begin(petFx, session.petFx.get(connectionId), time) && petFx.sprite) scene.add(petFx.sprite);
  if (petFx.sprite) {
    // Counted back from the end: with 1100 ms left age is 0.5, which puts the sprite 0.425 above
    // the tag.
    const age = 1 - (petFx.until - time) / PET_FX.ms;
    if (tag) petFx.sprite.position.copy(tag.getWorldPosition(at)).y += 0.25 + age * PET_FX.rise;
    petFx.sprite.scale.setScalar(PET_FX.size);
    if (!tag || age >= 1) endPassing(petFx);
  }
}
