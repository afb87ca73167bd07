/*
 * Hands the title to `saving.save` without asking for tracking. It stands in the title view or, on
 * phones, in the dialog's foot, and both places share the same `saving`.
 */
import { Bookmark } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import type { WatchTitleDetails } from '@/core/wire/watch';
import type { TitleSaving } from './useTitleSaving';

/** Saves the title in the chosen collection. */
export function WantButton({ title, saving }: { title: WatchTitleDetails; saving: TitleSaving }) {
  const { id: tmdbId, kind } = title;
  return (
    <Button
      variant="primary"
      wide
      aria-disabled={saving.busy}
      disabled={!saving.canSave}
      onClick={() => saving.save({ kind, tmdbId, title: title.title })}
    >
      <Bookmark className="s" aria-hidden />
      {saving.busy ? 'Saving...' : 'Want to watch'}
    </Button>
  );
}
