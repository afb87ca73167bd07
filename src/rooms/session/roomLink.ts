import type { HubConnection } from '@/core/hub/openHub';
import { HubLinkState } from '@/core/hub/openHub';
import type { LoungeHubEvents, LoungeHubMethods } from '@/core/wire/lounge';
import { hubErrorText } from './hubErrorText';

export type LoungeConnection = HubConnection<LoungeHubMethods, LoungeHubEvents>;

type Method = keyof LoungeHubMethods;
type Answer<M extends Method> = Promise<ReturnType<LoungeHubMethods[M]>>;

/** Calls the hub for one visit. */
export class RoomLink {
  /** The visit is over: nothing may change any more. */
  disposed = false;

  constructor(
    readonly connection: LoungeConnection,
    private readonly report: (text: string) => void,
  ) {}

  get connected(): boolean {
    return !this.disposed && this.connection.state === HubLinkState.Connected;
  }

  /** For what somebody asked for: it happens, or fails with words for them. */
  async ask<M extends Method>(
    offline: string,
    method: M,
    ...args: Parameters<LoungeHubMethods[M]>
  ): Answer<M> {
    if (!this.connected) throw new Error(offline);
    try {
      return await this.connection.invoke(method, ...args);
    } catch (error) {
      throw new Error(hubErrorText(error), { cause: error });
    }
  }

  /** For what nobody wants twice: when the line breaks meanwhile, it settles once `isDone` can tell. */
  async once(act: () => Promise<void>, isDone: () => Promise<boolean>): Promise<void> {
    const wasConnected = this.connected;
    try {
      await act();
    } catch (error) {
      if (!wasConnected || this.connected || this.disposed || !(await isDone())) throw error;
    }
  }

  /** For what goes on by itself: a failure shows in the status line. Undefined then, and while not connected. */
  async tell<M extends Method>(
    method: M,
    ...args: Parameters<LoungeHubMethods[M]>
  ): Promise<ReturnType<LoungeHubMethods[M]> | undefined> {
    if (!this.connected) return undefined;
    try {
      return await this.connection.invoke(method, ...args);
    } catch (error) {
      this.fail(error);
      return undefined;
    }
  }

  fail(error: unknown): void {
    const text = hubErrorText(error);
    if (text && !this.disposed) this.report(text);
  }
}
