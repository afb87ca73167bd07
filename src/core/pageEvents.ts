import type { Appearance } from './wire/characters';
import type { NavigationTarget } from './wire/navigation';
import type { OwnGame } from './wire/rooms';

/**
 * What parts of the page tell each other without importing one another: the events of the window, by name,
 * with their details.
 */
interface PageEvents {
  /** Asks the workspace to go to a place. */
  'velmora:open-target': NavigationTarget;
  /** The same, from a notification that was tapped; its target may also be a call or a voice channel. */
  'velmora:push-nav': NavigationTarget;
  /** Asks for a conversation by its id. Sent by calls, whose window lies over the workspace. */
  'velmora:open-dm': string;
  /** Asks for the room in which a game of the person goes on. */
  'velmora:return-to-game': OwnGame;
  /** Asks to accept an invitation to somebody's room, by the token of its link. */
  'velmora:open-room-link': string;
  /** Asks for the details of an event, by its id. */
  'velmora:open-event': string;
  /** Asks the open channel to show a thread. */
  'velmora:open-thread': { channelId: string; messageId: number };
  /** What the person says from now on is for a call, a voice channel, or a room that they have gone back to. */
  'velmora:talk-begins': 'call' | 'voice' | 'left';
  /** A voice message is being recorded, here or in another window, and takes along whatever sounds meanwhile. */
  'velmora:recording-begins': undefined;
  /** A voice message has ended that the person may still be speaking into. */
  'velmora:recording-cut': undefined;
  /** The answers to a call have come over the page. */
  'velmora:call-rings': undefined;
  /** The phone shell is in front again. */
  'velmora:native-wake': undefined;
  /** The signed-in person has marked something as watched, or changed what they had marked. */
  'watch-library-changed': undefined;
  /** The phone shell has made the app a small floating window, or the whole screen again. */
  'velmora:call-pip': { active: boolean };
  /** The person went back to the call from that window. */
  'velmora:call-pip-return': undefined;
  /** The signed-in person's 3D character has changed, or may have. */
  'velmora:character-refresh': undefined;
  /** The same, as it was just saved on this page. */
  'velmora:character-saved': Appearance;
}

type Details<Name extends keyof PageEvents> = PageEvents[Name] extends undefined ? [] : [PageEvents[Name]];

export function sendPageEvent<Name extends keyof PageEvents>(name: Name, ...[detail]: Details<Name>): void {
  window.dispatchEvent(new CustomEvent(name, { detail }));
}

/** Returns the way to stop listening. */
export function onPageEvent<Name extends keyof PageEvents>(
  name: Name,
  handle: (detail: PageEvents[Name]) => void,
): () => void {
  const listener = (event: Event) => handle((event as CustomEvent<PageEvents[Name]>).detail);
  window.addEventListener(name, listener);
  return () => window.removeEventListener(name, listener);
}
