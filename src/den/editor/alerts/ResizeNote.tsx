import { TriangleAlert } from 'lucide-react';
import { denHalfSize } from '@/core/den/denParts';
import { useDenEditor } from '../useDenEditor';
import styles from './ResizeNote.module.css';

/** Stands below the room itself, which still has its old size. It stays for long, so it must not cover the plan. */
export function ResizeNote() {
  const openingSize = useDenEditor((state) => state.openingSize);
  const size = useDenEditor((state) => 2 * denHalfSize(state.den));
  const isLeaving = useDenEditor((state) => !!state.leaving);
  if (isLeaving || size === openingSize) return null;
  const isLarger = size > openingSize;
  return (
    <section className={styles.note} role="status">
      <TriangleAlert aria-hidden />
      <div>
        <b>{isLarger ? 'Room expanded, but not saved yet' : 'Smaller room, not saved yet'}</b>
        <p>
          Press <b>Save room</b> to {isLarger ? 'unlock the new space' : 'apply the new size'}. Until then the
          room is still {openingSize} × {openingSize} m and you can't walk into the new area.
        </p>
      </div>
    </section>
  );
}
