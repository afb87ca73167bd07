import { isIPv6 } from 'node:net';
import type { FastifyRequest } from 'fastify';

/**
 * Who a call without a session comes from. A line with IPv6 has more addresses than anyone could count, so the whole
 * network of a line stands for it.
 */
export function addressOf({ ip }: Pick<FastifyRequest, 'ip'>): string {
  const [, wrapped] = /^::ffff:([\d.]+)$/i.exec(ip) ?? [];
  if (wrapped) return wrapped;
  if (!isIPv6(ip)) return ip;
  const [start = '', end = ''] = ip.split('::');
  const [first, last] = [start.split(':'), end.split(':')];
  // Two colons stand for as many zeros as are missing.
  const zeros = Array<string>(Math.max(0, 8 - first.length - last.length)).fill('0');
  return [...first, ...zeros, ...last].slice(0, 4).join(':');
}
