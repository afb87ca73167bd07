import { Store } from 'lucide-react';

/** Stands for the store that games are bought in. */
export function SteamGlyph({ sizePx = 17 }: { sizePx?: number }) {
  return <Store size={sizePx} aria-hidden />;
}
