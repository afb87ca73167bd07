import { Film, ListVideo, Tv } from 'lucide-react';
import { useWatchTargetStore, type WatchTarget } from './watchTarget';
import './WatchLinkCard.css';

function describe(target: WatchTarget) {
  if (target.type === 'list') return { icon: <ListVideo />, name: 'A shared collection' };
  return target.kind === 'movie' ? { icon: <Film />, name: 'A film' } : { icon: <Tv />, name: 'A series' };
}

/** A title or shared collection of the Watch area, as messages show it. */
export function WatchLinkCard({ target }: { target: WatchTarget }) {
  const { icon, name } = describe(target);
  return (
    <button
      type="button"
      className="watch-link-card"
      onClick={() => useWatchTargetStore.getState().open(target)}
    >
      {icon}
      <span className="two grow">
        <b>{name}</b>
        <small>Open in Watch</small>
      </span>
    </button>
  );
}
