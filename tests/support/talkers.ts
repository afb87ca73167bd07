/*
 * Opens pages that sign in and talk without views, finds a voice channel for them, and waits until
 * they hear each other. Each page has a browser context of its own, which keeps storage and
 * sign-ins apart.
 */
import { type Browser, expect, type Page } from '@playwright/test';
import { openLab } from './openLab';
import type { TalkLab } from './talkLab';
import type { TestServer } from './test';

declare const lab: TalkLab;

/** Opens a page that talks as one of the demo people, without the program's views. */
export async function openTalker(
  browser: Browser,
  server: TestServer,
  userName: string,
  prepare?: (page: Page) => Promise<void>,
): Promise<Page> {
  const context = await browser.newContext({ baseURL: server.url, permissions: ['microphone', 'camera'] });
  const page = await context.newPage();
  // Runs before the first navigation, so that routes and init scripts set here already apply to
  // it.
  await prepare?.(page);
  await openLab(page, 'talkLab.ts');
  await page.evaluate(([name, password]) => lab.signIn(name, password), [userName, server.password] as const);
  return page;
}

export function voiceChannel(server: TestServer): string {
  const channel = [...server.world.channels.values()].find(({ type }) => type === 'Voice');
  if (!channel) throw new Error('There is no voice channel');
  return channel.id;
}

/** Everyone hears everyone else, and nobody twice. */
export async function waitUntilAllHear(people: Page[]): Promise<void> {
  await expect(async () => {
    // Of three people each must count two links with arriving audio. A doubled link would give
    // three and fail the attempt, which is then repeated.
    const heard = await Promise.all(people.map((page) => page.evaluate(() => lab.heard())));
    expect(heard).toEqual(people.map(() => people.length - 1));
  }).toPass({ timeout: 30_000 });
}
