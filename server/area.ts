/**
 * What a feature of the server is written against: an area registers its endpoints and hub methods by the
 * names of the shared wire tables, so an answer of the wrong shape does not compile. Input has passed the
 * door by then (door.ts): it holds the known fields of a known shape and nothing else.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { AnswerOf, CheckedBodyOf, CheckedQueryOf, EndpointName, ParamsOf } from '@/core/wire/endpoints';
import type { ChatHubEvents, ChatHubMethods } from '@/core/wire/hub';
import type { UploadedFile } from '@/core/wire/messages';
import type { IceServer } from '@/core/wire/voice';
import type { Activities } from './activity/activities';
import type { Chat } from './chat';
import type { HubConnection, HubConnections } from './hub/connections';
import type { Hub, OpenHub } from './hub/hubOpener';
import type { Presence } from './hub/presence';
import type { Mailer } from './mail';
import type { Push } from './push';
import type { Sessions } from './sessions';
import type { UserRecord, World } from './state';
import type { UploadRoom } from './uploadRoom';
import type { UploadRule } from './uploads';
import type { TalkTimes } from './voice/talkTimes';

interface PublicCall<N extends EndpointName> {
  params: ParamsOf<N>;
  query: CheckedQueryOf<N>;
  body: CheckedBodyOf<N>;
  request: FastifyRequest;
}

export interface Call<N extends EndpointName> extends PublicCall<N> {
  user: UserRecord;
  sessionId: string;
}

type Answer<T> = [T] extends [undefined] ? void | Promise<void> : T | Promise<T>;

export interface HubCaller {
  user: UserRecord;
  connection: HubConnection;
}

type ChatHub = Hub<ChatHubMethods, ChatHubEvents>;

export interface Area {
  app: FastifyInstance;
  world: World;
  hub: HubConnections;
  presence: Presence;
  activities: Activities;
  chat: Chat;
  sessions: Sessions;
  mail: Mailer;
  push: Push;
  iceServers: IceServer[];
  talkTimes: TalkTimes;
  /** Where uploads are kept. */
  uploadFolder: string;
  /** Takes the one file of a request in, for its owner. */
  receiveUpload(request: FastifyRequest, ownerId: string, rule?: UploadRule): Promise<UploadedFile>;
  uploadRoom: UploadRoom;
  /** Rooms with a running game: whoever changed or removed one would wipe out a game that somebody is losing. */
  roomsInPlay: Set<string>;
  /** Whether films and series can be looked up. */
  watchCatalog: boolean;
  /** Answers what a video playlist holds, if the server has such an address: the playlist's id is appended. */
  playlistUrl?: string;
  /** Runs something again and again while the server is up. */
  every(intervalMs: number, run: () => void): void;
  /** An endpoint for signed-in people. */
  handle<N extends EndpointName>(name: N, answer: (call: Call<N>) => Answer<AnswerOf<N>>): void;
  /** An endpoint that needs no session. */
  handlePublic<N extends EndpointName>(name: N, answer: (call: PublicCall<N>) => Answer<AnswerOf<N>>): void;
  /** A method of the chat hub. */
  method: ChatHub['method'];
  /** What happens when someone's page connects to the chat hub, and when that ends. */
  onConnect: ChatHub['onConnect'];
  onDisconnect: ChatHub['onDisconnect'];
  /** A further hub, with a vocabulary and connections of its own. */
  openHub: OpenHub;
}
