/*
 * Shows a dialog when the desktop shell sends a list of capture sources, and answers with the
 * chosen id, or with null when the dialog is closed. The list in state doubles as the open flag:
 * null renders nothing, and each answer sets it back to null until another list arrives. A list
 * that comes while one is shown goes through `keepThumbnails` first.
 */
import { useEffect, useState } from 'react';
import { type CaptureSource, desktopBridge } from '@/core/api/desktopBridge';
import { cx } from '@/core/ui/cx';
import { Dialog } from '@/core/ui/Dialog';
import styles from './ScreenSharePicker.module.css';

/** Where the desktop shell asks which screen or window to share. */
export function ScreenSharePicker() {
  const [sources, setSources] = useState<CaptureSource[] | null>(null);
  useEffect(() => {
    // Each step of the chain is optional: without a bridge nothing is subscribed, and the picker
    // stays hidden.
    const stop = desktopBridge()?.screen?.onSources?.((next) =>
      setSources((shown) => (shown && keepThumbnails(shown, next)) || next),
    );
    // Not every shell gives a way to stop.
    return () => void (typeof stop === 'function' && stop());
  }, []);
  if (!sources) return null;

  function pick(sourceId: string | null) {
    // Cleared before the shell hears the answer, so that a list sent from within `pick` would open
    // the dialog again instead of being wiped.
    setSources(null);
    desktopBridge()?.screen?.pick?.(sourceId);
  }
  return (
    <Dialog
      title="Share your screen"
      mark="sp-overlay"
      closeLabel="Close"
      className={styles.picker}
      onClose={() => pick(null)}
    >
      <Sources
        title="Screens"
        sources={sources.filter(({ kind }) => kind === 'screen')}
        onPick={pick}
        large
      />
      <Sources title="Windows" sources={sources.filter(({ kind }) => kind === 'window')} onPick={pick} />
    </Dialog>
  );
}

/** The shell first lists the sources, and makes their pictures again with each later list. */
function keepThumbnails(shown: CaptureSource[], next: CaptureSource[]): CaptureSource[] {
  const former = new Map(shown.map(({ id, thumbnail }) => [id, thumbnail]));
  // `||` because a missing picture comes as an empty string. If s1 had a picture and the next list
  // brings s1 and s2 without any, s1 keeps its own and s2 gets ''. Sources absent from the new
  // list drop out.
  return next.map((source) => ({ ...source, thumbnail: source.thumbnail || (former.get(source.id) ?? '') }));
}

interface SourcesProps {
  title: string;
  sources: CaptureSource[];
  large?: boolean;
  onPick: (sourceId: string) => void;
}

function Sources({ title, sources, large, onPick }: SourcesProps) {
  // Without sources of this kind the heading goes too.
  if (sources.length === 0) return null;
  return (
    <section className={styles.sources}>
      <h3>{title}</h3>
      <div className={cx(styles.grid, large && styles.large)}>
        {sources.map(({ id, name, thumbnail }) => (
          <button key={id} type="button" title={name} onClick={() => onPick(id)}>
            {thumbnail ? <img src={thumbnail} alt="" draggable={false} /> : <i className="bone" />}
            <span className="cut">{name}</span>
          </button>
        ))}
      </div>
    </section>
  );
}
