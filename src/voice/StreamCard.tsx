import { MonitorUp } from 'lucide-react';
import { createPortal } from 'react-dom';
import { Button } from '@/core/ui/Button';
import styles from './StreamHoverCard.module.css';
import { StreamPicture } from './StreamPicture';

interface StreamCardProps {
  userId: string;
  isMe: boolean;
  name: string;
  place: { left: number; top: number };
  onWatch: () => void;
}

/** Tells that somebody shares their screen, with a look at it. */
export function StreamCard({ userId, isMe, name, place, onWatch }: StreamCardProps) {
  return createPortal(
    <aside className={styles.card} style={place}>
      <header className="row">
        <b className="grow">Streaming Now</b>
        <span className="tag live">LIVE</span>
      </header>
      <div className={styles.preview}>
        <MonitorUp aria-hidden />
        {name} is sharing their screen
        {/* Covers the words as soon as there is a picture. */}
        <StreamPicture userId={userId} isMe={isMe} />
      </div>
      <Button onClick={onWatch}>
        <MonitorUp className="s" aria-hidden /> Watch Stream
      </Button>
    </aside>,
    document.body,
  );
}
