import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { MissingPanelNote } from './MissingPanelNote';

const RETRY_MS = 3000;

/**
 * A panel whose code is loaded when it is first shown, or before that by `preload`. It shows nothing until then,
 * or the placeholder. A failed load is tried again for as long as the panel is wanted.
 */
export function lazyPanel<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  placeholder: ReactNode = null,
) {
  let loaded: ComponentType<Props> | undefined;
  let loading: Promise<ComponentType<Props>> | undefined;

  function loadOnce() {
    loading ??= load().then(
      (panel) => {
        loaded = panel;
        return panel;
      },
      (error) => {
        loading = undefined;
        throw error;
      },
    );
    return loading;
  }

  function LazyPanel(props: Props) {
    const [Panel, setPanel] = useState(() => loaded);
    const [isMissing, setMissing] = useState(false);

    useEffect(() => {
      if (Panel) return;
      let retry: ReturnType<typeof setTimeout> | undefined;
      let wanted = true;
      function attempt() {
        loadOnce().then(
          // At once, effects included: a window that can be seen must hear the keys pressed for it.
          (panel) => wanted && flushSync(() => setPanel(() => panel)),
          (error) => {
            if (!wanted) return;
            // Without a connection, that is already said.
            setMissing(navigator.onLine);
            console.warn('[ui] A panel could not be loaded; trying again', error);
            retry = setTimeout(attempt, RETRY_MS);
          },
        );
      }
      attempt();
      return () => {
        wanted = false;
        clearTimeout(retry);
      };
    }, [Panel]);

    if (Panel) return <Panel {...props} />;
    return (
      <>
        {placeholder}
        {isMissing && <MissingPanelNote />}
      </>
    );
  }

  LazyPanel.preload = () => {
    loadOnce().catch(() => undefined);
  };
  return LazyPanel;
}
