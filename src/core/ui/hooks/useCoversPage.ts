import { useLayoutEffect } from 'react';

/**
 * For windows over the whole client. Their panels are glass: what lies under them would show through.
 * Told by an attribute: a `:has()` on the body would have every change in a chat restyle the whole page.
 */
export function useCoversPage(): void {
  useLayoutEffect(() => {
    document.body.dataset.covered = '';
    return () => {
      delete document.body.dataset.covered;
    };
  }, []);
}
