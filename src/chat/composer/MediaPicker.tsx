import type { RefObject } from 'react';

export interface MediaPickerProps {
  serverId?: string;
  currentUserId: string;
  onEmoji: (emoji: string) => void;
  onSendMedia: (url: string, mimeType: string, name: string) => void;
  onClose: () => void;
  hideStickers?: boolean;
  anchorRef: RefObject<HTMLElement | null>;
}

/** Emoji, GIFs and stickers. */
export function MediaPicker(_props: MediaPickerProps) {
  return null;
}
