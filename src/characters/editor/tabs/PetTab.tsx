/*
 * Chooses a pet, its colour and its name. Colour and name appear only once there is a pet, that
 * is, for a `pet` other than 0. The cards show each kind in the current pet colour, and picking
 * one changes the kind alone, so the colour carries over to the next pet.
 */
import { DEFAULT_PET_COLOR, PET_KINDS_WITH_MODELS, PETS } from '@/core/characters/extraOptions';
import { Chip } from '@/core/ui/Chip';
import { CardGrid } from '../cards/CardGrid';
import { PetCard } from '../cards/PetCard';
import { ColorChoice } from '../controls/ColorChoice';
import { OptionGroup, TabNote } from '../controls/OptionGroup';
import { COAT_COLOR_SWATCHES, PET_COLOR_SWATCHES } from '../controls/swatches';
import { useLook, useLookEdits } from '../look/lookEdits';
import { PetNameField } from './PetNameField';
import styles from './rows.module.css';

export function PetTab() {
  const { pet, petColor } = useLook();
  const applyLookChange = useLookEdits((state) => state.applyLookChange);
  // For these kinds the default colour stands for the natural coat. It then lights up the chip,
  // and `ColorChoice` gets an empty value instead of the colour. For other kinds the same colour
  // is passed on like any other.
  const hasNaturalCoat = PET_KINDS_WITH_MODELS.has(pet);
  // Only the look's colour is put into lower case, so `DEFAULT_PET_COLOR` has to be written in
  // lower case itself.
  const isNatural = petColor.toLowerCase() === DEFAULT_PET_COLOR;
  return (
    <>
      <CardGrid label="Pet">
        {PETS.map((label, place) => (
          <PetCard
            key={label}
            pet={place}
            color={petColor}
            label={label}
            selected={place === pet}
            onPick={() => applyLookChange({ pet: place })}
          />
        ))}
      </CardGrid>
      {pet !== 0 && (
        <>
          <OptionGroup title="Colour">
            <div className={styles.chips}>
              {hasNaturalCoat && (
                <Chip on={isNatural} onClick={() => applyLookChange({ petColor: DEFAULT_PET_COLOR })}>
                  Natural coat
                </Chip>
              )}
              <ColorChoice
                label="pet colour"
                value={hasNaturalCoat && isNatural ? '' : petColor}
                swatches={hasNaturalCoat ? COAT_COLOR_SWATCHES : PET_COLOR_SWATCHES}
                onPick={(color, stroke) => applyLookChange({ petColor: color }, stroke)}
              />
            </div>
          </OptionGroup>
          <PetNameField />
        </>
      )}
      <TabNote>Your pet explores inside the preview platform and follows you around rooms.</TabNote>
    </>
  );
}
