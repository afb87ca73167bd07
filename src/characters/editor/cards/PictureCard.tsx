import type { ComponentProps, CSSProperties, ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import styles from './PictureCard.module.css';

interface PictureCardProps extends Omit<ComponentProps<'button'>, 'children' | 'onSelect'> {
  label: string;
  note?: string;
  selected: boolean;
  image: string | undefined;
  isWaiting: boolean;
  /** The figure of this card could not be loaded. */
  isMissing?: boolean;
  /** The picture ends at the figure's chest. */
  portrait?: boolean;
  /** Stands in the picture's place until there is one. */
  placeholder: ReactNode;
  /** Of the light behind the picture. */
  tint?: string;
}

const MISSING = <small>The figure could not be loaded.</small>;

/** One option of a `CardGrid`. */
export function PictureCard(props: PictureCardProps) {
  const {
    label,
    note,
    selected,
    image,
    isWaiting,
    isMissing,
    portrait,
    placeholder,
    tint,
    className,
    ...button
  } = props;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a native radio cannot hold the picture
    <button
      type="button"
      role="radio"
      aria-checked={selected}
      {...button}
      className={cx(styles.card, selected && styles.on, className)}
      style={tint ? ({ '--tint': tint } as CSSProperties) : undefined}
    >
      <span className={cx(styles.picture, isWaiting && styles.waiting, portrait && styles.portrait)}>
        {image ? <img src={image} alt="" draggable={false} /> : isMissing ? MISSING : placeholder}
      </span>
      <b>{label}</b>
      {note && <small>{note}</small>}
    </button>
  );
}
