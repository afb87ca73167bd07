/** Starts the local server: settings from the environment, and a greeting with everything needed to sign in. */
import { createApp } from './app';
import { iceServersIn } from './voice/iceServers';

/** Anything that is no size leaves the default. */
const storageBytesIn = (gigabytes?: string) => Number(gigabytes) * 1024 ** 3 || undefined;

const dataFolder = process.env.VELMORA_DATA || '.data';
const host = process.env.HOST || '127.0.0.1';
const port = Number(process.env.PORT || 4600);
const development = process.argv.includes('--dev');

let servePage: Parameters<typeof createApp>[0]['servePage'];
const { server, demo } = await createApp({
  dataFolder,
  demoPassword: process.env.VELMORA_DEMO_PASSWORD || undefined,
  pageFolder: development ? undefined : 'dist',
  storageBytes: storageBytesIn(process.env.VELMORA_STORAGE_GB),
  iceServers: iceServersIn(process.env.VELMORA_ICE_SERVERS),
  watchCatalog: process.env.VELMORA_WATCH_CATALOG !== 'off',
  playlistUrl: process.env.VELMORA_PLAYLIST_URL || undefined,
  servePage: development ? (request, response) => servePage?.(request, response) : undefined,
  trustedProxy: process.env.VELMORA_TRUSTED_PROXY || undefined,
  announce: (line) => console.log(`\n${line}`),
}).catch((error: NodeJS.ErrnoException) => {
  if (error.code !== 'EBUSY') throw error;
  console.error(
    `The data folder ${dataFolder} is in use. Stop the server that runs with it, or choose another with VELMORA_DATA=…`,
  );
  process.exit(1);
});

if (development) {
  const { createServer } = await import('vite');
  const vite = await createServer({
    server: { middlewareMode: true, hmr: { server: server.server } },
    // As in the built client, what does not exist is not found. Otherwise the page would come in its place.
    appType: 'mpa',
  });
  servePage = vite.middlewares;
  // Before the server, which waits for the pages that listen for changes.
  server.addHook('preClose', () => vite.close());
}

const address = await server.listen({ host, port }).catch((error: NodeJS.ErrnoException) => {
  if (error.code !== 'EADDRINUSE') throw error;
  console.error(`Port ${port} is taken. Stop what runs there, or choose another with PORT=…`);
  process.exit(1);
});
console.log(`
Velmora runs at ${address}

  Sign in as    ${demo.userNames.join(', ')}
  Password      ${demo.password}
  Invite code   ${demo.inviteCode}  (for registering)
`);

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => void server.close().then(() => process.exit(0)));
}
