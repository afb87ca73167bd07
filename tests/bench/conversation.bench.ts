/*
 * Measures how long a direct conversation takes to appear once it is loaded, and how much work a
 * new message causes in one of 50 and in one of 10,000. Both conversations are filled on the
 * server before ada signs in. Opening is timed inside the page, from the click to the frame that
 * shows the rows, while adding is the difference between two readings of workDone.
 */
import type { Page } from '@playwright/test';
import type { Conversation } from '@/core/wire/social';
import { expect, type TestServer, test } from '../support/test';
import { report } from './report';
import { workDone } from './workDone';

const list = (page: Page) => page.getByLabel(/^Messages (in|with) /);

async function conversationWith(server: TestServer, name: string): Promise<Conversation> {
  const all = (await server.call('ada', 'GET', '/api/dms')) as Conversation[];
  const found = all.find(({ user }) => user.userName === name);
  if (!found) throw new Error(`Ada does not talk to ${name}`);
  return found;
}

function fill(server: TestServer, { id, user }: Conversation, count: number): void {
  // What was there goes first, so the conversation holds exactly the given count.
  server.world.messages.removePlace(id);
  // One message a minute, the last a minute ago: with 50, the first is 50 minutes old.
  const start = Date.now() - (count + 1) * 60_000;
  for (let n = 1; n <= count; n++) {
    // The text varies in length by a fixed pattern, the same in every run: message 1 repeats its
    // sentence 7 times, message 2 once, message 13 not at all.
    server.world.messages.add({
      placeId: id,
      direct: true,
      authorId: user.id,
      content: `Message ${n}. ${'Something to read. '.repeat((n * 7) % 13)}`,
      createdAt: new Date(start + n * 60_000).toISOString(),
    });
  }
}

const open = (page: Page, { user }: Conversation) =>
  page
    .getByRole('list', { name: 'Direct messages' })
    .getByRole('button', { name: new RegExp(`^${user.displayName}.+`) })
    .click();

test('opening conversations, and adding to one of 10,000 messages', async ({ page, server, signIn }) => {
  const long = await conversationWith(server, 'ben');
  const short = await conversationWith(server, 'cleo');
  fill(server, long, 10_000);
  fill(server, short, 50);
  await signIn(page, 'ada');
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });

  const opening: number[] = [];
  // Even turns open the short one, odd turns the long one. Without the first two, 22 samples
  // remain, eleven of each.
  for (let n = 0; n < 24; n++) {
    const next = n % 2 ? long : short;
    // Begun before the click and awaited after it, since the listener has to be there when the
    // button is pressed.
    const shown = page.evaluate(
      (name) =>
        new Promise<number>((resolve) => {
          let pressedAt = 0;
          // Capturing on the window, it notes the time before the button's own handlers run.
          addEventListener('click', ({ timeStamp }) => (pressedAt = timeStamp), {
            once: true,
            capture: true,
          });
          const look = new MutationObserver(() => {
            // The label names the person, so rows of the conversation still open do not count.
            if (!document.querySelector(`[aria-label="Messages with ${name}"] [data-mid]`)) return;
            look.disconnect();
            requestAnimationFrame(() => {
              const { port1, port2 } = new MessageChannel();
              port1.onmessage = () => resolve(performance.now() - pressedAt);
              port2.postMessage(null);
            });
          });
          look.observe(document.body, { childList: true, subtree: true });
        }),
      next.user.displayName,
    );
    await open(page, next);
    const took = await shown;
    // The first look at each loads it.
    if (n > 1) opening.push(took);
  }
  report({ name: 'Opening a loaded conversation', samples: opening, unit: 'ms' });

  const costOfAdding = async (conversation: Conversation) => {
    const hub = await server.openHub(conversation.user.userName);
    const costs: number[] = [];
    await page.mouse.move(0, 0);
    await list(page).evaluate((scroller) => {
      scroller.scrollTop = scroller.scrollHeight;
    });
    await page.waitForTimeout(1500);
    for (let n = 0; n < 30; n++) {
      const before = await workDone(devtools);
      await hub.invoke('SendDirectMessage', conversation.id, `Another one, ${n}`, null, null);
      await expect(list(page)).toContainText(`Another one, ${n}`);
      await page.waitForTimeout(100);
      costs.push((await workDone(devtools)) - before);
    }
    await hub.stop();
    return costs;
  };
  await open(page, short);
  report({ name: 'Adding a direct message to 50: work', samples: await costOfAdding(short), unit: 'ms' });
  await open(page, long);
  // Loads the whole history first, or the message would be added to the latest part alone. Moving
  // between 0 and 40 makes each step a real scroll.
  await list(page).evaluate(async (scroller) => {
    while (!scroller.textContent?.includes('Beginning of conversation')) {
      scroller.scrollTop = scroller.scrollTop === 0 ? 40 : 0;
      await new Promise((resolve) => setTimeout(resolve, 5));
    }
  });
  report({ name: 'Adding a direct message to 10,000: work', samples: await costOfAdding(long), unit: 'ms' });
});
