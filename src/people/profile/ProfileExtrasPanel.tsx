/*
 * Adds the theme song and the sticky notes to a profile, each only if there is something to show
 * or do.
 */
import type { ProfileExtras } from '@/core/wire/social';
import { StickyNotes } from './StickyNotes';
import { ThemeSong } from './ThemeSong';

interface ProfileExtrasPanelProps {
  userId: string;
  extras: ProfileExtras;
  reload: () => Promise<unknown>;
}

/** What makes a profile a person's own place. */
export function ProfileExtrasPanel({ userId, extras, reload }: ProfileExtrasPanelProps) {
  // With canNote the notes appear even while the list is empty; otherwise nobody could leave the
  // first one.
  const { themeSongUrl, themeSongTitle, notes, canNote } = extras;
  return (
    <>
      {themeSongUrl && <ThemeSong url={themeSongUrl} title={themeSongTitle} />}
      {(notes.length > 0 || canNote) && <StickyNotes userId={userId} extras={extras} reload={reload} />}
    </>
  );
}
