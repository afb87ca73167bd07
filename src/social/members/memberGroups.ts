import type { Role, ServerMember } from '@/core/wire/servers';
import { byName } from '../byName';

interface MemberGroup {
  key: string;
  label: string;
  color: string | null;
  people: ServerMember[];
}

/** People under the highest of their roles that stands apart, highest role first; the rest come last. */
function groupByRole(people: ServerMember[]): MemberGroup[] {
  const groups = new Map<string, MemberGroup & { position: number }>();
  for (const person of people) {
    const role = person.roles
      .filter(({ hoist }) => hoist)
      .reduce<Role | undefined>(
        (top, next) => (top && top.position >= next.position ? top : next),
        undefined,
      );
    const { id = 'online', name = 'Online', color = null, position = -1 } = role ?? {};
    const group = groups.get(id) ?? { key: id, label: name, color, position, people: [] };
    group.people.push(person);
    groups.set(id, group);
  }
  const sorted = [...groups.values()].sort((a, b) => b.position - a.position);
  for (const group of sorted) group.people.sort(byName);
  return sorted;
}

export function groupMembers(members: ServerMember[], online: ReadonlySet<string>) {
  const people = members.filter(({ isBot }) => !isBot);
  const around = people.filter(({ id }) => online.has(id));
  return {
    people,
    around,
    groups: groupByRole(around),
    offline: people.filter(({ id }) => !online.has(id)).sort(byName),
    bots: members.filter(({ isBot }) => isBot).sort(byName),
  };
}
