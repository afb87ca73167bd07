/*
 * Shows a floating, non-modal dialog with one of three panes at a time, placed from the rectangle
 * of the element in anchorRef. An emoji goes straight to onEmoji and the dialog stays open, while
 * a GIF or a sticker goes through send, which hands it to the caller and then closes. The dialog
 * counts as open for as long as it is mounted, so the parent has to unmount it in onClose.
 */
import * as Radix from '@radix-ui/react-dialog';
import { type KeyboardEvent, type RefObject, useEffect, useState } from 'react';
import { EmojiPane } from '@/chat/emoji/EmojiPane';
import { GifPane } from '@/chat/media/gifs/GifPane';
import { StickerPane } from '@/chat/stickers/StickerPane';
import { cx } from '@/core/ui/cx';
import { useFocusReturn } from '@/core/ui/focusReturn';
import { placeMediaPicker } from './mediaPickerPlacement';
import './MediaPicker.css';

export interface MediaPickerProps {
  /**
   * The sticker pane is drawn only with a serverId, but the tab for it depends on hideStickers
   * alone.
   */
  serverId?: string;
  currentUserId: string;
  onEmoji: (emoji: string) => void;
  onSendMedia: (url: string, mimeType: string, name: string) => void;
  onClose: () => void;
  hideStickers?: boolean;
  anchorRef: RefObject<HTMLElement | null>;
}

type Tab = 'emoji' | 'gif' | 'sticker';
const TABS: readonly { id: Tab; label: string }[] = [
  { id: 'emoji', label: 'Emoji' },
  { id: 'gif', label: 'GIFs' },
  { id: 'sticker', label: 'Stickers' },
];

/** Emoji, GIFs and stickers. */
export function MediaPicker(props: MediaPickerProps) {
  const { serverId, currentUserId, onEmoji, onSendMedia, onClose, hideStickers, anchorRef } = props;
  const { layerProps, onCloseAutoFocus } = useFocusReturn(anchorRef);
  const [tab, setTab] = useState<Tab>('emoji');
  // Measures at the moment of the call. While the ref is empty, the placement gets undefined for
  // the rectangle.
  const place = () =>
    placeMediaPicker(anchorRef.current?.getBoundingClientRect(), window.innerWidth, window.innerHeight);
  // The function itself is passed, so React measures for the first render only and not again for
  // each one.
  const [placement, setPlacement] = useState(place);

  // The listener keeps the place of the first render, which stays right because that reads the ref
  // and the window anew on each call.
  useEffect(() => {
    const onResize = () => setPlacement(place());
    window.addEventListener('resize', onResize);
    return () => window.removeEventListener('resize', onResize);
  }, []);

  const send = (url: string, mimeType: string, name: string) => {
    onSendMedia(url, mimeType, name);
    onClose();
  };

  return (
    <Radix.Root open modal={false} onOpenChange={(open) => open || onClose()}>
      <Radix.Portal>
        <Radix.Content
          {...layerProps}
          className="media-picker float"
          style={placement}
          aria-describedby={undefined}
          onEscapeKeyDown={(event) => event.stopPropagation()}
          onFocusOutside={(event) => event.preventDefault()}
          onPointerDownOutside={(event) => {
            // The button that opened the picker closes it by itself.
            if (anchorRef.current?.contains(event.target as Node)) event.preventDefault();
          }}
          onCloseAutoFocus={onCloseAutoFocus}
        >
          <Radix.Title className="sr">Emoji, GIFs & stickers</Radix.Title>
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
          <div
            className="media-picker-pane"
            role="tabpanel"
            aria-label={TABS.find(({ id }) => id === tab)?.label}
          >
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
        </Radix.Content>
      </Radix.Portal>
    </Radix.Root>
  );
}

/** The arrows only move focus: a pane takes it away as soon as it is shown. */
function moveAmongTabs(event: KeyboardEvent<HTMLElement>) {
  const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
  // Read from the page on each key, so a hidden sticker tab is not counted and the arrows go round
  // the two that are left.
  const tabs = [...event.currentTarget.querySelectorAll<HTMLElement>('[role="tab"]')];
  const at = tabs.indexOf(event.target as HTMLElement);
  // Any key but the two arrows gives no step, and the index is -1 when the key was not pressed on
  // a tab.
  if (!step || at < 0) return;
  event.preventDefault();
  // Adding the length keeps the index from going below zero: left from the first of three is (0 -
  // 1 + 3) % 3 = 2, the last, and right from the last is (2 + 1 + 3) % 3 = 0.
  tabs[(at + step + tabs.length) % tabs.length]?.focus();
}
