/** The ways to the people of a talk: devices on the chat hub, and bots within this process. */
import type { HubEventName } from '@/core/wire/hub';
import type { HubConnection, HubConnections } from '../hub/connections';
import type { Line, TalkEvent, TalkEvents } from './talk';

export interface BotLine extends Line {
  receive(told: TalkEvent): void;
  /** The server took the bot out of the channel. */
  removed(): void;
}

export type TalkLine = HubConnection | BotLine;

export const isBotLine = (line: TalkLine): line is BotLine => 'receive' in line;

type EventNames = Record<keyof TalkEvents, HubEventName>;

export const VOICE_EVENTS = {
  participants: 'VoiceParticipants',
  joined: 'VoicePeerJoined',
  left: 'VoicePeerLeft',
  signal: 'VoiceSignal',
  state: 'VoiceStateChanged',
  videoKinds: 'VideoKindsChanged',
} as const satisfies EventNames;

export const CALL_EVENTS = {
  participants: 'CallParticipants',
  joined: 'CallPeerJoined',
  left: 'CallPeerLeft',
  signal: 'CallSignal',
  state: 'CallStateChanged',
  videoKinds: 'CallVideoKindsChanged',
} as const satisfies EventNames;

/** Tells lines of a talk's events, under the names they have on the hub. */
export function teller(hub: HubConnections, names: EventNames) {
  return <E extends keyof TalkEvents>(to: TalkLine[], event: E, payload: TalkEvents[E]): void => {
    // Both tables pair the same payloads, which the compiler can't follow through a variable name.
    hub.send(to.filter((line) => !isBotLine(line)) as HubConnection[], names[event], ...([payload] as never));
    for (const line of to) if (isBotLine(line)) line.receive({ event, payload } as TalkEvent);
  };
}
