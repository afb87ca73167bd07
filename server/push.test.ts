// @vitest-environment node
import { createDecipheriv, createECDH, createPublicKey, hkdfSync, randomBytes, verify } from 'node:crypto';
import { expect, test, vi } from 'vitest';
import { HubConnections } from './hub/connections';
import { createUser } from './people';
import { Push } from './push';
import { createWorld } from './state';

test('a browser can read what it is sent, and a push service knows the sender', async () => {
  // The test plays the browser: it holds the private key and the 16 random bytes that a
  // subscription shares with the server.
  const browser = createECDH('prime256v1');
  const theirKey = browser.generateKeys();
  const auth = randomBytes(16);
  const world = createWorld();
  const push = new Push(world, new HubConnections());
  const subscription = {
    e: 'https://push.example/box/1',
    p: theirKey.toString('base64url'),
    a: auth.toString('base64url'),
  };
  const user = createUser(world, {
    userName: 'ada',
    pushTokens: [
      { token: JSON.stringify(subscription), platform: 'web' },
      { token: JSON.stringify({ ...subscription, e: 'https://push.example/gone' }), platform: 'web' },
    ],
  });
  // The address ending in 1 accepts the message, and the other answers 410, so its subscription
  // has to be dropped.
  const post = vi.fn(
    async (url: string, _: RequestInit) => new Response(null, { status: url.endsWith('1') ? 201 : 410 }),
  );
  vi.stubGlobal('fetch', post);
  const message = {
    title: 'Ben',
    body: 'Soup?',
    urgent: false,
    data: { type: 'dm', conversationId: 'x' },
  } as const;
  // Both subscriptions are counted, although one is removed in the same call.
  expect(await push.send(user, message)).toEqual({ sent: 1, subscriptions: 2 });
  expect(user.pushTokens).toHaveLength(1);

  const { body, headers } = post.mock.calls[0]?.[1] ?? {};
  const record = Buffer.from(body as Buffer);
  // 16 bytes of salt, 4 of record size and 1 of key length come first, so the server's key of 65
  // bytes lies from 21 to 86. The sealed text follows.
  const [salt, serverKey, sealed] = [record.subarray(0, 16), record.subarray(21, 86), record.subarray(86)];
  const derive = (secret: Buffer, salting: Buffer, info: Buffer | string, length: number) =>
    Buffer.from(hkdfSync('sha256', secret, salting, info, length));
  const info = Buffer.concat([Buffer.from('WebPush: info\0'), theirKey, serverKey]);
  // The browser's private key and the server's public one give the same secret that the server got
  // from the opposite halves.
  const secret = derive(browser.computeSecret(serverKey), auth, info, 32);
  const key = derive(secret, salt, 'Content-Encoding: aes128gcm\0', 16);
  const opener = createDecipheriv('aes-128-gcm', key, derive(secret, salt, 'Content-Encoding: nonce\0', 12));
  // The last 16 bytes are the tag. It has to be set before `final()`, which throws if anything was
  // altered.
  opener.setAuthTag(sealed.subarray(-16));
  const text = Buffer.concat([opener.update(sealed.subarray(0, -16)), opener.final()]);
  // The byte 2 ends the last record and is no part of the JSON.
  expect(text.at(-1)).toBe(2);
  expect(JSON.parse(text.subarray(0, -1).toString())).toEqual(message);

  const pass = /t=([^,]+)/.exec((headers as Record<string, string>).Authorization ?? '')?.[1] ?? '';
  const [head, claims, signature] = pass.split('.');
  // The first byte only names the form of the point; x and y follow with 32 bytes each.
  const point = Buffer.from(push.publicKey, 'base64url');
  const [x, y] = [point.subarray(1, 33).toString('base64url'), point.subarray(33).toString('base64url')];
  const sender = createPublicKey({ key: { kty: 'EC', crv: 'P-256', x, y }, format: 'jwk' });
  // The signature covers the two encoded parts as they were sent, with the dot between them.
  const signed = Buffer.from(`${head}.${claims}`);
  expect(
    verify(
      'sha256',
      signed,
      { key: sender, dsaEncoding: 'ieee-p1363' },
      Buffer.from(signature ?? '', 'base64url'),
    ),
  ).toBe(true);
});
