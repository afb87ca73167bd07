/**
 * Stands in for the hub client in tests: `vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'))`.
 * The test decides when the connection comes and goes, and sends what the server would.
 */
import type { ChatHubEvents, HubEventName } from '@/core/wire/hub';

type Callback = (...args: never[]) => void;

class FakeHub {
  state = 'Disconnected';
  connectionId = 'fake';
  isReachable = true;
  /** Answers invocations; throw to refuse one. */
  answer: (method: string, ...args: unknown[]) => unknown = () => null;
  /** Methods invoked while connected, with their arguments. */
  calls: unknown[][] = [];
  private handlers = new Map<string, Callback[]>();

  private fire(event: string, ...args: unknown[]) {
    for (const handler of this.handlers.get(event) ?? []) (handler as (...given: unknown[]) => void)(...args);
  }
  on(event: string, handler: Callback) {
    this.handlers.set(event, [...(this.handlers.get(event) ?? []), handler]);
  }
  off(event: string, handler: Callback) {
    this.handlers.set(
      event,
      (this.handlers.get(event) ?? []).filter((one) => one !== handler),
    );
  }
  onclose = (handler: Callback) => this.on('closed', handler);
  onreconnecting = (handler: Callback) => this.on('reconnecting', handler);
  onreconnected = (handler: Callback) => this.on('reconnected', handler);

  async start() {
    if (!this.isReachable) throw new Error('unreachable');
    this.state = 'Connected';
  }
  async stop() {
    this.state = 'Disconnected';
    this.fire('closed');
  }
  async invoke(method: string, ...args: unknown[]) {
    if (this.state !== 'Connected') throw new Error('not connected');
    this.calls.push([method, ...args]);
    return this.answer(method, ...args);
  }

  /** The server sends an event. */
  push<E extends HubEventName>(event: E, ...args: Parameters<ChatHubEvents[E]>) {
    this.fire(event, ...args);
  }
  lose() {
    this.state = 'Reconnecting';
    this.fire('reconnecting');
  }
  comeBack() {
    this.state = 'Connected';
    this.fire('reconnected');
  }
}

/** The page's one connection: what tests import of this module. */
export const fakeHub = new FakeHub();

export class HubConnectionBuilder {
  withUrl = () => this;
  withAutomaticReconnect = () => this;
  withKeepAliveInterval = () => this;
  withServerTimeout = () => this;
  configureLogging = () => this;
  build = () => fakeHub;
}
export const LogLevel = { Warning: 3 };
