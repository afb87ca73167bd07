import { useMemo } from 'react';
import type { CurrentUser } from '@/core/wire/people';

/** The names by which the reader is mentioned, lower-cased. */
export function useOwnNames({ userName, displayName }: CurrentUser): readonly string[] {
  return useMemo(() => [userName.toLowerCase(), displayName.toLowerCase()], [userName, displayName]);
}
