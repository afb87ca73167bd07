// @vitest-environment node
import { expect, test } from 'vitest';
import { createApp } from '../app';
import { PASSWORD, temporaryFolder } from '../testServer';

test('the demo password is told only as long as it opens the door', async () => {
  const dataFolder = temporaryFolder();
  // Every call is a full start and stop on the same folder, so the order of the calls below
  // matters.
  const told = async (demoPassword?: string) => {
    const { server, demo } = await createApp({ dataFolder, demoPassword });
    await server.close();
    return demo.password;
  };
  const made = await told();
  expect(await told()).toBe(made);
  expect(await told(PASSWORD)).toBe(PASSWORD);
  // The kept file still holds the first password, which no longer fits the hashes.
  expect(await told()).toBe('(the one chosen earlier)');
});
