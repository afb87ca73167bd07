import { createContext, type RefObject, useContext, useEffect } from 'react';

/** @param isUnsaved when something else than the dialog's own content is left */
type Leave = (go?: () => void, isUnsaved?: boolean) => void;

interface DialogAround {
  /** It is in the page, and not only about to be. */
  isThere: () => boolean;
  /** Its element; none where no dialog is around. */
  layer?: RefObject<HTMLElement | null>;
  leave: Leave;
  /** One for each form in it that holds something. */
  unsavedForms: Set<object>;
  /** The same, for when something else leads away: whoever closes the dialog means that. */
  neededForms: Set<object>;
}

export const DialogAroundContext = createContext<DialogAround>({
  isThere: () => true,
  leave: (go) => go?.(),
  unsavedForms: new Set(),
  neededForms: new Set(),
});

/**
 * The way out of the dialog around, for buttons in it. It asks first if something there is not saved yet. Without `go`,
 * the dialog closes.
 */
export const useLeaveDialog = (): Leave => useContext(DialogAroundContext).leave;

/** While true, closing the dialog around asks first. For forms that keep their content to themselves. */
export function useHoldsUnsaved(
  isUnsaved: boolean,
  as: 'unsavedForms' | 'neededForms' = 'unsavedForms',
): void {
  const { [as]: forms } = useContext(DialogAroundContext);
  useEffect(() => {
    if (!isUnsaved) return;
    const form = {};
    forms.add(form);
    return () => void forms.delete(form);
  }, [isUnsaved, forms]);
}
