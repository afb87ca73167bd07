import type { ReactNode } from 'react';

/**
 * Stands where the window or view of a feature will be that is not part of this client yet, and that nothing can open
 * before. Replacing it there is all that the feature needs.
 */
export const absent =
  <Props extends object>() =>
  (_props: Props): ReactNode =>
    null;
