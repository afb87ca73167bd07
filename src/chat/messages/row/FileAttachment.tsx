/*
 * Draws a link to a file, opened in a new tab, with its name and, if known, its size.
 */
import { Download, File as FileIcon } from 'lucide-react';
import { formatBytes } from '@/chat/composer/formatBytes';
import css from './FileAttachment.module.css';

interface FileAttachmentProps {
  url: string;
  name: string;
  /**
   * Null and 0 both leave the size out; the `!!` where it is shown keeps React from printing a
   * bare 0.
   */
  sizeBytes: number | null;
}

/** A file that is not shown in place. */
export function FileAttachment({ url, name, sizeBytes }: FileAttachmentProps) {
  return (
    <a className={css.file} href={url} target="_blank" rel="noopener noreferrer" title={`Download ${name}`}>
      <FileIcon className={css.kind} aria-hidden />
      <span className="two grow">
        <span className="cut">{name}</span>
        {!!sizeBytes && <small className="num">{formatBytes(sizeBytes)}</small>}
      </span>
      <Download className="s" aria-hidden />
    </a>
  );
}
