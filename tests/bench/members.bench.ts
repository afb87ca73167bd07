/*
 * Measures the work one person's coming or going causes in a page that lists 1,000 members. Ben's
 * hub is opened and stopped in turn while ada's page looks on, and his dot must change before the
 * next step begins.
 */
import { openChannel } from '../support/channels';
import { expect, test } from '../support/test';
import { report } from './report';
import { workDone } from './workDone';

const MEMBERS = 1000;

test('someone comes and goes in a large server', async ({ page, server, signIn }) => {
  // Has to be in place before signing in, so that the page gets the longer list. The real members
  // stay, Ben among them, and copies of the second one with ids of their own fill it up to 1,000.
  await page.route(/\/api\/servers\/[^/]+\/members$/, async (route) => {
    const members = (await (await route.fetch()).json()) as { id: string; displayName: string }[];
    for (let n = members.length; n < MEMBERS; n++) {
      members.push({ ...(members[1] as (typeof members)[0]), id: `member-${n}`, displayName: `Member ${n}` });
    }
    await route.fulfill({ json: members });
  });
  await signIn(page, 'ada');
  await openChannel(page, 'general');
  const ben = page
    .getByLabel('Members', { exact: true })
    .locator('.person')
    .filter({ has: page.getByText('Ben', { exact: true }) })
    .locator('.dot');
  await expect(ben).toHaveClass(/offline/);

  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' });
  // The workspace fetches the code of its windows a while after it opened.
  await page.waitForTimeout(8000);
  const samples: number[] = [];
  // Hands back what the change returned, as the opened hub is needed to stop it again.
  const measure = async <T>(change: () => Promise<T>) => {
    const before = await workDone(devtools);
    const result = await change();
    // Enough to draw it. In a longer time, the page's own clocks would be counted too.
    await page.waitForTimeout(250);
    samples.push((await workDone(devtools)) - before);
    return result;
  };
  // Ten rounds of coming and going give 20 samples.
  for (let n = 0; n < 10; n++) {
    const hub = await measure(() => server.openHub('ben'));
    await expect(ben).toHaveClass(/online/);
    await page.waitForTimeout(500);
    await measure(() => hub.stop());
    await expect(ben).toHaveClass(/offline/);
    await page.waitForTimeout(500);
  }
  report({ name: 'One presence change with 1,000 members: work', samples, unit: 'ms', limit: 16 });
});
