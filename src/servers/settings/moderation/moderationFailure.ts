import { ApiError } from '@/core/api/apiError';
import { failureText } from '@/core/api/failureText';

export const isForbidden = (error: unknown): boolean => error instanceof ApiError && error.status === 403;

/** Why something that a moderator asked for was not done. */
export const moderationFailure = (error: unknown): string =>
  isForbidden(error) ? 'You don’t have permission to do that.' : failureText(error, 'Something went wrong.');
