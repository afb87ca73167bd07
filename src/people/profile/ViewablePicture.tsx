import { type CSSProperties, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { profileParts } from './profileParts';
import styles from './ViewablePicture.module.css';

interface ViewablePictureProps {
  url: string;
  /** Names the picture in the viewer. */
  name: string;
  label: string;
  className?: string;
  style?: CSSProperties;
}

/** Where a picture is, or lies below: a press shows it over the whole window. */
export function ViewablePicture({ url, name, label, className, style }: ViewablePictureProps) {
  const [open, setOpen] = useState(false);
  const { PictureViewer } = profileParts;
  return (
    <>
      <button
        type="button"
        className={cx(styles.picture, className)}
        style={style}
        title={label}
        aria-label={label}
        onClick={(event) => {
          event.stopPropagation();
          setOpen(true);
        }}
      />
      {open && PictureViewer && (
        <PictureViewer url={mediaUrl(url)} name={name} onClose={() => setOpen(false)} />
      )}
    </>
  );
}
