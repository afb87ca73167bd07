/*
 * Shows a theme song's title with a button that mounts and unmounts an embedded player, and a link
 * to the song itself. The two depend on the address separately, so either can be there without the
 * other.
 */
import { ArrowUpRight, Play, Square } from 'lucide-react';
import { useState } from 'react';
import { themeSongEmbedUrl } from '@/core/social/themeSong';
import styles from './ThemeSong.module.css';
import { ThemeSongPlayer } from './ThemeSongPlayer';

/** A person's theme song. */
export function ThemeSong({ url, title }: { url: string; title: string | null }) {
  const [playing, setPlaying] = useState(false);
  // Without an embed address there is neither button nor player, even if `playing` is still true
  // from an earlier url.
  const player = themeSongEmbedUrl(url);
  const label = playing ? 'Stop theme song' : 'Play theme song';
  // The link needs an https address. canParse has to come first, since new URL throws on text it
  // cannot parse.
  return (
    <section className={styles.song}>
      <div className={styles.line}>
        {player && (
          <button
            type="button"
            className={styles.play}
            title={label}
            aria-label={label}
            onClick={() => setPlaying(!playing)}
          >
            {playing ? <Square aria-hidden /> : <Play aria-hidden />}
          </button>
        )}
        <span className="two grow">
          <small>Theme song</small>
          <b className="cut" title={title || url}>
            {title || 'My theme song'}
          </b>
        </span>
        {URL.canParse(url) && new URL(url).protocol === 'https:' && (
          <a className="textlink row" href={url} target="_blank" rel="noopener noreferrer">
            Open
            <ArrowUpRight className="s" aria-hidden />
          </a>
        )}
      </div>
      {playing && player && <ThemeSongPlayer url={player} />}
    </section>
  );
}
