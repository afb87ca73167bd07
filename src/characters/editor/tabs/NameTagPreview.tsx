/*
 * Shows the name tag of a look as a picture, with a sample name.
 */
import { useMemo } from 'react';
import { drawNameTag } from '@/characters/nameTag/drawNameTag';
import type { Appearance } from '@/core/wire/characters';
import styles from './NameTagPreview.module.css';

export function NameTagPreview({ look }: { look: Appearance }) {
  // Drawn again only for another look object; one changed in place would keep the old picture.
  const image = useMemo(() => drawNameTag('Your name', look).canvas.toDataURL(), [look]);
  return (
    <div className={styles.preview}>
      <img src={image} alt="Name tag preview" />
    </div>
  );
}
