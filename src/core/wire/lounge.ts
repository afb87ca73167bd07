/** The hub of the 3D rooms: each visit to a room has a connection of its own to it. */

import type { InferOutput } from 'valibot';
import type { BackgammonMove } from '../tableGames/backgammon/checkers';
import type { ChessMove } from '../tableGames/chess/moves';
import type { DraughtsMove } from '../tableGames/draughts/draughtsGame';
import type { OkeyMove } from '../tableGames/okey/okey';
import type { Okey101Move } from '../tableGames/okey/okey101';
import type { Appearance } from './characters';
import type { DenLayout } from './den';
import type { denEffect, petAction, petTrick, tableSpeed, videoAction } from './input/lounge';

export const LOUNGE_HUB_PATH = '/hubs/lounge';

export interface RoomAvatar {
  /** The person's connection to this hub; what happens to an avatar is told by it. */
  connectionId: string;
  userId: string;
  x: number;
  z: number;
  /** Radians; 0 faces +z. */
  heading: number;
  /** Place in the room's list of seats, or null while standing. */
  seat: number | null;
  usingTablet: boolean;
  decorating: boolean;
  appearance?: Partial<Appearance> | null;
  /** The mover's own monotonic clock, in milliseconds, when it sent this place. */
  sentAt?: number;
}

export interface RoomChatMessage {
  /** Grows within the room. */
  id: number;
  userId: string;
  content: string;
  sentAt: string;
}

export interface RoomVideoState {
  videoId: string | null;
  playing: boolean;
  /** Seconds into the video at `updatedAt`. */
  position: number;
  updatedAt: string;
  /** Grows with every change. */
  revision: number;
}

export interface RoomVideoEvent {
  state: RoomVideoState;
  serverTime: string;
}

export type RoomVideoAction = InferOutput<typeof videoAction>;

export interface RoomQueueEntry {
  id: string;
  videoId: string;
  addedBy: string;
  voterIds: string[];
}

export type TableGameId = 'okey' | 'okey101' | 'chess' | 'turkish-draughts' | 'draughts' | 'backgammon';
export type TableSpeed = InferOutput<typeof tableSpeed>;
export type TableStatus = 'idle' | 'waiting' | 'playing' | 'finished';

/** A move of any game. Each game describes its own beside its rules. */
export type TableMoveRecord = ChessMove | DraughtsMove | BackgammonMove | OkeyMove | Okey101Move;

/** Players are told by their index. */
export type TableResult =
  | { kind: 'win'; winner: number; reason: string }
  | { kind: 'draw'; reason: string }
  /** Best first. */
  | { kind: 'ranking'; order: number[]; reason: string }
  /** Ended by the server; without a loser when the game never began. */
  | { kind: 'abandoned'; loser: number | null; reason: string };

export interface LoggedTableMove {
  index: number;
  /** Who moved, as a player index. */
  seat: number;
  move: TableMoveRecord;
  /** Whose turn is next, as a player index; null when the game is over. */
  nextSeat: number | null;
}

export interface GameTable {
  tableId: number;
  /** Grows with every change. */
  revision: number;
  serverTime: string;
  /** The deal and the dice follow from it. */
  seed: number;
  game: TableGameId | null;
  status: TableStatus;
  players: 2 | 4;
  /** By player index. */
  playerUserIds: string[];
  /** Room seats, by player index. */
  playerSeats: number[];
  moves: LoggedTableMove[];
  nextSeat: number | null;
  turnStartedAt: string;
  moveSeconds: number;
  result: TableResult | null;
  ranked: boolean;
}

export interface TableMoved extends LoggedTableMove {
  tableId: number;
  outcome: TableResult | null;
  serverTime: string;
}

export interface RoomReadReceipt {
  messageId: number;
  userId: string;
  displayName: string;
}

export type DenEffectKind = InferOutput<typeof denEffect>;
export type PetTrickKind = InferOutput<typeof petTrick>;
export type PetActionKind = InferOutput<typeof petAction>;

export interface LoungeHubMethods {
  Join(channelId: string): RoomAvatar[];
  JoinDen(ownerId: string): RoomAvatar[];
  SetTablet(usingTablet: boolean): void;
  SetDecorating(decorating: boolean): void;
  /** Answers the place that the server holds, or null when it refused the change. */
  MoveAt(x: number, z: number, heading: number, seat: number | null, clientTime: number): RoomAvatar | null;
  GetRoomChatHistory(beforeId: number): RoomChatMessage[];
  SendChat(text: string): void;
  DeleteRoomChat(messageId: number): void;
  Emote(emoteId: string): void;
  React(emoji: string): void;
  GetVideo(): RoomVideoEvent | null;
  /** `seek` moves by that many seconds; `load` starts there. */
  ControlVideo(action: RoomVideoAction, videoId: string | null, positionSeconds: number): void;
  QueueAdd(videoId: string): void;
  QueueAddMany(videoIds: string[]): void;
  QueueVote(entryId: string): void;
  QueueRemove(entryId: string): void;
  /** With the revision of the video that ended, or null when somebody pressed "next". */
  QueueNext(revision: number | null): void;
  RemoveFromRoom(userId: string): void;
  PetAction(ownerUserId: string, kind: PetActionKind): void;
  PetTrick(kind: PetTrickKind): void;
  PetFollow(userId: string | null): void;
  GetTables(): GameTable[];
  SetupTable(tableId: number, game: TableGameId, speed: TableSpeed, ranked: boolean): GameTable;
  CloseTable(tableId: number): void;
  TableResign(tableId: number): void;
  TableTimeout(tableId: number, appliedMoveCount: number): void;
  TableMove(
    tableId: number,
    expectedIndex: number,
    /** The rules of the table's game read it. */
    move: unknown,
    nextSeat: number | null,
    outcome: TableResult | null,
  ): void;
  /** Both answer the places, among the Den's walls, of all closed doors. */
  SetDoor(doorIndex: number, closed: boolean): number[];
  Doors(): number[];
  DenEffect(kind: DenEffectKind, itemIndex: number): void;
  GetRoomReceipts(messageIds: number[]): RoomReadReceipt[];
  MarkRoomMessagesSeen(messageIds: number[]): void;
}

export interface LoungeHubEvents {
  RoomChatHistory(newest: RoomChatMessage[]): void;
  RoomChat(message: RoomChatMessage): void;
  RoomChatDeleted(messageId: number): void;
  RoomVideo(event: RoomVideoEvent): void;
  RoomQueue(entries: RoomQueueEntry[]): void;
  /** Everybody present, for those who were placed anew. */
  RoomLayout(avatars: RoomAvatar[]): void;
  AvatarChanged(avatar: RoomAvatar): void;
  AvatarLeft(connectionId: string): void;
  RoomEmote(event: { connectionId: string; emote: string }): void;
  RoomReaction(event: { connectionId: string; emoji: string }): void;
  PetAction(event: { connectionId: string; kind: PetActionKind }): void;
  PetTrick(event: { connectionId: string; kind: PetTrickKind }): void;
  PetFollow(event: { connectionId: string; userId: string | null }): void;
  RoomTables(tables: GameTable[]): void;
  TableChanged(table: GameTable): void;
  TableMoved(event: TableMoved): void;
  DoorsChanged(closedDoors: number[]): void;
  LoungeSessionEnded(): void;
  /** The same person entered a room elsewhere. */
  LoungeSessionReplaced(): void;
  MemoriesChanged(): void;
  DenEffect(event: { kind: DenEffectKind; index: number }): void;
  DenChanged(den: DenLayout): void;
  NotesChanged(): void;
  DenTracksChanged(): void;
}
