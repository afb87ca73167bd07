/*
 * Puts four people into one browser page, each with their own mesh of peer connections, and checks
 * after each disturbance that all of them still hear one another. The steps must run in order: the
 * camera that the first one leaves on window is cloned by the next two, and the last one addresses
 * z, who exists only since the renaming. What the page's callbacks share lives on window, because
 * functions given to page.evaluate run in the browser and cannot see the test's variables.
 */
import type { MeshLab } from './support/meshLab';
import { openLab } from './support/openLab';
import { expect, test } from './support/test';

declare const lab: MeshLab;

test('people hear each other through everything that crosses on the way', async ({ page }) => {
  // Four people make 4 × 3 = 12 directed pairs, but the number merely labels a failure. The check
  // itself is that the lab is connected and its list of the deaf is empty.
  const everyoneHears = (pairs: number) =>
    expect
      .poll(() => page.evaluate(async () => [lab.isConnected(), await lab.deaf()]), `${pairs} pairs hear`)
      .toEqual([true, []]);
  const arrived = (id: string) => page.evaluate((who) => lab.person(who).tracks, id);

  await openLab(page, 'meshLab.ts');
  await page.evaluate(async () => {
    for (const id of ['a', 'b', 'c', 'd']) await lab.join(id);
  });
  await everyoneHears(12);

  await test.step('a camera goes off and on without a new offer', async () => {
    await page.evaluate(async () => {
      const camera = await navigator.mediaDevices.getUserMedia({ video: true });
      Object.assign(window, { camera });
      lab.person('b').mesh.setTrack('camera', camera.getVideoTracks()[0] ?? null, camera);
    });
    await expect.poll(() => arrived('a')).toContain('video from b');
    await everyoneHears(12);
    const offers = await page.evaluate(async () => {
      const { camera } = window as unknown as { camera: MediaStream };
      const person = lab.person('b');
      const before = person.offers;
      person.mesh.setTrack('camera', null);
      person.mesh.setTrack('camera', camera.getVideoTracks()[0] ?? null, camera);
      // A new offer would come a moment after setTrack returns, so counting at once could miss it.
      await new Promise((resolve) => setTimeout(resolve, 200));
      return person.offers - before;
    });
    expect(offers).toBe(0);
  });

  await test.step('two turn their cameras on at once, and stay heard over the same link', async () => {
    await page.evaluate(() => {
      const { camera } = window as unknown as { camera: MediaStream };
      const links = () =>
        ['c', 'd'].flatMap((id) =>
          lab
            .person(id)
            .mesh.pcs()
            .map(([, pc]) => pc),
        );
      // Connections cannot be handed out to the test, so the former ones stay in the page and are
      // compared there by identity.
      Object.assign(window, { links, former: links() });
      for (const id of ['c', 'd']) {
        const own = camera.clone();
        lab.person(id).mesh.setTrack('camera', own.getVideoTracks()[0] ?? null, own);
      }
    });
    await expect.poll(() => arrived('c')).toContain('video from d');
    await expect.poll(() => arrived('d')).toContain('video from c');
    await everyoneHears(12);
    const areSame = await page.evaluate(() => {
      const { links, former } = window as unknown as Record<'former', unknown[]> & { links(): unknown[] };
      return links().every((link, index) => link === former[index]);
    });
    expect(areSame).toBe(true);
  });

  await test.step('someone comes back under another id and shows a screen', async () => {
    await page.evaluate(() => {
      const { camera } = window as unknown as { camera: MediaStream };
      lab.rename('b', 'z');
      const screen = camera.clone();
      lab.person('z').mesh.setTrack('screen', screen.getVideoTracks()[0] ?? null, screen);
    });
    await expect.poll(() => arrived('a')).toContain('video from z');
    await everyoneHears(12);
  });

  await test.step('both sides start over at once, and one replaces its connection unannounced', async () => {
    // All four calls run without a pause, so no side can react to the other in between. Nothing is
    // called on d, who has to cope with c's new connection unprepared.
    await page.evaluate(() => {
      lab.person('a').mesh.reconnect('z');
      lab.person('z').mesh.reconnect('a');
      lab.person('c').mesh.remove('d');
      lab.person('c').mesh.add('d');
    });
    await everyoneHears(12);
  });
});
