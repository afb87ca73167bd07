import type { Role } from '@/core/wire/servers';
import type { People } from '../messages/chatPerson';

const MAX_CANDIDATES = 8;
/** However many people match, some roles stay in sight. */
const MAX_ROLES = 3;

interface MentionCandidate {
  id: string;
  userName: string;
  displayName: string;
  avatarUrl?: string | null;
  accentColor?: string | null;
  /** Several people at once. */
  isGroup?: boolean;
}

const EVERYONE = { id: 'everyone', userName: 'everyone', displayName: 'Everyone', isGroup: true };

/** Whom a mention can call: everyone, people, and the roles that may be mentioned and that somebody holds. */
export function mentionCandidates(typed: string, people: People, canMentionAll: boolean): MentionCandidate[] {
  const query = typed.toLowerCase();
  const isMeant = (...names: string[]) => names.some((name) => name.toLowerCase().includes(query));

  const held = new Map<string, Role>();
  for (const { roles = [] } of people.values()) for (const role of roles) held.set(role.id, role);
  const roles = [...held.values()]
    .filter(({ name, mentionable }) => (mentionable || canMentionAll) && isMeant(name))
    .sort((a, b) => b.position - a.position)
    .slice(0, MAX_ROLES)
    .map(({ id, name }) => ({ id, userName: name, displayName: name, isGroup: true }));

  const found: MentionCandidate[] = 'everyone'.includes(query) ? [EVERYONE] : [];
  for (const person of people.values()) {
    if (found.length + roles.length >= MAX_CANDIDATES) break;
    if (!person.isBot && isMeant(person.userName, person.displayName)) found.push(person);
  }
  return [...found, ...roles];
}
