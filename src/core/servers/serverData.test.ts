// @vitest-environment node
import { beforeEach, expect, it } from 'vitest';
import { createServerData } from './serverData';

/**
 * A timer fires only after the promise callbacks already queued have run, so an answer has reached
 * the store by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

/** What each request was for, and how to answer it. */
let asked: { serverId: string; answer: (names: string[]) => void; fail: () => void }[];
let data: ReturnType<typeof createServerData<string[]>>;

beforeEach(() => {
  asked = [];
  data = createServerData<string[]>(
    (serverId) =>
      new Promise((answer, reject) => {
        // Requests stay open until a test settles them through their place in `asked`, which lets
        // answers arrive in whatever order it picks.
        asked.push({ serverId, answer, fail: () => reject(new Error('')) });
      }),
    [],
    'Not now.',
  );
});

it('is asked for once by all who look, and again by the next to look after a change', async () => {
  const leave = [data.watch('a'), data.watch('a')];
  expect(asked).toHaveLength(1);
  asked[0]?.answer(['general']);
  await settled();
  for (const stop of leave) stop();
  // Looking again sends nothing, because the era is still the one in which the first request was
  // made.
  data.watch('a')();
  expect(await data.fresh('a')).toEqual(['general']);
  expect(asked).toHaveLength(1);

  // Nobody looks, so nothing is loaded yet.
  data.outdate();
  expect(asked).toHaveLength(1);
  const fresh = data.fresh('a');
  asked[1]?.answer(['general', 'new']);
  expect(await fresh).toEqual(['general', 'new']);

  // The list is up to date, so watching adds no request; with a viewer there, `outdate` sends the
  // third at once.
  data.watch('a');
  data.outdate();
  expect(asked).toHaveLength(3);
});

it('keeps what is known when a reload fails, and tries again for the next who looks', async () => {
  data.watch('a');
  asked[0]?.answer(['general']);
  await settled();
  data.outdate();
  asked[1]?.fail();
  await settled();
  expect(data.get('a')).toMatchObject({ state: 'failed', error: 'Not now.', value: ['general'] });

  // The failure reset `askedIn` to -1, so a new viewer causes a request although the era has not
  // changed.
  data.watch('a');
  asked[2]?.answer(['general']);
  await settled();
  expect(data.get('a').state).toBe('ready');
});

it('is not taken for up to date when a reload fails that a newer one has overtaken', async () => {
  data.watch('a');
  asked[0]?.answer(['general']);
  await settled();
  const saving = data.load('a').then(() => data.get('a').value);
  await settled();
  data.outdate();
  // This load is no longer the latest, so its failure is not recorded; `saving` goes on to wait
  // for the third request.
  asked[1]?.fail();
  await settled();
  asked[2]?.answer(['general', 'new']);
  expect(await saving).toEqual(['general', 'new']);
});

it('lets an answer from before a change lose to the one after it', async () => {
  data.watch('a');
  await settled();
  data.outdate();
  asked[1]?.answer(['new']);
  await settled();
  // The first request is answered last, and its list must not replace the newer one.
  asked[0]?.answer(['old']);
  await settled();
  expect(data.get('a').value).toEqual(['new']);
});
