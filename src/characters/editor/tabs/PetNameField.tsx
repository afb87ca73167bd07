import { useState } from 'react';
import { sanitisePetName } from '@/core/characters/normaliseAppearance';
import { Field } from '@/core/ui/Field';
import { useStroke } from '../controls/useStroke';
import { useLook, useLookEdits } from '../look/lookEdits';

const MAX_LENGTH = 20;

export function PetNameField() {
  const { petName } = useLook();
  const applyLookChange = useLookEdits((state) => state.applyLookChange);
  const stroke = useStroke();
  /** Tidied only afterwards: a blank at the end may be about to stand between two words. */
  const [typed, setTyped] = useState<string | null>(null);
  const [shownName, setShownName] = useState(petName);
  // "Undo" and the like leave the keyboard in the field.
  if (petName !== shownName) {
    setShownName(petName);
    if (sanitisePetName(typed) !== petName) setTyped(null);
  }
  return (
    <Field
      label="Name"
      ref={stroke.watchEnd}
      placeholder="Name your pet"
      maxLength={MAX_LENGTH}
      value={typed ?? petName}
      onChange={({ target }) => {
        const name = target.value.replace(/[<>]/g, '');
        setTyped(name);
        applyLookChange({ petName: name }, stroke.current());
      }}
      onBlur={() => setTyped(null)}
    />
  );
}
