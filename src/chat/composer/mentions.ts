import type { People } from '../messages/chatPerson';

const MAX_CANDIDATES = 8;

export interface MentionCandidate {
  id: string;
  userName: string;
  displayName: string;
  avatarUrl?: string | null;
  accentColor?: string | null;
}

export const EVERYONE: MentionCandidate = { id: 'everyone', userName: 'everyone', displayName: 'Everyone' };

export function mentionCandidates(typed: string, people: People): MentionCandidate[] {
  const query = typed.toLowerCase();
  const found: MentionCandidate[] = 'everyone'.includes(query) ? [EVERYONE] : [];
  for (const person of people.values()) {
    if (found.length >= MAX_CANDIDATES) break;
    const names = [person.userName, person.displayName];
    if (!person.isBot && names.some((name) => name.toLowerCase().includes(query))) found.push(person);
  }
  return found;
}
