import { useEffect } from 'react';
import { isTextField } from '@/core/ui/keepFocus';
import { useVisitStore } from '../visitStore';

/** After a press on a button: the room has the keyboard again, unless somebody is writing. */
export function keysToRoom(): void {
  if (!isTextField(document.activeElement)) useVisitStore.getState().scene?.focus();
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
