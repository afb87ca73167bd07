/** Web push: messages encrypted for one browser and handed to its push service. */
import {
  createCipheriv,
  createECDH,
  createPrivateKey,
  createPublicKey,
  generateKeyPairSync,
  hkdfSync,
  type JsonWebKey,
  randomBytes,
  sign,
} from 'node:crypto';
import type { NavigationTarget } from '@/core/wire/navigation';
import type { HubConnections } from './hub/connections';
import type { UserRecord, World } from './state';

const TIMEOUT_MS = 10_000;
/**
 * How long the push service may hold a message for a browser that is offline, sent as its `TTL`.
 */
const KEEP_SECONDS = 24 * 3600;

/**
 * Encrypted whole, as JSON. `urgent` also goes into a header, since the push service can't read
 * the rest.
 */
interface PushMessage {
  title: string;
  body: string;
  urgent: boolean;
  data: NavigationTarget | Record<string, never>;
}

/**
 * Signs and sends with one key pair for the whole server. `send` tries each browser through
 * `deliver`, which turns every failure into an outcome, and then removes the subscriptions that no
 * longer exist.
 */
export class Push {
  private readonly key: JsonWebKey;

  constructor(
    world: World,
    private readonly hub: HubConnections,
  ) {
    // Made once and then kept in the world: browsers tie their subscription to this key, and with
    // another one the push services would refuse what is sent to them.
    world.keys.pushKey ??= generateKeyPairSync('ec', { namedCurve: 'P-256' }).privateKey.export({
      format: 'jwk',
    }) as JsonWebKey;
    this.key = world.keys.pushKey;
  }

  /** The application key that browsers subscribe with. */
  get publicKey(): string {
    return rawPoint(this.key).toString('base64url');
  }

  /** Reaches a person who has no active page open; whoever looks at a page is told there. */
  notifyAbsent(user: UserRecord, message: PushMessage): void {
    if (this.hub.isActive(user.id)) return;
    // Nobody waits for the outcome. A failed delivery can't surface as an unhandled rejection,
    // because `deliver` catches it.
    void this.send(user, message);
  }

  /** How many of a person's browsers took the message. */
  async send(user: UserRecord, message: PushMessage): Promise<{ sent: number; subscriptions: number }> {
    const subscriptions = user.pushTokens.filter(({ platform }) => platform === 'web');
    // Outcomes keep the order of the subscriptions, which is what lets the next line match them by
    // index.
    const outcomes = await Promise.all(subscriptions.map(({ token }) => this.deliver(token, message)));
    const gone = subscriptions.filter((_, index) => outcomes[index] === 'gone');
    // Reads the list anew after the wait, so a browser that subscribed meanwhile is kept.
    user.pushTokens = user.pushTokens.filter((one) => !gone.includes(one));
    return { sent: outcomes.filter((one) => one === 'sent').length, subscriptions: subscriptions.length };
  }

  /**
   * A broken token, a timeout and a refused connection all end as `failed`, which leaves the
   * subscription in place for the next message.
   */
  private async deliver(token: string, message: PushMessage): Promise<'sent' | 'failed' | 'gone'> {
    try {
      const { e: endpoint, p, a } = JSON.parse(token) as { e: string; p: string; a: string };
      const answer = await fetch(endpoint, {
        method: 'POST',
        redirect: 'error',
        signal: AbortSignal.timeout(TIMEOUT_MS),
        headers: {
          Authorization: `vapid t=${this.passFor(new URL(endpoint).origin)}, k=${this.publicKey}`,
          'Content-Encoding': 'aes128gcm',
          'Content-Type': 'application/octet-stream',
          TTL: String(KEEP_SECONDS),
          Urgency: message.urgent ? 'high' : 'normal',
        },
        body: encryptPush(Buffer.from(JSON.stringify(message)), p, a),
      });
      // With these two the service says that the subscription is over; other errors may pass.
      if (answer.status === 404 || answer.status === 410) return 'gone';
      return answer.ok ? 'sent' : 'failed';
    } catch {
      return 'failed';
    }
  }

  /** Shows the push service that the message comes from the server the browser subscribed to. */
  private passFor(audience: string): string {
    const part = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
    // In seconds, as the claim requires. Twelve hours stay well within the 24 that push services
    // accept at most.
    const expires = Math.floor(Date.now() / 1000) + 12 * 3600;
    const head = part({ typ: 'JWT', alg: 'ES256' });
    const unsigned = `${head}.${part({ aud: audience, exp: expires, sub: 'mailto:push@velmora.example' })}`;
    const key = createPrivateKey({ key: this.key, format: 'jwk' });
    // ES256 takes the two numbers of the signature side by side, 64 bytes, while Node would write
    // DER by default.
    const signature = sign('sha256', Buffer.from(unsigned), { key, dsaEncoding: 'ieee-p1363' });
    return `${unsigned}.${signature.toString('base64url')}`;
  }
}

/** One record of the `aes128gcm` content coding, keyed to a subscription (RFC 8291). */
function encryptPush(payload: Buffer, p256dh: string, auth: string): Buffer<ArrayBuffer> {
  const theirs = Buffer.from(p256dh, 'base64url');
  // A new pair for each message. Its public half travels in the header, or the browser could not
  // derive the secret.
  const pair = createECDH('prime256v1');
  const ours = pair.generateKeys();
  const derive = (secret: Buffer, salt: Buffer, info: Buffer, length: number) =>
    Buffer.from(hkdfSync('sha256', secret, salt, info, length));
  const shared = pair.computeSecret(theirs);
  // The browser's key comes first and ours second. Both sides have to build the same bytes, or
  // they end up with different keys.
  const info = Buffer.concat([Buffer.from('WebPush: info\0'), theirs, ours]);
  const secret = derive(shared, Buffer.from(auth, 'base64url'), info, 32);
  const salt = randomBytes(16);
  const key = derive(secret, salt, Buffer.from('Content-Encoding: aes128gcm\0'), 16);
  // The nonce is derived just once, which is enough for a single record: fresh salt and a fresh
  // pair give the next message another key.
  const nonce = derive(secret, salt, Buffer.from('Content-Encoding: nonce\0'), 12);
  const cipher = createCipheriv('aes-128-gcm', key, nonce);
  // Marks the end of the text in the last record; a record with others after it would end in 1.
  const lastRecord = Buffer.from([2]);
  // The order matters: the tag exists only after `final()`.
  const body = Buffer.concat([
    cipher.update(payload),
    cipher.update(lastRecord),
    cipher.final(),
    cipher.getAuthTag(),
  ]);
  // Four bytes give the record size and the fifth the length of our key, 65. With the salt before
  // and the key after, 16 + 5 + 65 = 86 bytes precede the sealed text.
  const head = Buffer.alloc(5);
  head.writeUInt32BE(4096);
  head.writeUInt8(ours.length, 4);
  return Buffer.concat([salt, head, ours, body]);
}

/**
 * Builds the uncompressed form of the point, a 4 and then x and y, 65 bytes in all.
 * `createPublicKey` accepts the private key and leaves its secret part out.
 */
function rawPoint(key: JsonWebKey): Buffer {
  const { x = '', y = '' } = createPublicKey({ key, format: 'jwk' }).export({ format: 'jwk' });
  return Buffer.concat([Buffer.from([4]), Buffer.from(x, 'base64url'), Buffer.from(y, 'base64url')]);
}
