/**
 * One client's end of the SignalR hub protocol: JSON records, each closed by a separator character.
 * Invocations run one after another, so that messages keep the order in which they were sent.
 */
import { setImmediate as nextTurn } from 'node:timers/promises';
import type { WebSocket } from 'ws';
import { repeatedly } from '../safely';
import type { AfterSave } from '../storage';

const SEPARATOR = '\u001e';
const HANDSHAKE_TIMEOUT_MS = 15_000;
const PING_EVERY_MS = 10_000;
/** Browsers slow the timers of hidden pages to once a minute, and the client's pings with them. */
const CLIENT_TIMEOUT_MS = 150_000;
const MAX_UNSENT_BYTES = 32 * 1024 * 1024;
const MAX_QUEUED_INVOCATIONS = 2000;

const Kind = {
  Invocation: 1,
  Completion: 3,
  StreamInvocation: 4,
  CancelInvocation: 5,
  Ping: 6,
  Close: 7,
} as const;

/** The client broke the protocol: it is told why, and the connection ends. */
class ProtocolError extends Error {}

interface HubRecord {
  type?: unknown;
  invocationId?: unknown;
  target?: unknown;
  arguments?: unknown;
}

interface HubSocketHandlers {
  onReady(): void;
  /** The text of a thrown error reaches the client. */
  onInvoke(target: string, args: unknown[]): Promise<unknown>;
  onClose(): void;
}

export const encode = (record: object): string => JSON.stringify(record) + SEPARATOR;
export const encodeEvent = (target: string, args: unknown[]): string =>
  encode({ type: Kind.Invocation, target, arguments: args });

export class HubSocket {
  private buffer = '';
  private ready = false;
  private queue: Promise<void> = Promise.resolve();
  private queued = 0;
  private lastSent = performance.now();
  private lastHeard = performance.now();
  private readonly heartbeat: NodeJS.Timeout;

  constructor(
    private readonly socket: WebSocket,
    private readonly afterSave: AfterSave,
    private readonly handlers: HubSocketHandlers,
  ) {
    this.heartbeat = repeatedly(PING_EVERY_MS / 2, () => this.beat());
    socket.on('message', (data, isBinary) => {
      this.lastHeard = performance.now();
      try {
        if (isBinary) throw new ProtocolError('This hub speaks JSON text.');
        this.read(data.toString());
      } catch (error) {
        if (!(error instanceof ProtocolError)) throw error;
        this.send(encode(this.ready ? { type: Kind.Close, error: error.message } : { error: error.message }));
        this.afterSave(() => socket.close(1002));
      }
    });
    // A broken frame ends in `close` as well.
    socket.on('error', () => undefined);
    socket.on('close', () => {
      clearInterval(this.heartbeat);
      if (this.ready) handlers.onClose();
    });
  }

  /** Sends a record that `encode` or `encodeEvent` has prepared, once all that it may tell of is stored. */
  send(encoded: string): void {
    this.afterSave(() => this.write(encoded));
  }

  private write(encoded: string): void {
    if (this.socket.readyState !== this.socket.OPEN) return;
    // Someone who reads too slowly must not fill the server's memory; they reconnect and catch up.
    if (this.socket.bufferedAmount > MAX_UNSENT_BYTES) {
      this.socket.terminate();
      return;
    }
    this.socket.send(encoded);
    this.lastSent = performance.now();
  }

  /** For how long nothing has come from the client, whose line may be broken without either end knowing. */
  silentMs(): number {
    return performance.now() - this.lastHeard;
  }

  close(): void {
    this.send(encode({ type: Kind.Close, allowReconnect: true }));
    this.afterSave(() => this.socket.close());
  }

  private beat(): void {
    const time = performance.now();
    if (time - this.lastHeard > (this.ready ? CLIENT_TIMEOUT_MS : HANDSHAKE_TIMEOUT_MS)) {
      this.socket.terminate();
    } else if (this.ready && time - this.lastSent >= PING_EVERY_MS / 2) {
      this.send(encode({ type: Kind.Ping }));
    }
  }

  private read(chunk: string): void {
    // Only the new piece is searched: someone may send a long record in very many small ones.
    const records = chunk.split(SEPARATOR);
    records[0] = this.buffer + records[0];
    this.buffer = records.pop() ?? '';
    if (this.buffer.length > 1024 * 1024) throw new ProtocolError('That record is too large.');
    for (const text of records) {
      if (this.socket.readyState !== this.socket.OPEN) return;
      let record: unknown;
      try {
        record = JSON.parse(text);
      } catch {
        throw new ProtocolError('That record is not valid JSON.');
      }
      if (typeof record !== 'object' || record === null)
        throw new ProtocolError('A record must be an object.');
      if (this.ready) this.receive(record);
      else this.shakeHands(record);
    }
  }

  private shakeHands(request: { protocol?: unknown; version?: unknown }): void {
    if (request.protocol !== 'json') throw new ProtocolError('Only the JSON protocol is spoken here.');
    this.ready = true;
    this.send(encode({}));
    this.handlers.onReady();
  }

  private receive(record: HubRecord): void {
    switch (record.type) {
      case Kind.Invocation:
        this.invoke(record);
        break;
      case Kind.StreamInvocation:
        this.complete(record.invocationId, { error: 'This hub has no streams.' });
        break;
      case Kind.Close:
        this.socket.close();
        break;
      case Kind.Completion:
      case Kind.CancelInvocation:
      case Kind.Ping:
        break;
      default:
        throw new ProtocolError('That kind of record is unknown.');
    }
  }

  private invoke({ target, arguments: args, invocationId }: HubRecord): void {
    if (typeof target !== 'string' || !Array.isArray(args))
      throw new ProtocolError('That invocation is incomplete.');
    if (this.queued >= MAX_QUEUED_INVOCATIONS) throw new ProtocolError('Too many calls at once.');
    this.queued += 1;
    this.queue = this.queue.then(async () => {
      // Between the many calls of one client, the others have their turn.
      if (this.queued > 1) await nextTurn();
      try {
        const result = await this.handlers.onInvoke(target, args);
        this.complete(invocationId, result === undefined ? {} : { result });
      } catch (error) {
        this.complete(invocationId, { error: error instanceof Error ? error.message : 'That failed.' });
      } finally {
        this.queued -= 1;
      }
    });
  }

  /** Calls without an invocation id want no answer. */
  private complete(invocationId: unknown, outcome: { result?: unknown; error?: string }): void {
    if (typeof invocationId === 'string')
      this.send(encode({ type: Kind.Completion, invocationId, ...outcome }));
  }
}
