// @vitest-environment node
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, onTestFinished, test } from 'vitest';
import type { LinkPreview } from '@/core/wire/messages';
import { startServer } from '../testServer';
import { internet, type Network, openPublicPage } from './openPublicPage';
import { isPublicAddress } from './publicAddress';
import { unfurl } from './unfurl';

test.each([
  ['93.184.215.14', true],
  ['2606:2800:21f:cb07:6820:80da:af6b:8b2c', true],
  ['0.0.0.0', false],
  ['10.1.2.3', false],
  ['100.64.0.1', false],
  ['127.8.8.8', false],
  ['169.254.169.254', false],
  ['172.16.0.1', false],
  ['172.32.0.1', true],
  ['192.168.1.1', false],
  ['224.0.0.1', false],
  ['255.255.255.255', false],
  ['::', false],
  ['::1', false],
  ['::ffff:127.0.0.1', false],
  ['::ffff:7f00:1', false],
  ['::ffff:93.184.215.14', false],
  ['::127.0.0.1', false],
  ['64:ff9b::7f00:1', false],
  ['2002:7f00:1::', false],
  ['2001:0:7f00:1::', false],
  ['fc00::1', false],
  ['fe80::1', false],
  ['fe80::1%eth0', false],
  ['ff02::1', false],
  ['localhost', false],
])('%s is public: %s', (address, expected) => {
  expect(isPublicAddress(address)).toBe(expected);
});

interface Page {
  status?: number;
  headers?: Record<string, string>;
  body?: string;
}

/** A network of a few pages, on which every unknown name leads to a public address. */
function network(pages: Record<string, Page>, names: Record<string, string[]> = {}) {
  const visited: string[] = [];
  const read: number[] = [];
  const fake: Network = {
    resolve: async (host) =>
      (names[host] ?? ['93.184.215.14']).map((address) => ({
        address,
        family: address.includes(':') ? 6 : 4,
      })),
    get: async (url, { address }) => {
      visited.push(`${url.host} at ${address}`);
      const { status = 200, headers = { 'content-type': 'text/html' }, body = '' } = pages[url.href] ?? {};
      const at = read.push(0) - 1;
      async function* chunks() {
        for (let start = 0; start < body.length; start += 1000) {
          read[at] = start + 1000;
          yield Buffer.from(body.slice(start, start + 1000));
        }
      }
      return { status, headers, body: chunks(), close: () => undefined };
    },
  };
  return { fake, visited, read };
}

const to = (location: string): Page => ({ status: 302, headers: { location } });

test.each([
  ['an address of this machine', 'http://127.0.0.1/'],
  ['the same written as one number', 'http://2130706433/'],
  ['the same as mapped IPv6', 'http://[::ffff:127.0.0.1]/'],
  ['a name that leads home', 'https://home.example/'],
  ['a name of which one address leads home', 'https://both.example/'],
  ['a redirect that leads home', 'https://hop.example/'],
  ['a file', 'file:///etc/passwd'],
  ['redirects without end', 'https://loop.example/'],
])('refuses %s', async (_what, link) => {
  const { fake, visited } = network(
    {
      'https://hop.example/': to('https://second.example/'),
      'https://second.example/': to('http://169.254.169.254/latest'),
      'https://loop.example/': to('/'),
    },
    { 'home.example': ['192.168.0.10'], 'both.example': ['93.184.215.14', '::1'] },
  );
  await expect(unfurl(link, fake)).rejects.toThrow(/public|web address|without end/);
  expect(visited.every((visit) => visit.endsWith('93.184.215.14'))).toBe(true);
  expect(visited.length).toBeLessThanOrEqual(6);
});

test('reads what the head of a page says, after redirects, and not the rest', async () => {
  const page = `<!doctype html><html><head><title>Plain</title>
    <meta property="og:title" content="Lake &amp; loop &lt;b&gt;">
    <meta content="/big.png" property="og:image"><meta name="description" content=" Two   huts ">
    <meta property="og:type" content="video.other"><meta property="og:url" content="javascript:alert(1)">
    </head><body><meta property="og:site_name" content="Not here">${'x'.repeat(50_000)}`;
  const { fake, read } = network({
    'https://short.example/': to('https://www.trails.example/a/b'),
    'https://www.trails.example/a/b': {
      body: page,
      headers: { 'content-type': 'text/html; charset=nonsense' },
    },
    'https://zip.example/': { body: 'PK', headers: { 'content-type': 'application/zip' } },
    'https://endless.example/': { body: `<title>Endless</title>${' '.repeat(2_000_000)}` },
  });
  expect(await unfurl('https://short.example/', fake)).toEqual({
    url: 'https://www.trails.example/a/b',
    siteName: 'trails.example',
    title: 'Lake & loop <b>',
    description: 'Two huts',
    image: 'https://www.trails.example/big.png',
    kind: 'video',
  });
  expect(read[1]).toBeLessThan(3000);
  expect(await unfurl('https://zip.example/', fake)).toBeNull();
  expect(await unfurl('https://endless.example/', fake)).toMatchObject({ title: 'Endless' });
  expect(read.at(-1)).toBeLessThan(600_000);
});

test('connects to the address that was checked, whatever the name leads to by then', async () => {
  const server = createServer((request, response) => response.end(`${request.headers.host}${request.url}`));
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  onTestFinished(() => void server.close());
  const { port } = server.address() as AddressInfo;
  const signal = AbortSignal.timeout(5000);
  const { answer } = await openPublicPage(`http://user:secret@pinned.invalid:${port}/x?y`, signal, {
    resolve: async () => [{ address: '93.184.215.14', family: 4 }],
    get: (url) => internet.get(url, { address: '127.0.0.1', family: 4 }, signal),
  });
  const parts: Uint8Array[] = [];
  for await (const part of answer.body) parts.push(part);
  expect(Buffer.concat(parts).toString()).toBe(`pinned.invalid:${port}/x?y`);
});

test('a link of the demo world has its preview ready, and others tell nothing of the network', async () => {
  const { signIn, request } = await startServer();
  const ada = await signIn('ada');
  const path = (link: string) => `/api/unfurl?url=${encodeURIComponent(link)}`;
  expect(await ada.call<LinkPreview>('GET', path('https://northtrails.example/lake-loop'))).toMatchObject({
    title: 'Lake Loop, 7.4 km',
  });
  await expect(ada.call('GET', path('http://127.0.0.1:1/'))).rejects.toThrow('A preview of that page');
  expect((await request('GET', path('https://northtrails.example/lake-loop'))).status).toBe(401);
});
