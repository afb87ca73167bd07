import { Play, Square } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '@/core/ui/IconButton';
import '../editors/profileEditors.css';
import { themeSongEmbedUrl } from '@/core/social/themeSong';

/** A person's theme song. The player, which belongs to another site, comes only when asked for. */
export function ThemeSong({ url, title }: { url: string; title: string | null }) {
  const [playing, setPlaying] = useState(false);
  const player = themeSongEmbedUrl(url);
  if (!player) return null;
  const name = title || 'My theme song';
  return (
    <div className="profile-song">
      <div className="row">
        <span className="two grow">
          <small>Theme song</small>
          <b className="cut">{name}</b>
        </span>
        <IconButton
          label={playing ? 'Stop theme song' : 'Play theme song'}
          icon={playing ? <Square /> : <Play />}
          onClick={() => setPlaying(!playing)}
        />
      </div>
      {playing && (
        <iframe
          className="pe-player"
          title={name}
          src={player}
          allow="autoplay; encrypted-media"
          referrerPolicy="strict-origin-when-cross-origin"
        />
      )}
    </div>
  );
}
