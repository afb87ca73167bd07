/**
 * Opens pages that people have linked to. Anyone can post a link, so none may lead into the network that the
 * server stands in: every hop is checked, and the connection goes to the very address that passed the check.
 */
import { lookup } from 'node:dns/promises';
import { type IncomingHttpHeaders, request as requestHttp } from 'node:http';
import { request as requestHttps } from 'node:https';
import { isIP } from 'node:net';
import { isPublicAddress } from './publicAddress';

const MAX_REDIRECTS = 5;

interface Address {
  address: string;
  family: number;
}

interface Answer {
  status: number;
  headers: IncomingHttpHeaders;
  /** Leaving a loop over it early closes the connection. */
  body: AsyncIterable<Uint8Array>;
  close(): void;
}

/** The way out; tests put a network of their own in its place. */
export interface Network {
  resolve(host: string): Promise<Address[]>;
  get(url: URL, address: Address, signal: AbortSignal): Promise<Answer>;
}

export async function openPublicPage(
  link: string,
  signal: AbortSignal,
  network: Network = internet,
): Promise<{ url: URL; answer: Answer }> {
  let url = new URL(link);
  for (let hop = 0; hop <= MAX_REDIRECTS; hop++) {
    const answer = await network.get(url, await publicAddressOf(url, network), signal);
    const { location } = answer.headers;
    if (answer.status < 300 || answer.status > 399 || !location) return { url, answer };
    answer.close();
    url = new URL(location, url);
  }
  throw new Error('The link leads from page to page without end.');
}

async function publicAddressOf(url: URL, network: Network): Promise<Address> {
  if (url.protocol !== 'https:' && url.protocol !== 'http:') throw new Error('The link is no web address.');
  const host = url.hostname.replace(/^\[|\]$/g, '');
  const family = isIP(host);
  const addresses = family ? [{ address: host, family }] : await network.resolve(host);
  const [first] = addresses;
  if (!first || !addresses.every(({ address }) => isPublicAddress(address))) {
    throw new Error('The link does not lead to a public page.');
  }
  return first;
}

export const internet: Network = {
  async resolve(host) {
    const addresses = await lookup(host, { all: true });
    // Many machines have no way out over IPv6 although names resolve to it.
    return addresses.sort((a, b) => a.family - b.family);
  },

  get: (url, address, signal) =>
    new Promise((resolve, reject) => {
      const { protocol, hostname, port, pathname, search } = url;
      const send = protocol === 'https:' ? requestHttps : requestHttp;
      const request = send(
        // Without the name and password that a link can carry.
        new URL(`${protocol}//${hostname}${port && `:${port}`}${pathname}${search}`),
        {
          agent: false,
          signal,
          // A second look-up could give another address than the one that was checked.
          lookup: (_host, { all }, done) =>
            all ? done(null, [address]) : done(null, address.address, address.family),
          headers: {
            Accept: 'text/html,application/xhtml+xml',
            'Accept-Encoding': 'identity',
            'Accept-Language': 'en',
            'User-Agent': 'VelmoraLinkPreview/1.0',
          },
        },
        (response) =>
          resolve({
            status: response.statusCode ?? 0,
            headers: response.headers,
            body: response,
            close: () => response.destroy(),
          }),
      );
      request.on('error', reject);
      request.end();
    }),
};
