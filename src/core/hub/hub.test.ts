import { afterEach, beforeEach, expect, test, vi } from 'vitest';

/** Stands in for the hub client: the test decides when it starts, closes and answers. */
class FakeConnection {
  state = 'Disconnected';
  starts = 0;
  failStarts = false;
  startMs = 0;
  answer: () => Promise<unknown> = async () => null;
  closed = () => {};
  reconnected = () => {};

  async start() {
    this.starts += 1;
    if (this.failStarts) throw new Error('refused');
    if (this.startMs) {
      this.state = 'Connecting';
      await new Promise((done) => setTimeout(done, this.startMs));
    }
    this.state = 'Connected';
  }
  async stop() {
    this.close();
  }
  close() {
    this.state = 'Disconnected';
    this.closed();
  }
  invoked = vi.fn(() => this.answer());
  invoke = () => this.invoked();
  onclose(callback: () => void) {
    this.closed = callback;
  }
  onreconnected(callback: () => void) {
    this.reconnected = callback;
  }
}

const built: FakeConnection[] = [];

vi.mock('@microsoft/signalr', () => {
  class HubConnectionBuilder {
    build() {
      const connection = new FakeConnection();
      built.push(connection);
      return connection;
    }
  }
  for (const step of [
    'withUrl',
    'withAutomaticReconnect',
    'withKeepAliveInterval',
    'withServerTimeout',
    'configureLogging',
  ]) {
    Object.assign(HubConnectionBuilder.prototype, {
      [step]() {
        return this;
      },
    });
  }
  return { HubConnectionBuilder, LogLevel: {} };
});

async function loadHub() {
  vi.resetModules();
  const hub = await import('./hub');
  hub.getHubConnection();
  const connection = built.at(-1) as FakeConnection;
  const back = vi.fn();
  hub.onHubReconnected(back);
  return { hub, connection, back };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('waits longer between attempts, up to half a minute', async () => {
  const { hub } = await loadHub();
  const delays = [0, 1, 2, 3, 4, 5, 6, 40].map(hub.reconnectDelayMs);
  expect(delays).toEqual([1000, 2000, 4000, 8000, 16_000, 30_000, 30_000, 30_000]);
});

test('a failed first start reaches the caller and is repeated until it succeeds', async () => {
  const { hub, connection, back } = await loadHub();
  connection.failStarts = true;
  await expect(hub.startHub()).rejects.toThrow('refused');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(connection.starts).toBe(3);
  connection.failStarts = false;
  await vi.advanceTimersByTimeAsync(5000);
  expect(back).toHaveBeenCalledOnce();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(connection.starts).toBe(4);
});

test('restarts 5 s after a final close, unless somebody else has', async () => {
  const { hub, connection, back } = await loadHub();
  await hub.startHub();
  connection.close();
  await vi.advanceTimersByTimeAsync(4999);
  expect(connection.starts).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(connection.starts).toBe(2);
  expect(back).toHaveBeenCalledOnce();

  connection.close();
  await connection.start();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(connection.starts).toBe(3);
});

test('a return is told of, however slowly the line comes up', async () => {
  const { hub, connection, back } = await loadHub();
  await hub.startHub();
  connection.close();
  connection.startMs = 8000;
  const starting = hub.startHub();
  const other = vi.fn();
  void hub.startHub().then(other);
  await vi.advanceTimersByTimeAsync(7000);
  // Whoever asks meanwhile could say nothing yet.
  expect(other).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  await starting;
  expect(other).toHaveBeenCalledOnce();
  expect(back).toHaveBeenCalledOnce();
});

test('a connection given up at sign-out stays closed', async () => {
  const { hub, connection } = await loadHub();
  await hub.startHub();
  await hub.stopHub();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(connection.starts).toBe(1);
  expect(hub.getHubConnection()).not.toBe(connection);
});

test('a probe believes only an answer in time', async () => {
  const { hub, connection } = await loadHub();
  expect(await hub.probeHub()).toBe(false);
  expect(connection.invoked).not.toHaveBeenCalled();
  await hub.startHub();
  expect(await hub.probeHub()).toBe(true);

  connection.answer = () => Promise.reject(new Error('closed'));
  expect(await hub.probeHub()).toBe(false);

  connection.answer = () => new Promise((resolve) => setTimeout(resolve, 6001));
  const probe = hub.probeHub();
  await vi.advanceTimersByTimeAsync(7000);
  expect(await probe).toBe(false);
});

test('a failing listener does not keep the others from running', async () => {
  const { hub, connection, back } = await loadHub();
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  hub.onHubReconnected(() => {
    throw new Error('broken');
  });
  const last = vi.fn();
  const remove = hub.onHubReconnected(last);
  connection.reconnected();
  expect(last).toHaveBeenCalledOnce();
  expect(log).toHaveBeenCalledOnce();
  remove();
  connection.reconnected();
  expect(last).toHaveBeenCalledOnce();
  expect(back).toHaveBeenCalledTimes(2);
});
