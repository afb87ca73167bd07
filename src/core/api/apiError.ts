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

/** The server explains itself in the `error` field; anything else leaves only the status text. */
export function refusal(status: number, statusText: string, body: string): ApiError {
  let message = statusText;
  try {
    const { error } = JSON.parse(body) ?? {};
    if (typeof error === 'string' && error) message = error;
  } catch {
    // A proxy's page or an empty body.
  }
  return new ApiError(status, message);
}
