/*
 * Measures what a channel's message list costs the page: adding to a short and to a long list,
 * scrolling, typing during a flood, and switching channels. Ada's page is driven through
 * Playwright while other people send through hubs opened on the test server. Work comes from
 * workDone, read before and after a change, and the other times from clocks inside the page, which
 * the test fetches once they are complete. The samples go to report, some with a limit.
 */
import type { Page } from '@playwright/test';
import { channelNamed, fillChannel, openChannel } from '../support/channels';
import { expect, test } from '../support/test';
import { report } from './report';
import { workDone } from './workDone';

const LONG = 10_000;

const list = (page: Page) => page.getByLabel(/^Messages (in|with) /);

/** Past what counts as new from before. */
async function toPresent(page: Page): Promise<void> {
  await list(page).evaluate((scroller) => {
    scroller.scrollTop = scroller.scrollHeight;
  });
  // Adding is measured at the end of the list, so nothing goes on before the page itself takes the
  // list to be there.
  await expect(page.getByRole('button', { name: 'Jump to Present' })).toBeHidden();
}

/**
 * Setting scrollTop to the value it already has fires no scroll event, so the list is moved
 * between 0 and 40 until the text at the very beginning has been rendered.
 */
async function pageToBeginning(page: Page): Promise<void> {
  await list(page).evaluate(async (scroller) => {
    const isBeginning = () => scroller.textContent?.includes('Beginning of channel history');
    while (!isBeginning()) {
      scroller.scrollTop = scroller.scrollTop === 0 ? 40 : 0;
      await new Promise((resolve) => setTimeout(resolve, 5));
    }
  });
}

test('scrolling and adding in a channel with 10,000 messages', async ({ page, server, signIn }) => {
  fillChannel(server, 'general', LONG);
  fillChannel(server, 'photos', 50);
  await signIn(page, 'ada');
  const devtools = await page.context().newCDPSession(page);
  // The thread's own time, which other work on the machine does not lengthen.
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
  const hub = await server.openHub('ben');

  // Gives thirty samples, each the work counted from just before a send until 100 ms after its
  // text is seen. The channel has to be open already.
  const costOfAdding = async (name: string) => {
    const { id } = channelNamed(server, name);
    const costs: number[] = [];
    // A pointer over the list opens the actions of each row that moves below it.
    await page.mouse.move(0, 0);
    await toPresent(page);
    await page.waitForTimeout(1500);
    for (let n = 0; n < 30; n++) {
      const before = await workDone(devtools);
      await hub.invoke('SendMessage', id, `Another one, ${n}`, null, null);
      // The numbers rise, so "Another one, 1" is awaited before "Another one, 10" exists and
      // cannot be mistaken for it.
      await expect(list(page)).toContainText(`Another one, ${n}`);
      await page.waitForTimeout(100);
      costs.push((await workDone(devtools)) - before);
    }
    return costs;
  };

  await openChannel(page, 'photos');
  report({ name: 'Adding a message to 50: work', samples: await costOfAdding('photos'), unit: 'ms' });

  await openChannel(page, 'general');
  // Leaves the list at its top with the history paged in, which is why the scrolling below goes
  // down first and then up.
  await pageToBeginning(page);
  for (const [direction, name] of [
    [1, 'down'],
    [-1, 'up'],
  ] as const) {
    // The wheel turns whatever lies under the pointer, and costOfAdding has left it in the corner.
    await page.mouse.move(700, 400);
    // Not awaited until the wheel has turned: otherwise the 240 frames would be those of a list at
    // rest.
    const frames = page.evaluate(async () => {
      const times: number[] = [];
      let last = await new Promise<number>(requestAnimationFrame);
      while (times.length < 240) {
        const now = await new Promise<number>(requestAnimationFrame);
        times.push(now - last);
        last = now;
      }
      return times;
    });
    for (let n = 0; n < 200; n++) {
      await page.mouse.wheel(0, direction * 120);
      await page.waitForTimeout(12);
    }
    report({
      name: `Scrolling ${name} through 10,000 messages: frame`,
      samples: await frames,
      unit: 'ms',
      limit: 34,
    });
  }

  report({ name: 'Adding a message to 10,000: work', samples: await costOfAdding('general'), unit: 'ms' });
});

test('typing while 200 messages a second arrive', async ({ page, server, signIn }) => {
  const { id } = channelNamed(server, 'general');
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  const hubs = await Promise.all(['ben', 'cleo', 'dan'].map((name) => server.openHub(name)));
  const field = page.getByRole('textbox', { name: 'Message #general' });
  await field.click();
  await page.evaluate(() => {
    const shown: number[] = [];
    Object.assign(window, { shown });
    // An event's timeStamp and performance.now() share one clock, so a sample also holds the time
    // the key waited before this listener ran.
    addEventListener('keydown', ({ timeStamp }) =>
      requestAnimationFrame(() => {
        // A message to oneself is delivered once the frame has been handed over for painting.
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = () => shown.push(performance.now() - timeStamp);
        port2.postMessage(null);
      }),
    );
  });

  let sent = 0;
  const startedAt = Date.now();
  const flood = setInterval(() => {
    // Counts from the clock, not from the ticks, so a late tick catches up: after 2.5 s 500 are
    // due, and from 10 s on 2000.
    const due = Math.min(2000, ((Date.now() - startedAt) / 1000) * 200);
    for (; sent < due; sent++)
      void hubs[sent % hubs.length]?.invoke('SendMessage', id, `Flood ${sent}`, null, null);
  }, 5);
  // Ninety keys with 95 ms between them take at least 8.55 s, beside a flood of ten.
  for (let n = 0; n < 90; n++) {
    await page.keyboard.press('abcdefghij'[n % 10] as string);
    await page.waitForTimeout(95);
  }
  // The timer must run until the last message is sent, or "Flood 1999" would never arrive.
  await expect.poll(() => sent).toBe(2000);
  clearInterval(flood);
  const samples = await page.evaluate(() => (window as unknown as { shown: number[] }).shown);
  report({ name: 'A key while 200 messages a second arrive: until shown', samples, unit: 'ms', limit: 50 });
  await expect(list(page)).toContainText('Flood 1999');
  await expect(field).toHaveValue('abcdefghij'.repeat(9));
});

test('opening another channel', async ({ page, server, signIn }) => {
  const names = ['general', 'plans', 'photos', 'memes', 'board-games', 'co-op'];
  for (const name of names) fillChannel(server, name, 200);
  const samples: number[] = [];
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  for (let round = 0; round < 3; round++) {
    // The page starts in the first channel, so the other five are each opened for the first time:
    // 15 samples in three rounds.
    for (const name of names.slice(1)) {
      await page.evaluate(() => {
        performance.clearResourceTimings();
        // Started only by the observer below, once no row is left. Watching from the outset, it
        // would take the former channel's rows for the new ones.
        const seen = new MutationObserver(() => {
          if (!document.querySelector('[data-mid]')) return;
          seen.disconnect();
          requestAnimationFrame(() => {
            const { port1, port2 } = new MessageChannel();
            port1.onmessage = () => Object.assign(window, { shownAt: performance.now() });
            port2.postMessage(null);
          });
        });
        // Back to zero, so that the poll below cannot pass on the time of the channel before.
        Object.assign(window, { shownAt: 0 });
        // The old channel's rows go first.
        const gone = new MutationObserver(() => {
          if (document.querySelector('[data-mid]')) return;
          gone.disconnect();
          seen.observe(document.body, { childList: true, subtree: true });
        });
        gone.observe(document.body, { childList: true, subtree: true });
      });
      await openChannel(page, name);
      await expect
        .poll(() => page.evaluate(() => (window as unknown as { shownAt: number }).shownAt))
        .toBeGreaterThan(0);
      samples.push(
        await page.evaluate(() => {
          // Counting starts where the answer has fully arrived, which leaves out the server's
          // share.
          const answer = performance
            .getEntriesByType('resource')
            .findLast(({ name }) => name.endsWith('/messages')) as PerformanceResourceTiming;
          return (window as unknown as { shownAt: number }).shownAt - answer.responseEnd;
        }),
      );
    }
    // Each channel is loaded once in the life of a page.
    await page.reload();
    await openChannel(page, 'general');
  }
  report({ name: 'Opening another channel: from answer to shown', samples, unit: 'ms', limit: 100 });
});
