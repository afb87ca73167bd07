/*
 * Shows the notes of a release in a dialog with a bar, a scrolling middle and a foot. The features
 * are split by platform: those without one come first, then a section for each listed platform,
 * then the fixes, and a section with no entries is left out. The buttons in the introduction
 * scroll to the features or the fixes through refs. Nothing is remembered here about having been
 * seen; closing is left to the caller.
 */
import { ArrowRight, X } from 'lucide-react';
import { type RefObject, useRef } from 'react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { Dialog } from '@/core/ui/Dialog';
import { ProductLogo } from '@/core/ui/ProductLogo';
import { NavigationGuide } from './NavigationGuide';
import { RELEASE_NOTES, type ReleaseFeature, type ReleaseNotes } from './releaseNotes';
import styles from './WhatsNew.module.css';

/**
 * Pairs of the value in a feature's `platform` and the heading for it, in the order of display. A
 * feature with a platform that is not listed here appears in no section, so a new platform needs
 * an entry.
 */
const PLATFORMS = [
  ['windows', 'On Windows'],
  ['android', 'On Android'],
] as const;

/** The release's date as people write it; a text that is no date stays as it is. */
function formatReleaseDate(date: string): string {
  // A date with a time but no zone is read as local time. The bare date would be read as UTC
  // midnight, and west of Greenwich the first of May would be shown as the thirtieth of April.
  const midnight = new Date(`${date}T00:00:00`);
  // An unreadable text makes no exception but an invalid date whose time is NaN: "soon" comes back
  // as "soon".
  if (Number.isNaN(midnight.getTime())) return date;
  // `undefined` picks the reader's own locale, so the order and the month's name follow it.
  return midnight.toLocaleDateString(undefined, { year: 'numeric', month: 'long', day: 'numeric' });
}

interface WhatsNewProps {
  onClose: () => void;
  /**
   * Left out, the program's own release notes are shown; tests hand in theirs.
   */
  notes?: ReleaseNotes;
}

/** The current release as a short guide: what changed, and where to find it. */
export function WhatsNew({ onClose, notes = RELEASE_NOTES }: WhatsNewProps) {
  // Gets the focus when the dialog opens, by way of `initialFocus`.
  const closeButton = useRef<HTMLButtonElement>(null);
  // This ref and the next stay null while their section is not rendered.
  const features = useRef<HTMLElement>(null);
  const fixes = useRef<HTMLElement>(null);
  // Called without an argument it compares with undefined, and so finds the features that name no
  // platform.
  const featuresFor = (platform?: string) =>
    notes.features.filter((feature) => feature.platform === platform);
  const forEveryone = featuresFor();

  // The cross, the button in the foot and the dialog itself all get the same `onClose`, so
  // whatever has to happen on closing belongs in the caller's function.
  return (
    <Dialog
      bare
      hideHeader
      title="What's new in Velmora"
      mark="wn-overlay"
      className={styles.window}
      initialFocus={closeButton}
      onClose={onClose}
    >
      <header className={styles.bar}>
        <ProductLogo size={28} />
        <div className="grow two">
          <b>What's new</b>
          <small>Your update guide</small>
        </div>
        <button
          ref={closeButton}
          type="button"
          className="ib"
          title="Close"
          aria-label="Close What's New"
          onClick={onClose}
        >
          <X aria-hidden />
        </button>
      </header>

      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it */}
      <section className={styles.content} tabIndex={0} aria-label="Latest release details">
        <div className={styles.intro}>
          <div>
            <p className={cx(styles.release, 'num')}>
              <b>v{notes.version}</b> {formatReleaseDate(notes.date)}
            </p>
            <p className={styles.kicker}>Familiar people. A fresh start.</p>
            <h1>{notes.name}</h1>
            <p className={styles.summary}>{notes.summary}</p>
            <div className="wrap">
              <Button onClick={() => jumpTo(features)}>
                Show me what's changed <span aria-hidden="true">↓</span>
              </Button>
              {notes.fixes.length > 0 && (
                <Button variant="quiet" onClick={() => jumpTo(fixes)}>
                  Fixes & polish
                </Button>
              )}
            </div>
          </div>
          <NavigationGuide />
        </div>

        {forEveryone.length > 0 && (
          <section ref={features} tabIndex={-1} aria-labelledby="wn-features">
            <p className={styles.kicker}>The quick guide</p>
            <div className={styles.head}>
              <h2 id="wn-features">What's changed for you</h2>
              <span className="dim">What it does. Where to try it.</span>
            </div>
            <FeatureCards features={forEveryone} />
          </section>
        )}

        {PLATFORMS.map(([platform, title]) => {
          // Each platform hands its own list to `FeatureCards`, so its numbers start at 01 again.
          const own = featuresFor(platform);
          // Without this, a release with nothing for Windows would still show the heading.
          if (own.length === 0) return null;
          return (
            <section key={platform} aria-labelledby={`wn-${platform}`}>
              <div className={styles.head}>
                <h2 id={`wn-${platform}`}>{title}</h2>
              </div>
              <FeatureCards features={own} />
            </section>
          );
        })}

        {notes.fixes.length > 0 && (
          <section ref={fixes} tabIndex={-1} aria-labelledby="wn-fixes">
            <p className={styles.kicker}>Small things, sorted</p>
            <div className={styles.head}>
              <h2 id="wn-fixes">Fixes & polish</h2>
            </div>
            <ul className={styles.fixes}>
              {notes.fixes.map((fix) => (
                <li key={fix}>
                  <span aria-hidden="true">✓</span>
                  {fix}
                </li>
              ))}
            </ul>
          </section>
        )}
      </section>

      <footer className={styles.foot}>
        <span className="grow">Need another look? Open the bell in the left rail.</span>
        <Button variant="primary" onClick={onClose}>
          Got it
          <ArrowRight className="s" aria-hidden />
        </Button>
      </footer>
    </Dialog>
  );
}

/**
 * Scrolls first and then moves the focus, so that keyboard and screen reader go on from the
 * section. `preventScroll` keeps the focus from shifting the position just reached. The target
 * needs its `tabIndex={-1}`: a section cannot take focus without it, and -1 keeps it out of the
 * tab order. A null ref does nothing.
 */
function jumpTo({ current }: RefObject<HTMLElement | null>) {
  current?.scrollIntoView({ block: 'start' });
  current?.focus({ preventScroll: true });
}

/**
 * Numbers the cards by their place in the list given, padded to two digits: index 0 becomes "01",
 * index 9 becomes "10". The title is the key, so two features in one list must not share it. Tag
 * and place are optional and leave no empty element behind.
 */
function FeatureCards({ features }: { features: ReleaseFeature[] }) {
  return (
    <div className={styles.cards}>
      {features.map((feature, index) => (
        <article key={feature.title} className={styles.card}>
          <p className={styles.cardTop}>
            <span className="num">{String(index + 1).padStart(2, '0')}</span>
            {feature.tag && <span className={styles.tag}>{feature.tag}</span>}
          </p>
          <h3>{feature.title}</h3>
          <p>{feature.description}</p>
          {feature.where && (
            <p className={styles.where}>
              <small>Where to find it</small>
              {feature.where}
            </p>
          )}
        </article>
      ))}
    </div>
  );
}
