// @vitest-environment node
import { afterAll, expect, test } from 'vitest';
import type { ChatMessage } from '@/core/wire/messages';
import { MEMBER_PERMISSIONS, Permission, type PermissionBit, permissionMask } from '@/core/wire/permissions';
import type { Role, Server, Sticker } from '@/core/wire/servers';
import { firstChannel, next, startServer } from './testServer';

const { signIn } = await startServer(afterAll);
const [ada, ben] = [await signIn('ada'), await signIn('ben')];
const { server, channel } = await firstChannel(ada);
const roles = await ada.call<Role[]>('GET', `/api/servers/${server.id}/roles`);

/**
 * Replaces the permissions of each role read at the start, so a call undoes what the one before
 * took away and just the given rights are missing. Roles made later, like the choir below, are not
 * in that list and keep theirs.
 */
async function allowOnlyWithout(...rights: PermissionBit[]): Promise<void> {
  // Bit operators on plain numbers cut to 32 bits, so the bits are cleared as BigInt and only the
  // result becomes a number again. With 0b1110 and a mask of 0b0100, 0b1010 remains.
  const permissions = Number(BigInt(MEMBER_PERMISSIONS) & ~BigInt(permissionMask(...rights)));
  for (const { id } of roles) {
    await ada.call('PATCH', `/api/servers/${server.id}/roles/${id}`, { permissions });
  }
}

test('what a member may put into a message follows from the switches of the role', async () => {
  const [adaHub, benHub] = [await ada.openHub(), await ben.openHub()];
  for (const hub of [adaHub, benHub]) await hub.invoke('JoinChannel', channel.id);
  const say = async (content: string, file: object | null = null, replyToId: number | null = null) => {
    // The wait begins before the message is sent, or a quick arrival could be missed. A refused
    // message rejects at the invoke below, which is what the tests for refusals catch.
    const arrived = next(adaHub, 'MessageReceived', ({ authorId }) => authorId === ben.user.id);
    await benHub.invoke('SendMessage', channel.id, content, file, replyToId);
    return (await arrived) as ChatMessage;
  };
  const file = { name: 'A file', url: '/api/uploads/far.png', type: 'image/png', size: 0 };
  const voice = { name: 'Voice message', url: '/api/uploads/voice.webm', type: 'audio/webm', size: 9 };
  const root = await say('See https://example.org');
  expect(root.plainLinks).toBeUndefined();
  // Gives the root its first reply while everything is still allowed. Later the root stands for a
  // thread that exists, and this reply, which nobody has answered, for one yet to be started.
  const answered = await say('A thread', null, root.id);

  await allowOnlyWithout(Permission.SendVoiceMessages);
  await expect(say('', voice)).rejects.toThrow('voice messages');
  await say('', file);

  await allowOnlyWithout(Permission.AttachFiles);
  await say('', voice);
  await expect(say('', file)).rejects.toThrow('attach files');

  const elsewhere = await ada.call<Server>('POST', '/api/servers', { name: 'Elsewhere' });
  const [sticker] = await ada.call<Sticker[]>('GET', `/api/servers/${server.id}/stickers`);
  await allowOnlyWithout(Permission.UseExternalStickers);
  // The sticker still belongs to this server, so the missing right for external ones does not
  // matter.
  await say('', { ...file, ...sticker });
  await ada.call('POST', `/api/servers/${elsewhere.id}/stickers`, sticker);
  // With its copy in the other server and the original deleted here, the same sticker now counts
  // as external.
  await ada.call('DELETE', `/api/stickers/${sticker?.id}`);
  await expect(say('', { ...file, ...sticker })).rejects.toThrow('stickers of other servers');

  await allowOnlyWithout(Permission.CreatePublicThreads);
  await say('Another reply', null, root.id);
  await expect(say('Anew', null, answered.id)).rejects.toThrow('start threads');
  await allowOnlyWithout(Permission.SendMessagesInThreads);
  await expect(say('Once more', null, root.id)).rejects.toThrow('reply in threads');

  await allowOnlyWithout(Permission.EmbedLinks);
  // Without this right the message is not refused: it arrives with a mark that its links stay
  // plain.
  expect(await say('See https://example.org')).toMatchObject({ plainLinks: true });

  // Only a role that anyone may mention calls its members, unless the author may mention all.
  const choir = await ada.call<Role>('POST', `/api/servers/${server.id}/roles`, {
    name: 'Night choir',
    color: null,
    permissions: 0,
  });
  await ada.call('POST', `/api/servers/${server.id}/members/${ada.user.id}/roles/${choir.id}`);
  const called = [{ name: 'Night choir', userIds: [ada.user.id] }];
  expect((await say('@night choir, sing')).roleMentions).toBeUndefined();
  const change = (id = '', body: Partial<Role> = {}) =>
    ada.call('PATCH', `/api/servers/${server.id}/roles/${id}`, body);
  await change(choir.id, { mentionable: true });
  expect((await say('@night choir, sing')).roleMentions).toEqual(called);
  // Case is ignored, but the name has to end where the role's does, so one more letter calls
  // nobody.
  expect((await say('@night choirs')).roleMentions).toBeUndefined();
  // Taken back so that the calls below can succeed only through the right to mention everyone.
  await change(choir.id, { mentionable: false });
  const everybody = roles.find(({ isDefault }) => isDefault);
  expect((await say('@everyone, sing')).plainEveryone).toBe(true);
  await change(everybody?.id, {
    permissions: MEMBER_PERMISSIONS + permissionMask(Permission.MentionEveryone),
  });
  expect((await say('@night choir, sing')).roleMentions).toEqual(called);
  expect((await say('@everyone, sing')).plainEveryone).toBeUndefined();

  await allowOnlyWithout(Permission.UseApplicationCommands);
  // A refused command is answered with a chat message instead of a rejected call, so it is awaited
  // by its words.
  const refusal = next(adaHub, 'MessageReceived', ({ content }) => content.includes('not allowed'));
  await benHub.invoke('SendMessage', channel.id, '/play rain', null, null);
  expect(await refusal).toMatchObject({ content: 'You are not allowed to use commands here.' });
});
