/*
 * Draws a layer with tabs above the composer and mounts the pane of the selected tab alone. An
 * emoji goes straight to `onEmoji` and the layer stays as it is, so several can be picked in a
 * row. A GIF or a sticker goes through `send`, which hands it over and then closes. The place is
 * worked out from the anchor whenever `PickerLayer` asks for it, not once at the start.
 */
import { type RefObject, useState } from 'react';
import { PickerLayer } from '@/core/pickers/PickerLayer';
import { type PickerAnchor, placeMediaPicker } from '@/core/pickers/pickerPlacement';
import { cx } from '@/core/ui/cx';
import { moveAmongTabs } from '@/core/ui/moveByArrows';
import { GifPane } from '../media/gifs/GifPane';
import { StickerPane } from '../stickers/StickerPane';
import { EmojiPane } from './EmojiPane';
import styles from './MediaPicker.module.css';

interface MediaPickerProps {
  /**
   * The sticker pane is drawn only when this is set, while its tab depends on `hideStickers`
   * alone.
   */
  serverId?: string;
  currentUserId: string;
  onEmoji: (emoji: string) => void;
  onSendMedia: (url: string, mimeType: string, name: string) => void;
  onClose: () => void;
  hideStickers?: boolean;
  /** The picker hangs above it. */
  anchorRef: RefObject<HTMLElement | null>;
}

/**
 * The order here is the order on screen. `as const` keeps the ids as literals, from which the type
 * of the `tab` state is taken.
 */
const TABS = [
  { id: 'emoji', label: 'Emoji' },
  { id: 'gif', label: 'GIFs' },
  { id: 'sticker', label: 'Stickers' },
] as const;

/** Above all of the composer that the button belongs to, so that one sees what one writes. */
function aboveField(button: HTMLElement | null): PickerAnchor | undefined {
  if (!button) return undefined;
  // The top comes from the composer, the other edges from the button. With a composer at 700 and a
  // button from 712 to 744, the anchor has top 700 and bottom 744. A button outside any composer
  // gives its own top.
  const { top } = (button.closest('.composer') ?? button).getBoundingClientRect();
  const { bottom, right } = button.getBoundingClientRect();
  return { top, bottom, right };
}

/** Emoji, GIFs and stickers. */
export function MediaPicker(props: MediaPickerProps) {
  const { serverId, currentUserId, onEmoji, onSendMedia, onClose, hideStickers, anchorRef } = props;
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('emoji');

  // Both panes end here, though they name their fields differently: a GIF's `title` and a
  // sticker's `name` both arrive as the name.
  const send = (url: string, mimeType: string, name: string) => {
    onSendMedia(url, mimeType, name);
    onClose();
  };

  return (
    <PickerLayer
      title="Emoji, GIFs & stickers"
      className={cx('media-picker', styles.picker)}
      place={(window) => placeMediaPicker(aboveField(anchorRef.current), window)}
      trigger={anchorRef}
      onClose={onClose}
      onPressOutside={(event) => {
        // The button that opened the picker closes it by itself.
        if (anchorRef.current?.contains(event.target as Node)) event.preventDefault();
      }}
    >
      <div className="seg fill" role="tablist" onKeyDown={moveAmongTabs}>
        {TABS.filter(({ id }) => id !== 'sticker' || !hideStickers).map(({ id, label }) => (
          <button
            key={id}
            type="button"
            role="tab"
            className={cx(id === tab && 'on')}
            aria-selected={id === tab}
            tabIndex={id === tab ? 0 : -1}
            onClick={() => setTab(id)}
          >
            {label}
          </button>
        ))}
      </div>
      <div className={styles.pane} role="tabpanel" aria-label={TABS.find(({ id }) => id === tab)?.label}>
        {tab === 'emoji' && <EmojiPane onEmoji={onEmoji} />}
        {tab === 'gif' && <GifPane onPick={({ url, mimeType, title }) => send(url, mimeType, title)} />}
        {tab === 'sticker' && serverId && (
          <StickerPane
            serverId={serverId}
            currentUserId={currentUserId}
            onPick={({ url, type, name }) => send(url, type, name)}
          />
        )}
      </div>
    </PickerLayer>
  );
}
