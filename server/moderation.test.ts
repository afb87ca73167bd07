// @vitest-environment node
import { afterAll, expect, test, vi } from 'vitest';
import type { AuditEntry, Ban, Role, Server } from '@/core/wire/servers';
import { ROLE_PRESETS } from '@/servers/settings/roles/rolePresets';
import { firstChannel, next, startServer } from './testServer';

/**
 * The four tests share this server, so roles and memberships that one of them changes stay changed
 * for the next.
 */
const { signIn } = await startServer(afterAll);

test('moderators keep the peace, and who is out hears nothing more', async () => {
  const [ada, ben, cleo, dan] = await Promise.all(['ada', 'ben', 'cleo', 'dan'].map(signIn));
  if (!ada || !ben || !cleo || !dan) throw new Error('Somebody is missing');
  const { server, channel } = await firstChannel(ada);
  const at = `/api/servers/${server.id}`;
  const [adaHub, danHub] = [await ada.openHub(), await dan.openHub()];
  for (const hub of [adaHub, danHub]) await hub.invoke('JoinChannel', channel.id);
  const say = (content: string) => danHub.invoke('SendMessage', channel.id, content, null, null);

  const hosts = (await ada.call<Role[]>('GET', `${at}/roles`)).find(({ name }) => name === 'Hosts');
  await ada.call('POST', `${at}/members/${ben.user.id}/roles/${hosts?.id}`);
  await ada.call('POST', `${at}/members/${cleo.user.id}/roles/${hosts?.id}`);
  // Ben's new role gives him no power over Ada, nor over Cleo, who holds the same role as he does.
  for (const { user } of [ada, cleo]) {
    const attempt = ben.call('PUT', `${at}/moderation/members/${user.id}/timeout`, { minutes: 10 });
    await expect(attempt, `ben silences ${user.userName}`).rejects.toThrow('not allowed');
  }
  const timeout = (minutes: number) =>
    ben.call('PUT', `${at}/moderation/members/${dan.user.id}/timeout`, { minutes });
  await timeout(10);
  await expect(say('But')).rejects.toThrow('time-out');
  // Zero minutes lifts the time-out, and the audit log below lists it as an action of its own,
  // timeout_clear.
  await timeout(0);

  await ben.call('PUT', `${at}/moderation/channels/${channel.id}/slowmode`, { seconds: 60 });
  const posted = next(adaHub, 'MessageReceived');
  await say('One');
  // Kept for the reaction further down, which needs a message that Dan knew before he was banned.
  const { id: said } = await posted;
  await expect(say('Two')).rejects.toThrow('write again in 1 minute');
  // Two messages in a row within the same minute: if slow mode held for Ada, the second call would
  // reject and fail the test.
  await adaHub.invoke('SendMessage', channel.id, 'Moderators need not wait', null, null);
  await adaHub.invoke('SendMessage', channel.id, 'at all', null, null);

  const gone = next(danHub, 'ServersChanged');
  await ada.call('POST', `${at}/moderation/members/${dan.user.id}/ban`, {});
  // The ban has to reach Dan's connection before the listening starts, or events from before it
  // could be counted.
  await gone;
  const overheard = vi.fn();
  const news = ['MessageReceived', 'ServerActivity', 'MembersChanged', 'MessageReactionNotification'];
  for (const event of news) danHub.on(event, overheard);
  await adaHub.invoke('AddReaction', said, '👋');
  await adaHub.invoke('SendMessage', channel.id, 'Behind his back', null, null);
  // The refused call is also a wait: its round trip on Dan's connection gives stray events time to
  // arrive before the check that there were none.
  await expect(say('Hello?')).rejects.toThrow('does not exist');
  expect(overheard).not.toHaveBeenCalled();

  const { code } = await ada.call<{ code: string }>('POST', `${at}/invites`);
  // As somebody types it who was told it aloud.
  const typed = code.toLowerCase().replaceAll('-', ' ');
  // A function, because the same code is tried twice: refused during the ban, accepted once it is
  // lifted.
  const join = () => dan.call<Server>('POST', '/api/servers/join', { code: typed });
  await expect(join()).rejects.toThrow('banned');
  expect(await ada.call<Ban[]>('GET', `${at}/moderation/bans`)).toEqual([
    { userId: dan.user.id, name: 'Dan', reason: '' },
  ]);
  await ada.call('DELETE', `${at}/moderation/bans/${dan.user.id}`);
  expect(await join()).toMatchObject({ id: server.id });
  const log = await ada.call<AuditEntry[]>('GET', `${at}/moderation/audit-log`);
  // Newest first, so the list runs against the order of the calls above. The unban is on top
  // although Dan has joined since, so joining writes no entry here.
  expect(log.slice(0, 5).map(({ actor, action, detail }) => [actor, action, detail])).toEqual([
    ['Ada', 'unban', undefined],
    ['Ada', 'ban', undefined],
    ['Ben', 'slowmode', '1 minute'],
    ['Ben', 'timeout_clear', undefined],
    ['Ben', 'timeout', '10 minutes'],
  ]);
});

test('whoever has the template “Admin” moderates moderators, but neither equals nor the owner', async () => {
  const [ada, ben, cleo, dan] = await Promise.all([
    signIn('ada'),
    signIn('ben'),
    signIn('cleo'),
    signIn('dan'),
  ]);
  const { id, ownerId } = await ada.call<Server>('POST', '/api/servers', { name: 'Ranks' });
  const at = `/api/servers/${id}`;
  for (const person of [ben, cleo, dan]) {
    // The answer to the invite request is passed on as the body of the join request, since it
    // carries the code. Each person gets an invite of their own.
    await person.call('POST', '/api/servers/join', await ada.call('POST', `${at}/invites`));
  }
  // Creates one role from the preset and gives it to everybody named, so people from the same call
  // are equals.
  const give = async (preset: string, ...people: (typeof ada)[]) => {
    const { name, color, permissions } = ROLE_PRESETS.find((one) => one.id === preset) ?? {};
    const role = await ada.call<Role>('POST', `${at}/roles`, { name, color, permissions });
    for (const { user } of people) await ada.call('POST', `${at}/members/${user.id}/roles/${role.id}`);
  };
  // The newer role stands below the older one.
  await give('moderator', dan);
  await give('admin', ben, cleo);
  const silence = (by: typeof ada, userId: string) =>
    by.call('PUT', `${at}/moderation/members/${userId}/timeout`, { minutes: 1 });
  // Dan's role is the older and therefore the higher one, yet he cannot silence an admin: the
  // place of a role alone does not decide who moderates whom.
  await expect(silence(dan, ben.user.id)).rejects.toThrow('not allowed');
  await expect(silence(ben, cleo.user.id)).rejects.toThrow('not allowed');
  await expect(silence(ben, ownerId)).rejects.toThrow('not allowed');
  // Nor does a time-out put anybody below their moderators, who could lift it.
  await silence(ada, cleo.user.id);
  await expect(silence(dan, cleo.user.id)).rejects.toThrow('not allowed');
  // The allowed case, which shows that the refusals above come from rank and not from a missing
  // right of Ben's.
  await silence(ben, dan.user.id);
});

test('removing someone from one server leaves them in the others', async () => {
  const [ada, dan] = [await signIn('ada'), await signIn('dan')];
  const before = await dan.call<Server[]>('GET', '/api/servers');
  await ada.call('POST', `/api/users/${dan.user.id}/kick`, { serverId: before[0]?.id });
  // Comparing the whole lists proves that just the first server is gone and that the others kept
  // their content and order.
  expect(await dan.call<Server[]>('GET', '/api/servers')).toEqual(before.slice(1));
  const log = await ada.call<AuditEntry[]>('GET', `/api/servers/${before[0]?.id}/moderation/audit-log`);
  expect(log[0]).toMatchObject({ actor: 'Ada', action: 'kick', target: 'Dan' });
});

test('a role that may not look into channels silences its members at once', async () => {
  const ada = await signIn('ada');
  const ben = await signIn('ben');
  const { server, channel } = await firstChannel(ada);
  const hub = await ben.openHub();
  // Ben joins while he still may, so the channel already sends to his connection when the roles
  // lose their permissions. He does not rejoin afterwards.
  await hub.invoke('JoinChannel', channel.id);
  const roles = await ada.call<Role[]>('GET', `/api/servers/${server.id}/roles`);
  for (const { id } of roles) {
    await ada.call('PATCH', `/api/servers/${server.id}/roles/${id}`, { permissions: 0 });
  }
  const overheard = vi.fn();
  hub.on('MessageReceived', overheard);
  hub.on('ServerActivity', overheard);
  const adaHub = await ada.openHub();
  // Ada can still write although every role is at 0, so there is a message that Ben could have
  // overheard.
  await adaHub.invoke('SendMessage', channel.id, 'Among ourselves', null, null);
  // The answer does not matter. The round trip on Ben's connection leaves time for a message that
  // was wrongly sent to him.
  await hub.invoke('GetActiveCall');
  expect(overheard).not.toHaveBeenCalled();
});
