/*
 * Draws the banner of a profile, either as a plain coloured area or as a picture that opens when
 * pressed. Both forms share one background, so they look the same at rest.
 */
import type { PersonSummary } from '@/core/wire/people';
import type { ProfileExtras } from '@/core/wire/social';
import { bannerBackground } from './bannerPresets';
import styles from './ProfileCover.module.css';
import { ViewablePicture } from './ViewablePicture';

interface ProfileCoverProps {
  person: PersonSummary;
  extras: ProfileExtras | null;
  /** An uploaded picture can be pressed to see all of it. */
  viewable: boolean;
}

/** The head of a profile. */
export function ProfileCover({ person, extras, viewable }: ProfileCoverProps) {
  // Extras that are not there yet count as no preset, so the cover can be drawn before they
  // arrive.
  const style = { background: bannerBackground(person, extras?.bannerPreset ?? null) };
  // A gradient has no picture behind it to open, so it stays plain even where viewable is set.
  if (!viewable || !person.bannerUrl) return <div className={styles.cover} style={style} />;
  return (
    <ViewablePicture
      className={styles.cover}
      style={style}
      url={person.bannerUrl}
      name={`${person.displayName} — banner`}
      label="View banner"
    />
  );
}
