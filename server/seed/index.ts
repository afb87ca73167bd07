/** The demo people: their password, and the world they are found in on the first start. */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { findByName } from '../people';
import { checkPassword, hashPassword, readableCode } from '../secrets';
import type { World } from '../state';
import { buildWorld } from './buildWorld';

const DEMO_PEOPLE = ['ada', 'ben', 'cleo', 'dan'];

export interface DemoAccess {
  userNames: string[];
  password: string;
  inviteCode: string;
}

interface Given {
  world: World;
  fresh: boolean;
  dataFolder: string;
  uploadFolder: string;
  demoPassword?: string;
}

export async function prepareDemo({
  world,
  fresh,
  dataFolder,
  uploadFolder,
  demoPassword,
}: Given): Promise<DemoAccess> {
  if (fresh) buildWorld(world, uploadFolder);
  const password = demoPassword ?? keptPassword(join(dataFolder, 'demo-password.txt'));
  const people = DEMO_PEOPLE.flatMap((name) => findByName(world, name) ?? []);
  // A new password in the environment holds from the next start on; one that a person chose is left alone.
  const [first] = people;
  if (
    first &&
    (fresh || (demoPassword && !(await checkPassword(password, first.passwordHash, { from: 'seed' }))))
  ) {
    // They share a password anyway, so one slow hash will do.
    const passwordHash = await hashPassword(password, { from: 'seed' });
    for (const user of people) user.passwordHash = passwordHash;
  }
  const invite = [...world.invites.values()].find(({ reusable }) => reusable);
  return {
    userNames: people.map(({ userName }) => userName),
    password,
    inviteCode: invite?.id ?? '(none left)',
  };
}

function keptPassword(file: string): string {
  if (existsSync(file)) return readFileSync(file, 'utf8').trim();
  const password = readableCode(3).toLowerCase();
  writeFileSync(file, `${password}\n`, { mode: 0o600 });
  return password;
}
