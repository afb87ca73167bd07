/*
 * Sends hub calls to a test server at a steady rate for fifteen seconds, from four clients that
 * all joined one channel. Every second gives one sample of the longest event-loop delay, and each
 * message that arrives gives one of the time from its sending until another client hears of it.
 * Both lists end in `report`, the first with a limit of 20 ms.
 */
import { monitorEventLoopDelay } from 'node:perf_hooks';
import { channelNamed, fillChannel } from '../support/channels';
import { test } from '../support/test';
import { report } from './report';

const CALLS_A_SECOND = 300;
const SECONDS = 15;

/** The clients share the process, so what is found is at most what the server causes. */
test('300 hub calls a second with 70,000 messages stored', async ({ server }) => {
  const home = channelNamed(server, 'general').serverId;
  const rooms = [...server.world.channels.values()].filter(({ serverId }) => serverId === home).slice(0, 7);
  for (const { name } of rooms) fillChannel(server, name, 10_000);
  const { id } = channelNamed(server, 'general');
  const hubs = await Promise.all(['ada', 'ben', 'cleo', 'dan'].map((name) => server.openHub(name)));
  const [writer, ...others] = hubs;
  const sentAt = new Map<string, number>();
  const delays: number[] = [];
  others[0]?.on('MessageReceived', ({ content }: { content: string }) => {
    const sent = sentAt.get(content);
    if (sent) delays.push(performance.now() - sent);
  });
  for (const hub of hubs) await hub.invoke('JoinChannel', id);
  await new Promise((resolve) => setTimeout(resolve, 1000));

  const loop = monitorEventLoopDelay({ resolution: 1 });
  const stalls: number[] = [];
  const calls: Promise<unknown>[] = [];
  const startedAt = performance.now();
  for (let second = 1; second <= SECONDS; second++) {
    loop.reset();
    loop.enable();
    while (performance.now() - startedAt < second * 1000) {
      // What is due follows from the time elapsed, not from the number of turns: after 0.5 s it is
      // 150 calls. A turn that comes late makes up for what it missed, so the rate holds.
      const due = ((performance.now() - startedAt) / 1000) * CALLS_A_SECOND;
      for (let n = calls.length; n < due; n++) {
        const hub = hubs[n % hubs.length];
        // Calls 0, 10, 20 and so on are messages, all from the first hub; that makes 30 messages
        // and 270 typing signals a second.
        if (n % 10 === 0) {
          sentAt.set(`Call ${n}`, performance.now());
          calls.push(writer?.invoke('SendMessage', id, `Call ${n}`, null, null) ?? Promise.resolve());
        } else calls.push(hub?.invoke('Typing', id) ?? Promise.resolve());
      }
      await new Promise((resolve) => setTimeout(resolve, 2));
    }
    // The histogram counts in nanoseconds and was reset as this second began, so the sample is
    // this second's worst in milliseconds.
    stalls.push(loop.max / 1e6);
  }
  loop.disable();
  await Promise.all(calls);
  for (const hub of hubs) await hub.stop();
  report({
    name: 'Server with 70,000 messages, 300 calls a second: stall',
    samples: stalls,
    unit: 'ms',
    limit: 20,
  });
  report({ name: 'The same: from one person’s hand to another’s', samples: delays, unit: 'ms' });
});
