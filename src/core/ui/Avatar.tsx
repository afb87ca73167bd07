import type { CSSProperties, ReactNode } from 'react';
import type { Presence } from '@/core/wire/people';
import { cx } from './cx';
import { usePicture } from './hooks/usePicture';
import { PRESENCE_NAMES } from './presenceNames';

/** A person's presence, told by shape as well as colour. It sits on the corner of the avatar around it. */
export function PresenceDot({ status }: { status: Presence }) {
  return (
    <i
      className={cx('dot', status)}
      role="img"
      aria-label={PRESENCE_NAMES[status]}
      title={PRESENCE_NAMES[status]}
    />
  );
}

interface PictureProps {
  name: string;
  /** A path on the server, or a full address. */
  url?: string | null;
  color?: string | null;
  /** Side length in px; the surrounding styles decide otherwise. */
  size?: number;
  /** Stands where the page opens, and is fetched with it. Others wait until they come into view. */
  eager?: boolean;
  className?: string;
}

/** The name's first two letters, not those of its words: most people go by a single one. */
function shortName(name: string): string {
  return [...name.trim()].slice(0, 2).join('').toUpperCase();
}

function Picture(props: PictureProps & { children?: ReactNode }) {
  const { name, url, color, size, eager, className, children } = props;
  const picture = usePicture(url);
  const style = { '--c': color || undefined, '--s': size && `${size}px` } as CSSProperties;
  return (
    <span className={className} style={style}>
      {picture ? (
        <img
          {...picture}
          className="pic"
          alt=""
          draggable={false}
          loading={eager ? 'eager' : 'lazy'}
          decoding="async"
        />
      ) : (
        <span aria-hidden>{shortName(name)}</span>
      )}
      {children}
    </span>
  );
}

/** A person: round, with the first letters of the name while there is no picture. The name itself stands beside it. */
export function Avatar({ status, className, ...picture }: PictureProps & { status?: Presence }) {
  return (
    <Picture {...picture} className={cx('av', className)}>
      {status && <PresenceDot status={status} />}
    </Picture>
  );
}

/** A server, room or game: a soft square. */
export function PlaceIcon({ className, children, ...picture }: PictureProps & { children?: ReactNode }) {
  return (
    <Picture {...picture} className={cx('place', className)}>
      {children}
    </Picture>
  );
}

interface FacesProps {
  people: { id: string; name: string; url?: string | null; color?: string | null }[];
  /** How many are shown before the rest is counted. */
  max?: number;
  size?: number;
}

/** A few people side by side. */
export function Faces({ people, max = 4, size = 28 }: FacesProps) {
  const rest = people.length - max;
  return (
    <span className="faces" role="img" aria-label={people.map((person) => person.name).join(', ')}>
      {people.slice(0, max).map((person) => (
        <Avatar key={person.id} name={person.name} url={person.url} color={person.color} size={size} />
      ))}
      {rest > 0 && (
        <span className="av more" style={{ '--s': `${size}px` } as CSSProperties}>
          +{rest}
        </span>
      )}
    </span>
  );
}
