/** The chat hub's vocabulary, joined from the areas: what a client may invoke and what the server sends. */

import type { ActivityEvents, ActivityMethods } from './activity';
import type { CharactersEvents } from './characters';
import type { DensEvents, DensMethods } from './dens';
import type { EventsEvents } from './events';
import type { MediaMethods } from './media';
import type { MessagesEvents, MessagesMethods } from './messages';
import type { PeopleEvents, PeopleMethods } from './people';
import type { RoomsEvents, RoomsMethods } from './rooms';
import type { ServersEvents } from './servers';
import type { SocialEvents, SocialMethods } from './social';
import type { SuggestionsEvents } from './suggestions';
import type { TablesEvents } from './tables';
import type { VoiceEvents, VoiceMethods } from './voice';
import type { WatchEvents } from './watch';

export const CHAT_HUB_PATH = '/hubs/chat';

/**
 * Two areas that declare the same name with different types fail to compile here. `chatCalls` in
 * `input/` is typed by this interface, so a method added to an area needs the shapes of its
 * arguments there too.
 */
export interface ChatHubMethods
  extends PeopleMethods,
    RoomsMethods,
    DensMethods,
    VoiceMethods,
    ActivityMethods,
    MessagesMethods,
    SocialMethods,
    MediaMethods {}

/**
 * An area may have only one side: media has methods but no events here, tables and watch the
 * reverse.
 */
export interface ChatHubEvents
  extends MessagesEvents,
    TablesEvents,
    PeopleEvents,
    RoomsEvents,
    DensEvents,
    ActivityEvents,
    CharactersEvents,
    EventsEvents,
    SuggestionsEvents,
    ServersEvents,
    SocialEvents,
    VoiceEvents,
    WatchEvents {}

/**
 * Follows the interface, so a new method's name is allowed as soon as its area declares it.
 */
export type HubMethodName = keyof ChatHubMethods;
export type HubEventName = keyof ChatHubEvents;
