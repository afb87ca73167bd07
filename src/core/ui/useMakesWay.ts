import { useOpenWindow } from './leaveWindows';

/**
 * For what floats over the page and holds nothing that could be lost: it closes for whatever begins below it. On phones,
 * it would lie over the controls of a call.
 */
export const useMakesWay = (close: () => void): void =>
  useOpenWindow({ isUnsaved: () => false, ask: () => undefined, close });
