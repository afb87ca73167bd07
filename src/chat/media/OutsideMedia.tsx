import { Eye } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { loadsUnasked } from './loadsUnasked';
import css from './OutsideMedia.module.css';

interface OutsideMediaProps {
  url: string;
  what: 'picture' | 'video' | 'sound';
  children: ReactNode;
}

/** What has been asked for once is shown wherever it stands. */
const wanted = new Set<string>();

/** Keeps a picture, film or sound from a server that is not ours until the reader wants it. */
export function OutsideMedia({ url, what, children }: OutsideMediaProps) {
  const [, redraw] = useState({});
  if (loadsUnasked(url) || wanted.has(url)) return children;
  const host = URL.canParse(url) ? new URL(url).hostname : 'elsewhere';
  return (
    <button
      type="button"
      className={css.ask}
      title={`Show the ${what} from ${host}`}
      onClick={() => {
        wanted.add(url);
        redraw({});
      }}
    >
      <Eye className="s" aria-hidden />
      <span>Show {what}</span>
      <small>{host}</small>
    </button>
  );
}
