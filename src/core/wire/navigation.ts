/** A place to open: carried by notifications, pushes and in-app events. */
export interface NavigationTarget {
  type: 'channel' | 'voice' | 'dm' | 'call' | 'friend-request' | 'events' | 'ideas';
  serverId?: string;
  channelId?: string;
  conversationId?: string;
  eventId?: string;
}
