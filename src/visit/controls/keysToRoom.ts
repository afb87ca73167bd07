import { useEffect } from 'react';
import { isTextField } from '@/core/ui/keepFocus';
import { useVisitStore } from '../visitStore';

/** The Den's editor. Panels stay away meanwhile. */
const FURNISHING = '.lounge-overlay > [data-keeps-keys]';

/** Whoever furnishes goes on with that: the room would walk about on the editor's keys, and Escape lead out of it. */
export function goOn(): void {
  const { scene, session } = useVisitStore.getState();
  const editor = session?.decorating && document.querySelector<HTMLElement>(FURNISHING);
  (editor || scene || document.querySelector<HTMLElement>('.lounge-overlay'))?.focus();
}

/** After a press on a button: the room has the keyboard again, unless somebody is writing. */
export function keysToRoom(): void {
  if (!isTextField(document.activeElement)) goOn();
}

/** Once what calls it is gone, and the focus with it: outside the room, Escape does nothing. */
export function useKeysToRoomAfter(): void {
  useEffect(
    () => () => {
      if (document.activeElement === document.body) keysToRoom();
    },
    [],
  );
}
