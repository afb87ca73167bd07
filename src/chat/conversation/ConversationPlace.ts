/** How a conversation speaks of the place it is in, and what the reader may do there. */
export interface ConversationPlace {
  /** Names the list of messages. */
  label: string;
  /** The place in words, such as "#general", where it is not clear from the rest. */
  name?: string;
  /** How polls name it. */
  pollName: string;
  /** Whose stickers are offered; a place without a server has none. */
  serverId?: string;
  /** The address of a picture behind the messages. */
  background?: string;
  rights: {
    canPin: boolean;
    canUseCommands: boolean;
    canSendVoiceMessages: boolean;
    /** Whether roles that not everybody may mention are offered too. */
    canMentionAll: boolean;
  };
}
