/**
 * Sorts by the prefix of the MIME type: "audio/mp4" counts as a file.
 */
export type AttachmentKind = 'image' | 'video' | 'file';

export function attachmentKind(mimeType: string): AttachmentKind {
  if (mimeType.startsWith('image/')) return 'image';
  return mimeType.startsWith('video/') ? 'video' : 'file';
}
