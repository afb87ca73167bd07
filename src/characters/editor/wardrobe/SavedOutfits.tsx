/*
 * Shows the outfits saved on this device as cards, fills up the remaining places, and saves the
 * current look under a typed name. Outfits and name come from the wardrobe state, which also does
 * the saving and deleting. Each card turns its stored code back into a look in order to draw it
 * and put it on.
 */
import { Plus, X } from 'lucide-react';
import { encodeAppearanceCode, parseAppearanceCode } from '@/characters/appearance/appearanceCode';
import { Button } from '@/core/ui/Button';
import { CardGrid } from '../cards/CardGrid';
import { LookCard } from '../cards/LookCard';
import { useLook, useLookEdits } from '../look/lookEdits';
import { MAX_OUTFIT_NAME_LENGTH, type Outfit, WARDROBE_SIZE } from './outfits';
import styles from './SavedOutfits.module.css';
import { useWardrobe } from './wardrobeState';

export function SavedOutfits() {
  const look = useLook();
  const { outfits, name, setName, keep } = useWardrobe((state) => state);
  // With four outfits saved this gives two empty places, so the grid keeps its size.
  const emptyPlaces = Array.from({ length: WARDROBE_SIZE - outfits.length }, (_, place) => place);
  return (
    <>
      <CardGrid label="Saved outfits">
        {outfits.map((outfit, place) => (
          // Other cards once an outfit is gone: the second half of a double click would delete the next one.
          <OutfitCard key={`${outfits.length} ${place}`} outfit={outfit} />
        ))}
        {emptyPlaces.map((place) => (
          <div key={place} className={styles.empty}>
            <Plus aria-hidden />
            Empty slot
          </div>
        ))}
      </CardGrid>
      <form
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          // Only the look is handed over: `keep` takes the typed name from the wardrobe state and
          // clears it afterwards.
          keep(look);
        }}
      >
        <span className="input">
          <input
            aria-label="Outfit name"
            placeholder="Outfit name"
            maxLength={MAX_OUTFIT_NAME_LENGTH}
            value={name}
            onChange={({ target }) => setName(target.value)}
          />
        </span>
        <Button type="submit" data-once disabled={outfits.length >= WARDROBE_SIZE}>
          Save current look
        </Button>
      </form>
    </>
  );
}

/**
 * One saved outfit, with a button to delete it. The button stands beside the card, not in it, so
 * deleting does not also put the outfit on.
 */
function OutfitCard({ outfit }: { outfit: Outfit }) {
  // Looks are compared by their codes. Two outfits saved from the same look are thus both marked
  // as worn, whatever their names, and a change that alters the code takes the mark away.
  const isWorn = encodeAppearanceCode(useLook()) === outfit.code;
  const applyLookChange = useLookEdits((state) => state.applyLookChange);
  const remove = useWardrobe((state) => state.remove);
  const look = parseAppearanceCode(outfit.code);
  // Without a readable look there is nothing to draw. The check stands below the hooks, which have
  // to run in the same order on each render.
  if (!look) return null;
  return (
    <div className={styles.place}>
      <LookCard
        portrait
        look={look}
        label={outfit.name}
        selected={isWorn}
        onPick={() => applyLookChange(look)}
      />
      <button
        type="button"
        className={styles.remove}
        aria-label={`Delete ${outfit.name}`}
        title={`Delete ${outfit.name}`}
        onClick={() => remove(outfit)}
      >
        <X className="s" aria-hidden />
      </button>
    </div>
  );
}
