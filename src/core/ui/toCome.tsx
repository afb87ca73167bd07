import type { ReactNode } from 'react';
import { lazyPanel } from './lazyPanel';
import type { ViewToComeProps } from './toComeViews';

// What stands where a feature that is not part of this client yet will be. Each is made where the real window or view
// will be named, and replacing it there is all that the feature needs.

/** In place of what nothing can open before its feature is there. */
export const absent =
  <Props extends object>() =>
  (_props: Props): ReactNode =>
    null;

const closeByProperty = (props: object) => (props as { onClose?: () => void }).onClose?.();

/** In place of a window. `close` takes back what opened it, by default through the property `onClose`. */
export const windowToCome = <Props extends object>(
  name: string,
  close: (props: Props) => void = closeByProperty,
) =>
  lazyPanel<Props>(async () => {
    const { NoteToCome } = await import('./toComeViews');
    return (props) => <NoteToCome name={name} onClose={() => close(props)} />;
  });

/** In place of what fills a column. */
export const viewToCome = <Props extends object>(texts: ViewToComeProps) =>
  lazyPanel<Props>(async () => {
    const { ViewToCome } = await import('./toComeViews');
    return () => <ViewToCome {...texts} />;
  });
