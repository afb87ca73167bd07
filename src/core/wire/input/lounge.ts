/*
 * Describes the arguments that clients may send to the lounge hub, one tuple of schemas per
 * method, in the order of the parameters in LoungeHubMethods. Small schemas such as person, table
 * and seconds are built first and reused in the tuples. The exported choice lists are also the
 * source of types in ../lounge, which infers RoomVideoAction and its like from them. Between these
 * two modules both directions are type imports, so they form no cycle at run time.
 */
import * as v from 'valibot';
import { EMOTES } from '@/core/characters/emotes';
import { TABLE_GAME_ORDER } from '@/core/tableGames/tableGames';
import type { LoungeHubMethods } from '../lounge';
import type { CallShapes } from './calls';
import { finite, flag, id, list, messageIds, oneOf, text, whole } from './fields';

/**
 * 172,800 seconds, applied as a limit in both directions.
 */
const MAX_POSITION_S = 48 * 60 * 60;
/**
 * Counts the videos of one QueueAddMany call, not those already waiting.
 */
const MAX_VIDEOS = 200;

const NO_VIDEO = 'That is no video.';
const videoId = v.pipe(v.string(NO_VIDEO), v.regex(/^[\w-]{11}$/, NO_VIDEO));
/**
 * Clamps a position that is too large instead of refusing it: 200,000 becomes 172,800 and -200,000
 * becomes -172,800. Negative values have to survive, because for `seek` the number is a distance
 * and may lead backwards.
 */
const seconds = v.pipe(
  finite('Position'),
  v.transform((value) => Math.max(-MAX_POSITION_S, Math.min(MAX_POSITION_S, value))),
);
const person = id('Person');
const table = whole('Table');
/** What clients say, and nobody listens to. */
const unheard = v.pipe(
  v.unknown(),
  v.transform(() => null),
);

export const videoAction = oneOf('Action', ['load', 'play', 'pause', 'stop', 'seek']);
export const tableSpeed = oneOf('Speed', ['fast', 'normal', 'slow']);
export const petAction = oneOf('Action', ['pet', 'feed']);
export const petTrick = oneOf('Trick', ['sit', 'roll', 'spin']);
export const denEffect = oneOf('Effect', ['confetti', 'feed']);

/**
 * The place in a tuple decides which parameter a schema checks, so a new parameter goes to the
 * same place here and in LoungeHubMethods. TableMove takes five arguments, but whatever a client
 * sends as next seat or outcome arrives as null.
 */
export const loungeCalls: CallShapes<LoungeHubMethods> = {
  Join: [id('Room')],
  JoinDen: [id('Owner')],
  SetTablet: [flag('Tablet')],
  SetDecorating: [flag('Decorating')],
  MoveAt: [finite('Place'), finite('Place'), finite('Heading'), v.nullable(whole('Seat')), finite('Time')],
  RemoveFromRoom: [person],

  GetRoomChatHistory: [whole('Message id')],
  SendChat: [text('Message', { min: 1, max: 500 })],
  DeleteRoomChat: [whole('Message id')],
  GetRoomReceipts: [messageIds],
  MarkRoomMessagesSeen: [messageIds],
  Emote: [
    oneOf(
      'Emote',
      EMOTES.map((emote) => emote.id),
    ),
  ],
  React: [text('Reaction', { min: 1, max: 32 })],

  GetVideo: [],
  ControlVideo: [videoAction, v.nullable(videoId, null), seconds],
  QueueAdd: [videoId],
  QueueAddMany: [list('Videos', MAX_VIDEOS, videoId)],
  QueueVote: [id('Entry')],
  QueueRemove: [id('Entry')],
  QueueNext: [v.nullable(whole('Revision'))],

  PetAction: [person, petAction],
  PetTrick: [petTrick],
  PetFollow: [v.nullable(person)],

  GetTables: [],
  SetupTable: [table, oneOf('Game', TABLE_GAME_ORDER), tableSpeed, flag('Ranked')],
  CloseTable: [table],
  TableResign: [table],
  TableTimeout: [table, whole('Moves')],
  // The move is for the rules of the table's game to read; who is next and who has won follows from them.
  TableMove: [table, whole('Moves'), v.unknown(), unheard, unheard],

  SetDoor: [whole('Door'), flag('Closed')],
  Doors: [],
  DenEffect: [denEffect, whole('Item')],
};
