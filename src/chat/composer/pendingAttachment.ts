import type { UploadedFile } from '@/core/wire/messages';
import { type AttachmentKind, attachmentKind } from './attachmentKind';

/** 1 GB. */
export const MAX_UPLOAD_BYTES = 2 ** 30;

/** A file that waits in the tray to be sent. */
export interface PendingAttachment {
  id: string;
  file: File;
  /** Local address for previews, released when the file leaves the tray. */
  url: string;
  kind: AttachmentKind;
  /** The part uploaded so far, from 0 to 1. */
  progress: number;
  name: string;
  /** Becomes the alternative text. */
  description: string;
  spoiler: boolean;
  /** It is on its way, or next in line. */
  sending?: boolean;
  /** Kept from an upload whose message could not be sent, so that another try need not repeat it. */
  uploaded?: UploadedFile;
}

export function pendingAttachment(file: File): PendingAttachment {
  return {
    id: crypto.randomUUID(),
    file,
    url: URL.createObjectURL(file),
    kind: attachmentKind(file.type),
    progress: 0,
    name: file.name,
    description: '',
    spoiler: false,
  };
}
