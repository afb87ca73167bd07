/** The fixed id that the server gives its built-in bot. */
export const FREE_GAMES_BOT_ID = 'd7b1f3a2-0d10-4a00-8000-5e0000000f00';

export function isFreeGamesBot(userId: string | null | undefined): boolean {
  return userId === FREE_GAMES_BOT_ID;
}
