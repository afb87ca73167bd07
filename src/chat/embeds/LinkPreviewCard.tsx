/*
 * Shows a page's preview as a card once there is a useful one. Until then an empty span marks the
 * place, so that a late answer can be weighed against what is being read there.
 */
import { Play } from 'lucide-react';
import { useRef, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { usePicture } from '@/core/ui/hooks/usePicture';
import { OutsideLink } from '@/core/ui/OutsideLink';
import { safeHttpUrl } from '@/core/ui/safeHttpUrl';
import { OutsideMedia } from '../media/OutsideMedia';
import { isBeingRead } from '../messages/row/isBeingRead';
import embed from './embedCard.module.css';
import styles from './LinkPreviewCard.module.css';
import { isUsefulPreview, useLinkPreview } from './linkPreviews';

/** A card that comes sooner arrives with its message; a later one would push aside what is being read by then. */
const ARRIVES_WITH_MESSAGE_MS = 1500;

/** What a page says about itself. Nothing while that is unknown. */
export function LinkPreviewCard({ url }: { url: string }) {
  // Set only while the empty span is shown.
  const place = useRef<HTMLSpanElement>(null);
  // Kept in state so that later renders do not start the time anew.
  const [shownAt] = useState(() => performance.now());
  // After 900 ms the answer is yes without a look at the page; after 2000 ms it depends on whether
  // the place is being read.
  const preview = useLinkPreview(
    url,
    () =>
      performance.now() - shownAt < ARRIVES_WITH_MESSAGE_MS || !place.current || !isBeingRead(place.current),
  );
  // Has to stand before the early return, as hooks must run in the same order on every render.
  const picture = usePicture(preview?.image);
  if (!isUsefulPreview(preview)) return <span ref={place} />;

  // The preview's own address is used only if `safeHttpUrl` accepts it; otherwise the card leads
  // to the posted link.
  const { siteName, title, authorName, description, image, kind } = preview;
  const isVideo = kind === 'video';
  return (
    <div className={cx(embed.card, styles.preview)}>
      <OutsideLink className={cx('grow', styles.link)} href={safeHttpUrl(preview.url) ?? url}>
        {siteName && <small>{siteName}</small>}
        {title && <b>{title}</b>}
        {authorName && <small>{authorName}</small>}
        {description && !isVideo && <span className={styles.text}>{description}</span>}
      </OutsideLink>
      {image && picture && (
        <span className={styles.image}>
          <OutsideMedia url={image} what="picture">
            <img {...picture} alt="" loading="lazy" decoding="async" />
            {isVideo && <PlayGlyph />}
          </OutsideMedia>
        </span>
      )}
    </div>
  );
}

export function PlayGlyph() {
  return (
    <span className={styles.play} aria-hidden>
      <Play />
    </span>
  );
}
