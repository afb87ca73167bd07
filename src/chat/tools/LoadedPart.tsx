/*
 * Draws a loading line, an error with a retry, or the content for a loaded value, so that callers
 * write only the last.
 */
import type { ReactNode } from 'react';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { Loaded } from '@/core/ui/hooks/useLoaded';
import tools from './tools.module.css';

interface LoadedPartProps<T> {
  loaded: Loaded<T>;
  children: (value: T) => ReactNode;
}

/** What was loaded, or how far that has come. */
export function LoadedPart<T>({ loaded, children }: LoadedPartProps<T>) {
  if (loaded.state === 'loading') return <p className={tools.text}>Loading…</p>;
  if (loaded.state === 'failed') return <ErrorNote onRetry={loaded.reload}>{loaded.error}</ErrorNote>;
  // Both other states have returned by now, so children is never called without a value.
  return children(loaded.value);
}
