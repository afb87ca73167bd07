import type { Suggestion } from '@/core/wire/suggestions';

/** More votes first, then the newer one. */
export function compareIdeas(a: Suggestion, b: Suggestion): number {
  if (a.votes !== b.votes) return b.votes - a.votes;
  if (a.createdAt === b.createdAt) return 0;
  return a.createdAt < b.createdAt ? 1 : -1;
}
