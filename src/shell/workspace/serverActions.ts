import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { createChannel, serverMembers } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import type { ChannelType } from '@/core/wire/servers';
import { closeOverlay, openOverlay, useOverlaysStore } from './overlaysStore';
import { openServer } from './workspaceStore';

function inviteWords(serverId: string) {
  const name = useServersStore.getState().servers.find(({ id }) => id === serverId)?.name ?? 'this server';
  return { title: 'Invite code', note: `Share this one-time code so a friend can join ${name}.` };
}

/**
 * The dialog says why there is no code. It opens at once, not over what people write while they wait, nor over the
 * answers to a call that rings by then.
 */
export async function offerInviteCode(serverId: string): Promise<void> {
  const waiting = inviteWords(serverId);
  openOverlay('inviteCode', waiting);
  const isOpen = () => useOverlaysStore.getState().inviteCode === waiting;
  try {
    const { code } = await api.createServerInvite(serverId);
    if (isOpen()) openOverlay('inviteCode', { ...waiting, code });
  } catch (reason) {
    const error = failureText(reason, 'Could not create an invite code. Please try again.');
    if (isOpen()) openOverlay('inviteCode', { title: 'Invite code', error });
  }
}

/** Runs a prompt's request: success closes the prompt, which itself says why one failed. */
const answering =
  <Choices extends unknown[]>(request: (text: string, ...choices: Choices) => Promise<unknown>) =>
  async (typed: string, ...choices: Choices): Promise<void> => {
    const text = typed.trim();
    if (!text) return;
    await request(text, ...choices);
    closeOverlay('prompt');
  };

export const submitNewServer = answering((name) => useServersStore.getState().create(name));
export const submitInviteCode = answering((code) => useServersStore.getState().join(code));
export const submitNewChannel = answering<[ChannelType]>(async (name, type) => {
  const serverId = useServersStore.getState().currentId;
  if (serverId) await createChannel(serverId, name, type);
});

/** Rejects when the server refuses. The list is up to date once it settles. */
export async function removeMember(serverId: string, userId: string): Promise<void> {
  try {
    await api.kick(userId, serverId);
  } finally {
    await serverMembers.load(serverId);
  }
}

export function openServerSettings(serverId: string): void {
  openServer(serverId);
  openOverlay('serverSettings', { tab: 'overview' });
}

export function openServerEvents(serverId: string): void {
  openServer(serverId);
  openOverlay('events', {});
}
