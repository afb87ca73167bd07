/*
 * Edits the text and lettering colour of a wall label. Both values are read from the item with a
 * default for when they are unset, and each change goes straight to the store, so the field holds
 * no draft of its own.
 */
import { DEFAULT_LABEL_COLOR, DEFAULT_LABEL_TEXT } from '@/core/den/itemOptions';
import { MAX_LABEL_TEXT } from '@/core/den/validateDen';
import { Field } from '@/core/ui/Field';
import type { DenItem } from '@/core/wire/den';
import { Swatches } from '../controls/Swatches';
import { useDenEditor } from '../useDenEditor';
import styles from './properties.module.css';

/**
 * Offered in place of the swatches' usual colours, which the item colour in ItemPanel uses.
 */
const INKS = ['#2a2018', '#ffffff', '#fff0c2', '#d93a3a', '#2f6bd6', '#2f8f5b', '#8a4bd6'];

/** The words of a sign on the wall. */
export function LabelFields({ item }: { item: DenItem }) {
  // Text changes arrive with each keystroke. The default text stands in for null or undefined but
  // not for an empty string, so a cleared field stays empty while typing.
  const change = useDenEditor((state) => state.changeSelected);
  return (
    <div className={styles.fields}>
      <Field
        label="Label text"
        maxLength={MAX_LABEL_TEXT}
        autoComplete="off"
        value={item.text ?? DEFAULT_LABEL_TEXT}
        onChange={({ target }) => change({ text: target.value })}
      />
      <div>
        <h3 className={styles.caption}>Font colour</h3>
        <Swatches
          label="Font colour"
          customLabel="Custom font colour"
          customTip="Custom font colour"
          colors={INKS}
          value={item.textColor ?? DEFAULT_LABEL_COLOR}
          onPick={(textColor) => change({ textColor })}
        />
      </div>
      <p className={styles.hint}>
        Up to {MAX_LABEL_TEXT} characters. The item colour tints the plate, the font colour is the lettering.
        Drag it to any wall.
      </p>
    </div>
  );
}
