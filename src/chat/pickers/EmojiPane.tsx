import { EmojiBrowser } from '@/core/pickers/EmojiBrowser';

/** The emoji tab of a media picker. */
export function EmojiPane({ onEmoji }: { onEmoji: (emoji: string) => void }) {
  return (
    <EmojiBrowser
      columns={8}
      onPick={onEmoji}
      emptyText={(query) => `No emoji match “${query}”.`}
      takesFocus
    />
  );
}
