/*
 * Shows what is attached to a message, under a cover while it is an unopened spoiler. The start of
 * the MIME type decides how: pictures become a button that calls onOpenImage, video and audio get
 * their players, and the rest becomes a link to the file. Pictures and films sit in a MediaFrame,
 * which keeps room for them while they load.
 */
import { VideoPlayer, VoiceMessagePlayer } from '@/chat/lazyPieces';
import { OutsideMedia } from '@/chat/media/OutsideMedia';
import { GifStillImage } from '@/chat/media/players/GifStillImage';
import { useImageContextMenu } from '@/chat/media/viewer/useImageContextMenu';
import { type MessageRecord, VOICE_MESSAGE_NAME } from '@/core/wire/messages';
import { absoluteUrl } from '../absoluteUrl';
import { useRowState } from '../list/rowState';
import { FileAttachment } from './FileAttachment';
import { MediaFrame } from './MediaFrame';
import styles from './MessageAttachment.module.css';

interface MessageAttachmentProps {
  message: MessageRecord;
  onOpenImage: (url: string, name: string | null) => void;
}

export function MessageAttachment({ message, onOpenImage }: MessageAttachmentProps) {
  const [revealed, setRevealed] = useRowState('revealed', false);
  // Without the spoiler flag nothing is hidden, whatever the row state says. Further down, `||
  // undefined` leaves data-hidden off altogether, since React would write out data-hidden="false".
  const hidden = message.attachmentSpoiler && !revealed;
  return (
    <div className={styles.attachment} data-hidden={hidden || undefined}>
      {/* Nothing under the cover can be reached, by pointer or keyboard, before it is lifted. */}
      <div inert={hidden}>
        <AttachedMedia message={message} onOpenImage={onOpenImage} />
      </div>
      {hidden && (
        <button type="button" className={styles.spoiler} onClick={() => setRevealed(true)}>
          <span>SPOILER</span>
        </button>
      )}
    </div>
  );
}

function AttachedMedia({ message, onOpenImage }: MessageAttachmentProps) {
  const { attachmentUrl, attachmentName: name, attachmentType: type, attachmentSize: size } = message;
  const url = absoluteUrl(attachmentUrl ?? '');
  // With `||`, an empty description falls back to the name too.
  const alt = message.attachmentAlt || name || '';

  // A missing type fails all three tests and ends at the file link.
  if (type?.startsWith('image/')) return <AttachedImage {...{ url, name, type, alt, onOpenImage }} />;
  if (type?.startsWith('video/')) {
    return (
      <MediaFrame url={url}>
        <OutsideMedia url={url} what="video">
          <VideoPlayer src={url} name={name ?? undefined} alt={alt} />
        </OutsideMedia>
      </MediaFrame>
    );
  }
  if (type?.startsWith('audio/')) {
    // A voice message is called just that; another sound named song.mp3 reads “Audio: song.mp3”.
    const label = name === VOICE_MESSAGE_NAME ? VOICE_MESSAGE_NAME : `Audio: ${name ?? ''}`;
    return (
      <OutsideMedia url={url} what="sound">
        <VoiceMessagePlayer src={url} label={label} />
      </OutsideMedia>
    );
  }
  return <FileAttachment url={url} name={name ?? 'File'} sizeBytes={size} />;
}

interface AttachedImageProps extends Pick<MessageAttachmentProps, 'onOpenImage'> {
  url: string;
  name: string | null;
  type: string;
  alt: string;
}

/**
 * The menu is a sibling of the button, so that a click in it does not also open the picture. The
 * button needs a label of its own only when the picture has neither description nor name.
 */
function AttachedImage({ url, name, type, alt, onOpenImage }: AttachedImageProps) {
  const { onContextMenu, menu } = useImageContextMenu();
  return (
    <MediaFrame url={url}>
      <OutsideMedia url={url} what="picture">
        <button
          type="button"
          className={styles.image}
          aria-label={alt ? undefined : 'Open image'}
          onClick={() => onOpenImage(url, name)}
          onContextMenu={onContextMenu(url, name ?? undefined)}
        >
          <GifStillImage src={url} type={type} alt={alt} draggable={false} decoding="async" />
        </button>
      </OutsideMedia>
      {menu}
    </MediaFrame>
  );
}
