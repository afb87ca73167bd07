import { type RefObject, useCallback, useLayoutEffect, useRef, useState } from 'react';
import { playLeaving } from './playLeaving';

/** For each open layer, and for controls that took over, the elements to which focus may return, nearest first. */
const returnPaths = new WeakMap<Element, HTMLElement[]>();

function currentPath(): HTMLElement[] {
  const active = document.activeElement;
  if (!(active instanceof HTMLElement) || active === document.body) return [];
  for (let around: Element | null = active; around; around = around.parentElement) {
    const path = returnPaths.get(around);
    if (path) return [active, ...path];
  }
  return [active];
}

/** Tells who lost the focus where the page around them was taken away first. */
let lastFocused: EventTarget | null = null;
document.addEventListener('focusin', ({ target }) => {
  lastFocused = target;
});

const isNowhere = () => !document.activeElement || document.activeElement === document.body;

/**
 * Set while something that has the focus is being taken out of the page: where that may return to, unless another
 * part of the same change takes over.
 */
let orphaned: HTMLElement[] | null = null;

function orphan(owner: HTMLElement, path: HTMLElement[], afterwards?: () => void): void {
  if (!owner.contains(isNowhere() ? (lastFocused as Node | null) : document.activeElement)) return;
  orphaned = path;
  setTimeout(() => {
    if (orphaned !== path) return;
    orphaned = null;
    afterwards?.();
  });
}

/** To the first of them that can have it. Focus that has already moved on is left alone. */
function giveBack(path: HTMLElement[]): void {
  if (!isNowhere()) return;
  for (const element of path) {
    element.focus({ preventScroll: true });
    if (document.activeElement === element) return;
  }
}

/**
 * For controls that come in place of others, such as a call's in place of the ring's. If those had the focus, these get
 * it, and when they go it returns to where it was before.
 */
export function useFocusTakeover(controls: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const element = controls.current;
    if (!element) return;
    const path = orphaned ?? currentPath();
    returnPaths.set(element, path);
    if (orphaned) element.focus({ preventScroll: true });
    orphaned = null;
    return () => orphan(element, path, () => giveBack(path));
  }, [controls]);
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
      if (!element && layer.current) {
        orphan(layer.current, returnPaths.get(layer.current) ?? path);
        playLeaving(layer.current);
      }
      layer.current = element;
      if (element) returnPaths.set(element, trigger?.current ? [trigger.current, ...path] : path);
    },
    [path, trigger],
  );

  function onCloseAutoFocus(event: Event) {
    event.preventDefault();
    giveBack(trigger?.current ? [trigger.current, ...path] : path);
  }

  return { layer, layerProps: { ref, 'data-layer': '' }, onCloseAutoFocus };
}
