import { Hourglass } from 'lucide-react';
import { type ReactNode, useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { EmptyState } from './EmptyState';
import './toComeViews.css';

const SHOWN_MS = 4000;

/** Says in a few words that a window is not there yet, and closes itself. */
export function NoteToCome({ name, onClose }: { name: string; onClose: () => void }) {
  const close = useRef(onClose);
  close.current = onClose;
  useEffect(() => {
    const timer = setTimeout(() => close.current(), SHOWN_MS);
    return () => clearTimeout(timer);
  }, []);
  return createPortal(
    <div className="float to-come" role="status">
      <Hourglass aria-hidden />
      <span className="two">
        <b>{name}</b>
        <small>Coming in a later version.</small>
      </span>
    </div>,
    document.body,
  );
}

export interface ViewToComeProps {
  icon?: ReactNode;
  title: string;
  text: string;
}

/** Fills a column that would otherwise be blank. */
export function ViewToCome({ icon = <Hourglass />, title, text }: ViewToComeProps) {
  return (
    <div className="view-to-come">
      <EmptyState art={<span className="view-to-come-art">{icon}</span>} title={title} text={text} />
    </div>
  );
}
