// @vitest-environment node
import { afterAll, expect, test } from 'vitest';
import { Permission, permissionMask } from '@/core/wire/permissions';
import type { Channel, Role, Server } from '@/core/wire/servers';
import { firstChannel, next, type Person, startServer } from './testServer';

/**
 * All tests here share this one server, so what one of them leaves in its world is there for the
 * next.
 */
const { app, signIn } = await startServer(afterAll);
const { ManageRoles, KickMembers, BanMembers } = Permission;

// Ada sets up a role for Ben, Ben makes a lower one, and the table of attempts then tries the
// borders between them. The final part checks how rights show up as a word in the server list.
test('managers rule only the roles below their own, and hand out only their own rights', async () => {
  const [ada, ben, cleo] = await Promise.all([signIn('ada'), signIn('ben'), signIn('cleo')]);
  const { server } = await firstChannel(ada);
  const at = `/api/servers/${server.id}`;
  const rolesNow = () => ada.call<Role[]>('GET', `${at}/roles`);
  const add = (person: Person, name: string, permissions: number) =>
    person.call<Role>('POST', `${at}/roles`, { name, color: null, permissions });
  // Ben may manage roles and kick, but not ban. That gap is what the attempt with a foreign right
  // relies on.
  const own = await add(ada, 'M'.repeat(64), permissionMask(ManageRoles, KickMembers));
  await ada.call('POST', `${at}/members/${ben.user.id}/roles/${own.id}`);
  const lower = await add(ben, 'Helpers', 0);
  // The new role must land right above 'everyone' and below the role of the person who made it.
  const order = (await rolesNow()).map(({ name }) => name);
  expect(order.slice(-3)).toEqual([own.name, 'Helpers', 'everyone']);

  // The third entry has to be Ben's own role, so this counts on exactly two roles standing above
  // it.
  const [hosts, , highest] = await rolesNow();
  const change = (id = '', body: Partial<Role> = { hoist: true }) =>
    ben.call('PATCH', `${at}/roles/${id}`, body);
  // Each row holds a description, the call, and a part of the expected message, or null where the
  // call must succeed. The calls are functions, so none starts before its turn.
  const attempts: [string, () => Promise<unknown>, string | null][] = [
    ['edits a lower role', () => change(lower.id), null],
    ['grants a right of his', () => change(lower.id, { permissions: permissionMask(KickMembers) }), null],
    ['gives it to someone', () => ben.call('POST', `${at}/members/${cleo.user.id}/roles/${lower.id}`), null],
    ['grants a foreign right', () => change(lower.id, { permissions: permissionMask(BanMembers) }), 'rights'],
    ['edits his own highest role', () => change(highest?.id), 'below your own'],
    ['edits a higher role', () => change(hosts?.id), 'below your own'],
    [
      'takes a higher role',
      () => ben.call('POST', `${at}/members/${ben.user.id}/roles/${hosts?.id}`),
      'below',
    ],
    [
      'moves his role up',
      () => ben.call('PATCH', `${at}/roles/order`, { order: [highest?.id] }),
      'below your own',
    ],
    [
      'lets a member edit',
      () => cleo.call('PATCH', `${at}/roles/${lower.id}`, { hoist: true }),
      'not allowed',
    ],
  ];
  // One after the other, because later rows build on earlier ones: Cleo holds the lower role by
  // the time she tries to edit it.
  for (const [what, attempt, refusal] of attempts) {
    if (refusal) await expect(attempt(), what).rejects.toThrow(refusal);
    else await expect(attempt(), what).resolves.not.toThrow();
  }

  const roleOf = async (person: Person) => (await person.call<Server[]>('GET', '/api/servers'))[0]?.role;
  await ada.call('PATCH', `${at}/roles/${lower.id}`, {
    permissions: permissionMask(Permission.ManageServer),
  });
  // Cleo is an 'Admin' through the lower role, which now manages the server. Ben doesn't hold that
  // role, and managing roles alone leaves him a 'Member'.
  expect([await roleOf(ada), await roleOf(cleo), await roleOf(ben)]).toEqual(['Owner', 'Admin', 'Member']);
});

test('a time-out ends the talk in a voice channel too', async () => {
  const [ada, dan] = await Promise.all([signIn('ada'), signIn('dan')]);
  const { server } = await firstChannel(ada);
  const channels = await ada.call<Channel[]>('GET', `/api/servers/${server.id}/channels`);
  const voice = channels.find(({ type }) => type === 'Voice')?.id ?? '';
  const hub = await dan.openHub();
  await hub.invoke('JoinVoice', voice);
  // Listening begins before the time-out is given, or the event could pass unheard and the test
  // would hang.
  const moved = next(hub, 'VoiceMoved');
  await ada.call('PUT', `/api/servers/${server.id}/moderation/members/${dan.user.id}/timeout`, {
    minutes: 10,
  });
  await moved;
  // The time-out must also refuse a new attempt to join, not just end the running talk.
  await expect(hub.invoke('JoinVoice', voice)).rejects.toThrow('in a time-out');
});

test('the state of the storage is for those who look after the platform', async () => {
  const [ada, ben] = await Promise.all([signIn('ada'), signIn('ben')]);
  const { size: fileCount } = app.world.uploads;
  // The count comes from the server's own world, so uploads left by earlier tests don't matter.
  expect(await ada.call('GET', '/api/admin/storage')).toMatchObject({ level: 'ok', fileCount });
  await expect(ben.call('GET', '/api/admin/storage')).rejects.toThrow('not allowed');
});
