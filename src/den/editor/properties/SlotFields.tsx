/*
 * Shows the fields for one filled slot and reports each edit as a partial change, which the owner
 * merges into the slot; nothing is kept here. Which fields appear depends on the prop: awards get
 * a choice of metals, cards get their picture, and label and colour are there for both and for the
 * rest. Null in a change clears that value.
 */
import { ImageUp } from 'lucide-react';
import { DEFAULT_COVER_CROP } from '@/core/den/croppedImage';
import { AWARD_METALS, AWARD_PROPS } from '@/core/den/shelves';
import { MAX_SLOT_LABEL } from '@/core/den/validateDen';
import { Button } from '@/core/ui/Button';
import { Field } from '@/core/ui/Field';
import type { ShelfSlot } from '@/core/wire/den';
import { DenImageCropEditor } from '@/den/boards/DenImageCropEditor';
import { ChoiceGroup } from '../controls/ChoiceGroup';
import { FileButton } from '../controls/FileButton';
import { ColorLine } from '../controls/lines';
import styles from './ShelfSlotEditor.module.css';

/**
 * The value is the colour itself, so a metal shows as chosen when the slot's colour equals it.
 * With an empty label, the name is what a screen reader has to go by, as in "Gold finish".
 */
const METALS = Object.entries(AWARD_METALS).map(([metal, color]) => ({
  value: color as string,
  label: '',
  name: `${metal} finish`,
  title: metal,
  style: { background: color },
}));

interface SlotFieldsProps {
  slot: ShelfSlot;
  usualColor: string;
  /**
   * Takes just the fields that change; those left out keep their value.
   */
  onChange: (change: Partial<ShelfSlot>) => void;
  onUpload: ((file: File) => void) | undefined;
  uploading: boolean;
  onImageError: (() => void) | undefined;
}

/**
 * Handles the picture of a card. The crop editor is keyed by the picture's path, so a new picture
 * starts a new editor and takes over no state from the last one. Removing clears path and crop
 * together, as a crop left behind would apply to the next picture.
 */
function CardPicture({ slot, onChange, onUpload, uploading, onImageError }: SlotFieldsProps) {
  const { imageUrl, imageCrop } = slot;
  return (
    <>
      {onUpload && (
        <FileButton
          label="Upload card picture"
          accept="image/jpeg,image/png,image/webp"
          disabled={uploading}
          onChoose={onUpload}
        >
          <ImageUp className="s" aria-hidden />
          {imageUrl ? 'Replace picture' : 'Upload card picture'}
        </FileButton>
      )}
      {imageUrl && (
        <>
          <DenImageCropEditor
            key={imageUrl}
            url={imageUrl}
            crop={imageCrop}
            onChange={(crop) => onChange({ imageCrop: crop })}
            onError={() => onImageError?.()}
            width={252}
            height={352}
            defaultCrop={DEFAULT_COVER_CROP}
            label="Card picture"
          />
          <Button size="s" onClick={() => onChange({ imageUrl: null, imageCrop: null })}>
            Remove picture
          </Button>
        </>
      )}
    </>
  );
}

/** What one thing on a shelf is called and looks like. */
export function SlotFields(props: SlotFieldsProps) {
  const { slot, usualColor, onChange } = props;
  // The usual colour is shown but not stored: a slot without its own colour stays without one
  // until somebody picks.
  const color = slot.color ?? usualColor;
  const isCard = slot.prop === 'card';
  const isAward = AWARD_PROPS.includes(slot.prop);
  return (
    <>
      {isAward && (
        <ChoiceGroup
          label="Trophy finish"
          className={styles.metals}
          choices={METALS}
          value={color}
          onChoose={(metal) => onChange({ color: metal })}
        />
      )}
      <Field
        label={isCard ? 'Case label' : 'Label'}
        aria-label="Slot label"
        placeholder={isCard ? 'e.g. Holo Dragon' : 'e.g. Elden Ring'}
        maxLength={MAX_SLOT_LABEL}
        autoComplete="off"
        value={slot.label ?? ''}
        onChange={({ target }) => onChange({ label: target.value || null })}
      />
      <ColorLine
        label={isAward ? 'Metal' : isCard ? 'Case colour' : 'Colour'}
        name="Slot colour"
        value={color}
        onPick={(picked) => onChange({ color: picked })}
      />
      {isCard && <CardPicture {...props} />}
    </>
  );
}
