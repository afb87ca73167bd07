/*
 * Lets a button open and close the quality panel in a popover anchored to it. Whether it is open
 * is local state, and the popover is mounted just while it is, so each opening starts afresh. The
 * two setters pass through untouched to the panel inside.
 */
import { SlidersHorizontal } from 'lucide-react';
import { useRef, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { LazyPopover } from '@/core/ui/LazyPopover';
import type { TalkActions } from '../session/talkState';
import { QualitySettings } from './QualitySettings';
import styles from './VideoQualityPopover.module.css';

interface VideoQualityPopoverProps {
  btnClass?: string;
  /** Save the choice and retune what is running. */
  setCamera: TalkActions['setCameraQuality'];
  setScreen: TalkActions['setScreenQuality'];
}

/** The button that opens the choices for camera and screen; on phones they lie at the foot of the window. */
export function VideoQualityPopover({ btnClass = 'vc-btn', setCamera, setScreen }: VideoQualityPopoverProps) {
  const [open, setOpen] = useState(false);
  // The popover gets this ref as its anchor; it is filled by the time a click can open anything.
  const button = useRef<HTMLButtonElement>(null);
  // Shared by the popover and the panel's own close button, so both ways out end in the same
  // state.
  const close = () => setOpen(false);
  return (
    <>
      <button
        ref={button}
        type="button"
        className={cx(btnClass, open && 'on')}
        title="Video & screen quality"
        aria-label="Video & screen quality"
        aria-expanded={open}
        onClick={() => setOpen(!open)}
      >
        <SlidersHorizontal aria-hidden />
      </button>
      {open && (
        <LazyPopover
          anchor={button}
          label="Quality settings"
          side="top"
          gap={8}
          className={cx('phone-sheet', styles.settings)}
          onClose={close}
        >
          <QualitySettings setCamera={setCamera} setScreen={setScreen} onClose={close} />
        </LazyPopover>
      )}
    </>
  );
}
