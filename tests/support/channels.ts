import type { Page } from '@playwright/test';
import type { TestServer } from './test';

export function channelNamed(server: TestServer, name: string, serverName = 'Sunday Society') {
  const home = [...server.world.servers.values()].find((one) => one.name === serverName);
  const channel = [...server.world.channels.values()].find(
    (one) => one.serverId === home?.id && one.name === name,
  );
  if (!channel) throw new Error(`${serverName} has no channel ${name}`);
  return channel;
}

export async function openServer(page: Page, name = 'Sunday Society'): Promise<void> {
  await page.getByRole('navigation', { name: 'Places' }).getByRole('button', { name }).click();
}

/** Joins it, too, when it is a voice channel. */
export async function pressChannel(page: Page, name: string, serverName?: string): Promise<void> {
  await openServer(page, serverName);
  await page.getByRole('navigation', { name: 'Channels' }).getByRole('button', { name }).first().click();
}

/** Opens a chat or a table, and waits until it is there. */
export async function openChannel(page: Page, name: string, serverName?: string): Promise<void> {
  await pressChannel(page, name, serverName);
  const chat = page.getByRole('region', { name: `Messages in #${name}` });
  await chat.or(page.getByRole('region', { name: `Entries of ${name}` })).waitFor();
}

/** Fills a channel with a long conversation, in place of what it holds. */
export function fillChannel(server: TestServer, name: string, count: number, serverName?: string): void {
  const { id: placeId } = channelNamed(server, name, serverName);
  server.world.messages.removePlace(placeId);
  const authors = [...server.world.users.values()].slice(0, 4);
  const lastAt = Date.now() - 60_000;
  for (let n = 1; n <= count; n++) {
    server.world.messages.add({
      placeId,
      direct: false,
      authorId: authors[Math.floor(n / 3) % authors.length]?.id ?? '',
      // Lines of different lengths, so that no two neighbours are equally high by design.
      content: `Message ${n}. ${'Something to read. '.repeat((n * 7) % 13)}`,
      createdAt: new Date(lastAt - (count - n) * 60_000).toISOString(),
    });
  }
}
