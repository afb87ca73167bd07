/*
 * Shows a still with a play button and puts the player's frame in its place on a click. The
 * preview supplies only names and title, so the card works without one. Until the frame has
 * loaded, leaving a talk brings the still back; after that the frame stays, and `usePauseBehind`
 * has its ref. While the store holds a room TV, a footer offers the same video to it.
 */
import { useEffect, useRef, useState } from 'react';
import { API_BASE_URL, VIDEO_STILL_URL } from '@/core/config';
import { onPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import { type RoomTv, useRoomTvStore } from '@/core/rooms/roomTvStore';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { useAction } from '@/core/ui/hooks/useAction';
import { OutsideLink } from '@/core/ui/OutsideLink';
import { usePauseBehind } from '../media/players/usePauseBehind';
import embed from './embedCard.module.css';
import { PlayGlyph } from './LinkPreviewCard';
import { useLinkPreview } from './linkPreviews';
import styles from './YouTubeEmbed.module.css';

interface YouTubeEmbedProps {
  url: string;
  /**
   * Goes into the addresses of the frame and the still as it is, so it has to be an id that was
   * already parsed from a link.
   */
  videoId: string;
  /** Seconds. */
  start: number;
}

/** A video that plays where it was posted. Nothing of the player is loaded before someone wants it. */
export function YouTubeEmbed({ url, videoId, start }: YouTubeEmbedProps) {
  const preview = useLinkPreview(url);
  const [playing, setPlaying] = useState(false);
  // Nothing sets this back. Once it is true the effect stops listening, so a player that has
  // loaded is not taken away and keeps its place.
  const [loaded, setLoaded] = useState(false);
  const tv = useRoomTvStore((state) => state.tv);
  // Empty until the click, since the frame is not rendered before.
  const frame = useRef<HTMLIFrameElement>(null);
  usePauseBehind(frame);
  // A player that is still on its way hears nothing of that, and would begin behind the room.
  useEffect(
    () =>
      loaded ? undefined : onPageEvent('velmora:talk-begins', (talk) => talk === 'left' && setPlaying(false)),
    [loaded],
  );
  // An empty title falls back too, as this also names the section, the frame and the play button.
  const title = preview?.title || 'YouTube video';
  return (
    <section className={cx(embed.card, styles.video)} aria-label={title}>
      <header>
        <small className="cut">
          {preview?.siteName || 'YouTube'}
          {preview?.authorName && ` · ${preview.authorName}`}
        </small>
        <OutsideLink className={styles.link} href={url}>
          Go to link ↗
        </OutsideLink>
        {/* There from the beginning, so that the title finds its place when it comes. */}
        <b className="cut">{preview?.title ? <OutsideLink href={url}>{title}</OutsideLink> : title}</b>
      </header>
      <div className={styles.player}>
        {playing ? (
          <iframe
            ref={frame}
            src={`${API_BASE_URL}/lounge/embed#v=${videoId}&t=${Math.floor(start)}`}
            title={title}
            allow="autoplay; encrypted-media; picture-in-picture; fullscreen"
            referrerPolicy="strict-origin-when-cross-origin"
            onLoad={() => setLoaded(true)}
          />
        ) : (
          <button type="button" aria-label={`Play ${title}`} onClick={() => setPlaying(true)}>
            <img
              src={`${VIDEO_STILL_URL}/vi/${videoId}/hqdefault.jpg`}
              alt=""
              loading="lazy"
              decoding="async"
              onError={({ currentTarget }) => {
                // Only the still goes; the button keeps its glyph and label and can still be
                // pressed.
                currentTarget.hidden = true;
              }}
            />
            <PlayGlyph />
          </button>
        )}
      </div>
      {tv && <RoomTvButtons tv={tv} videoId={videoId} start={start} />}
    </section>
  );
}

function RoomTvButtons({ tv, videoId, start }: { tv: RoomTv; videoId: string; start: number }) {
  const [status, setStatus] = useState('');
  // Shared by both buttons, so a request from one makes the other busy as well.
  const { busy, error, run } = useAction();
  // With no room, or one without a name, the texts read "the room TV".
  const room = useRoomStore((state) => state.room?.name) || 'room';

  // The old status goes first, so that an earlier success does not stand there during the next
  // request. `done` appears only when `run` gives a truthy result; an error is shown in preference
  // to the status.
  async function ask(act: () => Promise<void>, done: string) {
    setStatus('');
    if (await run(act, 'The room TV did not respond.', `The ${room} TV did not take the video`))
      setStatus(done);
  }

  return (
    <footer>
      <Button
        size="s"
        busy={busy}
        onClick={() => ask(() => tv.play(videoId, start), `Playing on the ${room} TV`)}
      >
        Play on room TV
      </Button>
      <Button size="s" busy={busy} onClick={() => ask(() => tv.queue(videoId), `Added to the ${room} queue`)}>
        Add to queue
      </Button>
      <span role="status">{error ?? status}</span>
    </footer>
  );
}
