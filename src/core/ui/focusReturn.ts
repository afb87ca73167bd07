import { type RefObject, useCallback, useRef, useState } from 'react';
import { playLeaving } from './playLeaving';

/** For each open layer, the elements to which focus may return, nearest first. */
const returnPaths = new WeakMap<Element, HTMLElement[]>();

function currentPath(): HTMLElement[] {
  const active = document.activeElement;
  if (!(active instanceof HTMLElement) || active === document.body) return [];
  const layer = active.closest('[data-layer]');
  return [active, ...((layer && returnPaths.get(layer)) ?? [])];
}

/**
 * Gives focus back when a layer closes. The element that had it may be gone by then, such as the menu item that
 * opened a dialog: then whatever opened the menu gets it. Focus that has already moved on is left alone.
 */
export function useFocusReturn(trigger?: RefObject<HTMLElement | null>) {
  const [path] = useState(currentPath);

  const layer = useRef<HTMLElement>(null);

  const ref = useCallback(
    (element: HTMLElement | null) => {
      if (!element && layer.current) playLeaving(layer.current);
      layer.current = element;
      if (element) returnPaths.set(element, trigger?.current ? [trigger.current, ...path] : path);
    },
    [path, trigger],
  );

  function onCloseAutoFocus(event: Event) {
    event.preventDefault();
    if (document.activeElement && document.activeElement !== document.body) return;
    for (const element of trigger?.current ? [trigger.current, ...path] : path) {
      element.focus({ preventScroll: true });
      if (document.activeElement === element) return;
    }
  }

  return { layer, layerProps: { ref, 'data-layer': '' }, onCloseAutoFocus };
}
