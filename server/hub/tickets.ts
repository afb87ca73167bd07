/**
 * What negotiation hands out. Others learn a connection's id, so the socket itself is opened with a secret,
 * which works once and only for the person who asked for it.
 */
import { randomUUID } from 'node:crypto';
import { Refusal } from '../refusal';
import { newSecret } from '../secrets';

/** Clients open the socket right after they negotiate. */
const VALID_MS = 30_000;

export class Tickets {
  /** By secret, oldest first. */
  private readonly open = new Map<string, { connectionId: string; userId: string; expiresAt: number }>();

  issue(userId: string): { connectionId: string; connectionToken: string } {
    const time = performance.now();
    for (const [token, { expiresAt }] of this.open) {
      if (expiresAt > time) break;
      this.open.delete(token);
    }
    const connectionId = randomUUID();
    const connectionToken = newSecret();
    this.open.set(connectionToken, { connectionId, userId, expiresAt: time + VALID_MS });
    return { connectionId, connectionToken };
  }

  /** The id of the connection that the secret opens. */
  redeem(connectionToken: string, userId: string): string {
    const ticket = this.open.get(connectionToken);
    if (ticket?.userId !== userId || ticket.expiresAt < performance.now()) {
      throw new Refusal(404, 'That connection was not negotiated.');
    }
    this.open.delete(connectionToken);
    return ticket.connectionId;
  }
}
