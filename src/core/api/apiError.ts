/** A request that the server refused, or (status 0) an upload that got no response. */
export class ApiError extends Error {
  override readonly name = 'ApiError';

  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

/**
 * The server explains itself in the `error` field. Without it the message is empty: whoever asked can say better than
 * a status text what did not work.
 */
export function refusal(status: number, body: string): ApiError {
  let message = '';
  try {
    const { error } = JSON.parse(body) ?? {};
    if (typeof error === 'string' && error) message = error;
  } catch {
    // A proxy's page or an empty body.
  }
  return new ApiError(status, message);
}
