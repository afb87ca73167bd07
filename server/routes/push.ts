/** Where a person's system notifications go. */
import type { Area } from '../area';
import { badRequest } from '../refusal';

const MAX_TOKENS = 20;

export function pushRoutes({ handle, world, push }: Area): void {
  handle('webPushKey', () => ({ publicKey: push.publicKey }));

  handle('registerPushToken', ({ user, body }) => {
    const { platform, token } = body;
    if (platform === 'web') requireSubscription(token);
    // A device belongs to whoever signed in on it last.
    for (const one of world.users.values())
      one.pushTokens = one.pushTokens.filter((held) => held.token !== token);
    user.pushTokens = [...user.pushTokens, { token, platform }].slice(-MAX_TOKENS);
  });

  handle('removePushToken', ({ user, body }) => {
    user.pushTokens = user.pushTokens.filter(({ token }) => token !== body.token);
  });

  handle('sendPushTest', ({ user }) =>
    push.send(user, {
      title: 'Velmora',
      body: 'Notifications work on this device.',
      urgent: false,
      data: {},
    }),
  );
}

/** The server will post to this address, so it has to be a push service on the open internet. */
function requireSubscription(token: string): void {
  try {
    const { e, p, a } = JSON.parse(token) as Record<string, unknown>;
    const { protocol, hostname } = new URL(String(e));
    const open =
      protocol === 'https:' && /\.[a-z][a-z0-9-]*$/i.test(hostname) && !/\.(local|internal)$/i.test(hostname);
    if (open && typeof p === 'string' && typeof a === 'string') return;
  } catch {
    // Refused below, like every other unusable token.
  }
  throw badRequest('That push subscription is not usable.');
}
