/** Asks the open chat to show a thread; the detail is an `OpenThreadDetail`. */
export const OPEN_THREAD_EVENT = 'velmora:open-thread';

export interface OpenThreadDetail {
  channelId: string;
  messageId: number;
}
