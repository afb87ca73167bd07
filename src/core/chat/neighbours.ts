/** What the chat store needs of voice and calls, which register themselves here. */
interface ChatNeighbours {
  /** Asks whether a call of the user runs on another device. */
  refreshElsewhere: () => Promise<unknown>;
  /** The voice channel that the user is in on this page. */
  currentVoiceChannelId: () => string | null;
}

export const chatNeighbours: ChatNeighbours = {
  refreshElsewhere: async () => undefined,
  currentVoiceChannelId: () => null,
};

export function registerChatNeighbours(neighbours: Partial<ChatNeighbours>): void {
  Object.assign(chatNeighbours, neighbours);
}
