import type { RoomAvatar } from '@/core/wire/lounge';

export interface MotionSample {
  /** Milliseconds of this page's monotonic clock. */
  t: number;
  x: number;
  z: number;
  heading: number;
}

export interface AvatarPose {
  x: number;
  z: number;
  heading: number;
  seat: number | null;
}

interface Passing {
  /** Another one of the same avatar has another id. */
  id: number;
  expiresAt: number;
}

/** What the drawn room reads of the visit's session, frame by frame. All maps go by the avatar's connection. */
export interface SceneSession {
  readonly userId: string;
  readonly self: RoomAvatar | undefined;
  readonly avatars: ReadonlyMap<string, RoomAvatar>;
  /** Timed places, oldest first. */
  readonly motion: ReadonlyMap<string, MotionSample[]>;
  /** Grows when everybody was placed anew. */
  readonly layoutVersion: number;
  readonly emotes: ReadonlyMap<string, Passing & { emote: string }>;
  readonly reactions: ReadonlyMap<string, Passing & { emoji: string }>;
  readonly petFx: ReadonlyMap<string, Passing & { emoji: string }>;
  readonly petTricks: ReadonlyMap<string, { id: number; kind: string }>;
  /** The user whom a pet follows in place of its owner. */
  readonly petFollows: ReadonlyMap<string, string | null>;
  /** Closed doors of a Den; absent until the server told. */
  readonly doors?: ReadonlySet<number>;
  readonly doorsVersion: number;
  /** `'notSent'` when there was nothing to send or it is too early; null when it failed or was refused. */
  move(pose: AvatarPose): Promise<RoomAvatar | null | 'notSent'>;
  setDoor(doorId: number, closed: boolean): void;
}
