import { useRef, useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { kindOf } from '@/core/den/itemCatalog';
import { invalidItemIndex, validateDen } from '@/core/den/validateDen';
import { onPageEvent } from '@/core/pageEvents';
import { keepTexts, keptText, store } from '@/core/state/keptTexts';
import type { DenLayout } from '@/core/wire/den';
import type { DenEditorProps } from '../editor/DenEditor';
import { onLeaveRequest } from '../leaveRequest';
import { mergeDen, workBase } from './mergeDen';
import { saveWork } from './saveWork';

interface DecoratingOptions {
  ownerId: string;
  /** What the server made of the owner's work. */
  onSaved: (den: DenLayout) => void;
  onEnd: () => void;
}

interface Work {
  den: DenLayout;
  /** The Den that it began with. */
  before: DenLayout;
  /** The work at each try to save it that failed: one may have arrived all the same. */
  sent?: DenLayout[];
}

const PLACE = 'furnishing';
/**
 * What isn't saved yet. It outlives the page, which begins afresh unasked when the session ends. Null once it is over,
 * or the work that an earlier page has left would come back.
 */
let unsaved: Work | null | undefined;
keepTexts(() => (unsaved === undefined ? [] : [[PLACE, unsaved ? JSON.stringify(unsaved) : '']]));

/** What was left, in the Den as it is now. While the work can't be saved, the two can't be put together either. */
const goOn = (left: Work, now: DenLayout): Work =>
  now.revision === left.before.revision || validateDen(left.den).length > 0
    ? left
    : { den: mergeDen(left.den, workBase(left.before, now, left.sent), now), before: now };

/** The owner's working copy of the Den, for as long as they are furnishing. */
export function useDecorating({ ownerId, onSaved, onEnd }: DecoratingOptions) {
  const [work, setWork] = useState<Work>();
  const [saving, setSaving] = useState(false);
  const [error, setError] = useState('');
  const [refused, setRefused] = useState<{ index: number }>();
  /** Where the person goes once their work is saved. */
  const onwards = useRef<() => void>(undefined);

  function change(next: Work) {
    unsaved = next.den === next.before ? null : next;
    setWork(next);
  }

  function end() {
    unsaved = null;
    // A copy of this tab, or the page after a crash, would go on with what was there at the last look elsewhere.
    store();
    setWork(undefined);
    setError('');
    onEnd();
  }

  async function save(then?: () => void) {
    if (!work) return;
    onwards.current = then;
    if (saving) return;
    if (validateDen(work.den).length > 0) {
      const index = invalidItemIndex(work.den);
      const label = kindOf(work.den.items[index]?.type ?? '')?.label;
      setError(`Some items are outside the room or not allowed.${label ? ` Look at: ${label}.` : ''}`);
      setRefused({ index });
      return;
    }
    setSaving(true);
    setError('');
    const stay = () => {
      onwards.current = undefined;
    };
    // Whoever takes a call meanwhile stays, and is not heard where they were on the way to. Nor is whoever has changed
    // their mind since, on a slow line.
    const stopListening = [
      onPageEvent('velmora:talk-begins', (talk) => talk === 'call' && stay()),
      onLeaveRequest(() => {
        stay();
        return false;
      }),
    ];
    try {
      onSaved(await saveWork(ownerId, work.den, work.before, work.sent));
      end();
      onwards.current?.();
    } catch (failure) {
      setWork((now) => now && { ...now, sent: [...new Set(now.sent).add(now.den)] });
      setError(failureText(failure, 'Could not save your den.'));
    } finally {
      for (const stop of stopListening) stop();
      setSaving(false);
    }
  }

  const editor: DenEditorProps | undefined = work && {
    data: work.den,
    before: work.before,
    onChange: (den) => saving || change({ ...work, den }),
    onSave: (then) => void save(then),
    onCancel: end,
    ...{ saving, error, refused },
  };
  return {
    editor,
    start(den: DenLayout) {
      setError('');
      const left: Work | null = unsaved === undefined ? JSON.parse(keptText(PLACE) || 'null') : unsaved;
      change(left ? goOn(left, den) : { den, before: den });
    },
  };
}
