import type { ForwardAttachment } from '@/core/wire/records';

export interface ForwardSource {
  content: string;
  attachment: ForwardAttachment | null;
  /** The name that copies show as their origin. */
  authorName: string;
  isImage: boolean;
}

export interface ShareForwardDialogProps {
  source: ForwardSource;
  onClose: () => void;
  /** Posts to one destination, in place of forwarding a message. */
  onShare?: (kind: 'dm' | 'channel', id: string, comment: string) => Promise<void>;
}

export function ShareForwardDialog(_props: ShareForwardDialogProps) {
  return null;
}
