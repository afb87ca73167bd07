/*
 * Gathers the choices for the name tag under a live preview: style, colour, flair and title. The
 * preview gets the same look that the choices edit, so it follows each change.
 */
import { NAME_TAG_EMOJIS, NAME_TAG_STYLES, TITLES } from '@/core/characters/extraOptions';
import { FieldChoice } from '../controls/FieldChoice';
import { FieldColor } from '../controls/FieldColor';
import { OptionGroup } from '../controls/OptionGroup';
import { TAG_COLOR_SWATCHES } from '../controls/swatches';
import { useLook } from '../look/lookEdits';
import { NameTagPreview } from './NameTagPreview';

/**
 * Takes the place of an empty emoji, so that the option has something to click and a name for
 * screen readers.
 */
const NO_FLAIR = (
  <span key="none" role="img" aria-label="No flair">
    –
  </span>
);

export function NameTagTab() {
  // Style 0 has no colour to choose, so the colour group appears from style 1 on.
  const look = useLook();
  return (
    <>
      <NameTagPreview look={look} />
      <OptionGroup title="Style">
        <FieldChoice label="Style" field="tagStyle" options={NAME_TAG_STYLES} />
      </OptionGroup>
      {look.tagStyle !== 0 && (
        <OptionGroup title="Colour">
          <FieldColor label="tag colour" field="tagColor" swatches={TAG_COLOR_SWATCHES} />
        </OptionGroup>
      )}
      <OptionGroup title="Flair">
        <FieldChoice
          label="Flair"
          field="tagEmoji"
          options={NAME_TAG_EMOJIS.map((emoji) => emoji || NO_FLAIR)}
        />
      </OptionGroup>
      <OptionGroup title="Title">
        <FieldChoice label="Title" field="title" options={TITLES.map((title) => title || 'None')} />
      </OptionGroup>
    </>
  );
}
