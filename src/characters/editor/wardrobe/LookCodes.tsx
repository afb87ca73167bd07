/*
 * Turns the current look into a code to copy, and a pasted code into a look to wear. The text
 * field serves both ways: it takes the pasted code, and it shows one's own if the clipboard fails.
 * Its text lives in the wardrobe state.
 */
import { encodeAppearanceCode, parseAppearanceCode } from '@/characters/appearance/appearanceCode';
import { Button } from '@/core/ui/Button';
import { useLook, useLookEdits } from '../look/lookEdits';
import styles from './SavedOutfits.module.css';
import { useWardrobe } from './wardrobeState';

/** Looks as texts that people send each other. */
export function LookCodes() {
  const look = useLook();
  const applyLookChange = useLookEdits((state) => state.applyLookChange);
  const say = useLookEdits((state) => state.say);
  const { code, setCode } = useWardrobe((state) => state);
  // Read anew at each render; null means the text is no valid code, and disables the import
  // button.
  const pasted = parseAppearanceCode(code);

  function importCode() {
    if (!pasted) return;
    applyLookChange(pasted);
    // Emptied only after a successful import, so a code that cannot be read stays there to be
    // corrected.
    setCode('');
    say('Look imported.');
  }

  async function copyCode() {
    const ownCode = encodeAppearanceCode(look);
    // A missing clipboard throws and a refusal rejects; because of the `await`, both end in the
    // same `catch`.
    try {
      await navigator.clipboard.writeText(ownCode);
      say('Look code copied.');
    } catch {
      // There to be copied by hand: the browser refused, or has no clipboard.
      setCode(ownCode);
    }
  }

  return (
    <form
      className={styles.form}
      onSubmit={(event) => {
        // Otherwise the browser would submit the form itself and load the page anew.
        event.preventDefault();
        importCode();
      }}
    >
      <span className="input">
        <input
          aria-label="Look code"
          placeholder="Paste a look code"
          autoComplete="off"
          spellCheck={false}
          value={code}
          onChange={({ target }) => setCode(target.value)}
        />
      </span>
      <Button type="submit" disabled={!pasted}>
        Import
      </Button>
      <Button onClick={() => void copyCode()}>Copy my code</Button>
    </form>
  );
}
