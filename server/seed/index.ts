/** The demo people: their password, and the world they are found in on the first start. */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { findByName } from '../people';
import { checkPassword, hashPassword, readableCode } from '../secrets';
import type { UserRecord, World } from '../state';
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
  const password = demoPassword ?? keptPassword(join(dataFolder, 'demo-password.txt'), fresh);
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
  const isGood = fresh || demoPassword || (await opensAny(password, people));
  const invite = [...world.invites.values()].find(({ reusable }) => reusable);
  return {
    userNames: people.map(({ userName }) => userName),
    password: isGood ? password : '(the one chosen earlier)',
    inviteCode: invite?.id ?? '(none left)',
  };
}

/** A kept password is no longer good once the environment has given another, which is written down nowhere. */
async function opensAny(password: string, people: UserRecord[]): Promise<boolean> {
  for (const hash of new Set(people.map(({ passwordHash }) => passwordHash)))
    if (await checkPassword(password, hash, { from: 'seed' })) return true;
  return false;
}

function keptPassword(file: string, fresh: boolean): string {
  if (existsSync(file)) return readFileSync(file, 'utf8').trim();
  if (!fresh) return '';
  const password = readableCode(3).toLowerCase();
  writeFileSync(file, `${password}\n`, { mode: 0o600 });
  return password;
}
