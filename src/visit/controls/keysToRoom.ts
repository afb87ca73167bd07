import { isTextField } from '@/core/ui/keepFocus';
import { useVisitStore } from '../visitStore';

/** After a press on a button: the room has the keyboard again, unless somebody is writing. */
export function keysToRoom(): void {
  if (!isTextField(document.activeElement)) useVisitStore.getState().scene?.focus();
}
