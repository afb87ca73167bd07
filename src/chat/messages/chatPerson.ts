import type { PersonSummary } from '@/core/wire/people';
import type { Role } from '@/core/wire/servers';

/** Someone who can write, be mentioned or react: a member of a server, or the other side of a conversation. */
export interface ChatPerson extends PersonSummary {
  isBot?: boolean;
  roles?: Role[];
}

export type People = ReadonlyMap<string, ChatPerson>;
/** By lower-cased user name, as mentions name people. */
export type PeopleByName = ReadonlyMap<string, ChatPerson>;

const byName = new WeakMap<People, PeopleByName>();

/** Built once for each set of people, however many messages ask. */
export function peopleByName(people: People): PeopleByName {
  let names = byName.get(people);
  if (!names) {
    names = new Map([...people.values()].map((person) => [person.userName.toLowerCase(), person]));
    byName.set(people, names);
  }
  return names;
}
