/** Who lives in the demo world, and where. Only ada, ben, cleo and dan can sign in. */
import type { Appearance } from '@/core/wire/characters';
import type { RoomTheme } from '@/core/wire/servers';
import type { UserRecord } from '../state';
import type { Picture } from './art';

/**
 * Only the two names and the character are required. Everything optional is picked from
 * UserRecord, so its types follow that record, while the pictures and the figure are kept apart
 * because they are described here in another form than a finished user has.
 */
type Person = Pick<UserRecord, 'userName' | 'displayName'> &
  Partial<
    Pick<UserRecord, 'accentColor' | 'role' | 'customStatus' | 'badgeText' | 'badgeColor' | 'scene'>
  > & {
    /**
     * The name of a drawing and not an address, just as the covers of events and the images of
     * ideas are.
     */
    picture?: Picture;
    banner?: Picture;
    /** What sets their figure apart from the usual one. */
    character: Partial<Appearance>;
  };

/**
 * The user names are the keys of the whole demo world: friendships, servers, events, ideas, notes
 * and Dens all refer to people by them, so a renamed person has to be renamed there too. The log
 * of the moderators uses the display names instead. Ada is the only one with the role of owner,
 * and the ideas count on her by name. A scene is given only to people who can't sign in, namely
 * Theo, Lena, June and Sam. A figure is described by a family with a look, or by its single parts
 * and colors.
 */
export const PEOPLE: Person[] = [
  {
    userName: 'ada',
    displayName: 'Ada',
    role: 'Owner',
    accentColor: '#e8845c',
    character: { family: 'anime', look: 3, pet: 1, petName: 'Kettle' },
    customStatus: 'The kettle is on',
    picture: 'planet',
    banner: 'lake',
  },
  {
    userName: 'ben',
    displayName: 'Ben',
    accentColor: '#4f9d69',
    character: {
      head: 1,
      top: 1,
      bottom: 1,
      shoes: 1,
      skinColor: '#5e3b29',
      hairColor: '#1f1a1e',
      topColor: '#4f9d69',
      pet: 2,
      petName: 'Biscuit',
    },
    picture: 'dunes',
    customStatus: 'Out by the lake',
  },
  {
    userName: 'cleo',
    displayName: 'Cleo',
    accentColor: '#7a5fd0',
    character: { family: 'anime', look: 5, title: 2 },
    picture: 'cat',
    banner: 'night',
    badgeText: 'Noodles',
    badgeColor: '#8a3fc0',
  },
  {
    userName: 'dan',
    displayName: 'Dan',
    accentColor: '#3f7fb5',
    character: {
      skinColor: '#e7b796',
      hairColor: '#8a5a3c',
      topColor: '#3f7fb5',
      faceItem: 1,
      faceColor: '#263746',
    },
    picture: 'waves',
  },
  {
    userName: 'theo',
    displayName: 'Theo',
    accentColor: '#d9645c',
    character: { family: 'cute', look: 7 },
    picture: 'hills',
    scene: { presence: 'online', game: 'Harbour Lights' },
  },
  {
    userName: 'lena',
    displayName: 'Lena',
    accentColor: '#6a8f3f',
    character: {
      family: 'studio',
      body: 'feminine',
      head: 1,
      top: 1,
      bottom: 2,
      hairColor: '#c99a62',
      topColor: '#8b9a7a',
      height: 168,
    },
    picture: 'leaf',
    scene: { presence: 'online', music: { title: 'Slow Ferry', artist: 'The Paper Boats' } },
  },
  {
    userName: 'june',
    displayName: 'June',
    accentColor: '#7156c8',
    character: { family: 'anime', look: 2, tagStyle: 3 },
    scene: { presence: 'dnd' },
  },
  {
    userName: 'sam',
    displayName: 'Sam',
    accentColor: '#3e6488',
    character: { family: 'cute', look: 0, pet: 3 },
    picture: 'mushroom',
    scene: { presence: 'idle' },
  },
  { userName: 'kit', displayName: 'Kit', accentColor: '#2e7d5b', character: { family: 'cute', look: 4 } },
  {
    userName: 'mika',
    displayName: 'Mika',
    accentColor: '#a8641c',
    character: {
      body: 'feminine',
      head: 1,
      top: 1,
      bottom: 1,
      shoes: 1,
      skinColor: '#f3d2bd',
      hairColor: '#b5536a',
      topColor: '#a8641c',
      heldItem: 2,
    },
    picture: 'mug',
  },
];

/** Who asked whom, and whether the answer was yes. */
export const FRIENDS: [string, string, boolean][] = [
  ['ada', 'ben', true],
  ['ada', 'cleo', true],
  ['ben', 'cleo', true],
  ['dan', 'ada', true],
  ['theo', 'ada', true],
  ['lena', 'ada', true],
  ['sam', 'ada', true],
  ['theo', 'ben', true],
  ['lena', 'cleo', true],
  ['sam', 'dan', true],
  ['june', 'ada', false],
  ['dan', 'cleo', false],
  ['kit', 'ben', false],
];

/**
 * Describes a server by names alone, without any ids. That makes names the only link between its
 * parts, and a misspelled one isn't caught by the types, since they are plain strings.
 */
interface SeedServer {
  name: string;
  color: string;
  icon?: Picture;
  banner?: Picture;
  /**
   * User names. Ada stands in neither of the two lists, although she holds a role in the first
   * server, so this list alone doesn't tell everyone who belongs there.
   */
  members: string[];
  /**
   * The people of a role are user names as well, and apart from Ada each of them is also in the
   * members of the same server. One role in each server is marked with hosts.
   */
  roles: { name: string; color: string; hosts?: boolean; members: string[] }[];
  /**
   * The order here is the order in which categories and channels are written down. A channel with
   * voice names the theme of its room, and one without it is for text, which is where the topics
   * are found.
   */
  categories: { name: string; channels: { name: string; topic?: string; voice?: RoomTheme }[] }[];
  /** The category with the list of what to watch together. */
  watchlistIn?: string;
  /** How many of the newest messages wait to be read. */
  unread: Record<string, number>;
}

/**
 * Names of channels need to be unique only within a server: both have a general. The events look
 * for Living room, Late night and Table one, so renaming one of these leaves its event without a
 * channel. The keys of unread have to match channels of the same entry, as plans, co-op and routes
 * do, and watchlistIn has to match a category, as Sofas does. Ada and Theo, who act in the log of
 * the moderators, are the Hosts of the first server.
 */
export const SERVERS: SeedServer[] = [
  {
    name: 'Sunday Society',
    color: '#5b2f6b',
    icon: 'lantern',
    banner: 'cabin',
    members: ['ben', 'cleo', 'dan', 'theo', 'lena', 'june', 'sam', 'kit', 'mika'],
    roles: [
      { name: 'Hosts', color: '#ff9d76', hosts: true, members: ['ada', 'theo'] },
      { name: 'Kitchen crew', color: '#c4a7ff', members: ['cleo', 'lena'] },
      { name: 'Regulars', color: '#8fd9c4', members: ['ben', 'june', 'sam'] },
    ],
    categories: [
      {
        name: 'Kitchen table',
        channels: [
          { name: 'general', topic: 'Plans, leftovers and everything in between' },
          { name: 'plans', topic: 'What we do next, and who brings the ladle' },
          { name: 'photos', topic: 'Proof that we were there' },
          { name: 'memes' },
        ],
      },
      {
        name: 'Sofas',
        channels: [
          { name: 'Living room', voice: 'Lounge' },
          { name: 'Late night', voice: 'NightLounge' },
        ],
      },
      {
        name: 'Game nights',
        channels: [
          { name: 'board-games', topic: 'The rules are on page 4. Read page 4.' },
          { name: 'co-op' },
          { name: 'Table one', voice: 'GameRoom' },
        ],
      },
    ],
    watchlistIn: 'Sofas',
    unread: { plans: 3, 'co-op': 1 },
  },
  {
    name: 'Trail Runners',
    color: '#2f7d7a',
    members: ['ben', 'dan', 'lena', 'sam', 'kit'],
    roles: [
      { name: 'Pacers', color: '#7fd1e0', hosts: true, members: ['ben'] },
      { name: 'Early birds', color: '#f0c36b', members: ['lena', 'dan'] },
    ],
    categories: [
      {
        name: 'On the trail',
        channels: [
          { name: 'general', topic: 'Any distance, any pace' },
          { name: 'routes', topic: 'Loops worth repeating' },
        ],
      },
      { name: 'Voice', channels: [{ name: 'Trailhead', voice: 'Campfire' }] },
    ],
    unread: { routes: 2 },
  },
];
