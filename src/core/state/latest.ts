/**
 * For snapshots that replace each other: applies one that comes alone at once, and of those that follow
 * closely together only the newest, once in each window.
 */
export function createLatest<T>(windowMs: number, apply: (value: T) => void): (value: T) => void {
  let waiting: { value: T } | undefined;
  let isOpen = false;

  const openWindow = () => {
    isOpen = true;
    setTimeout(() => {
      isOpen = false;
      if (!waiting) return;
      const { value } = waiting;
      waiting = undefined;
      openWindow();
      apply(value);
    }, windowMs);
  };

  return (value) => {
    if (isOpen) {
      waiting = { value };
      return;
    }
    openWindow();
    apply(value);
  };
}
