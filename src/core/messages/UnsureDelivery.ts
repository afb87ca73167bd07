/** Said once it is known that a message was lost with the connection. */
export const NOT_ARRIVED = 'The connection was lost, and the message was not sent.';

export const LOOKING = 'The connection was lost while sending. Looking whether the message has arrived…';

/** The connection broke while a message was on its way: only later will it show whether it arrived. */
export class UnsureDelivery extends Error {
  constructor(
    cause: unknown,
    /** Resolves to true when the message turns out to have been delivered. */
    readonly arrived: Promise<boolean>,
  ) {
    super(LOOKING, { cause });
  }
}
