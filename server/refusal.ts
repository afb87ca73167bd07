/** A request that is refused for a reason the person may read. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

export const badRequest = (message: string) => new Refusal(400, message);
export const forbidden = (message = 'You are not allowed to do that.') => new Refusal(403, message);
export const gameRuns = () => badRequest('Room changes can’t be saved while a game is being played.');
export const notFound = (what = 'That') => new Refusal(404, `${what} does not exist.`);

export const TOO_QUICK = 'That was quick. Try again in a moment.';
