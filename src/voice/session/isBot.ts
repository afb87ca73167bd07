/** Bots talk over connections of the server's own. */
export const isBot = (connectionId: string): boolean => connectionId.startsWith('bot:');
