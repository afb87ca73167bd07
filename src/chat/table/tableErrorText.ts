import { failureText } from '@/core/api/failureText';

/** What a failed request says to someone working with a table. */
export const tableErrorText = (error: unknown): string => failureText(error, 'Something went wrong.');
