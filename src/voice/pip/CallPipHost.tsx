import { useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { isNativeAndroid } from '@/core/api/platform';
import { cx } from '@/core/ui/cx';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { TalkNotice } from '../call/TalkNotice';
import { useHint } from '../controls/useHint';
import { pinPipTracks } from '../trackInView';
import styles from './CallPipHost.module.css';
import { useCallFocusStore } from './callFocusStore';
import { followVideoTracks } from './followVideoTracks';
import type { PipSource } from './pipSource';
import { useAndroidPip } from './useAndroidPip';
import { useBrowserPip } from './useBrowserPip';
import { usePipSource } from './usePipSource';
import { useReturn } from './useReturn';

/** Holds what a floating window shows of a talk, out of sight until there is one. */
export function CallPipHost() {
  const video = useRef<HTMLVideoElement>(null);
  const [notice, onNotice] = useHint();
  const back = useReturn();
  const source = usePipChoice();
  const stream = source?.stream ?? null;
  // A talk without a picture still counts as a talk, so this is kept apart from the stream.
  const isInTalk = !!source;
  const isAndroidOpen = useAndroidPip({ isInTalk, onNotice, onReturn: back.goNow });
  const isBrowserOpen = useBrowserPip(video, { isInTalk, stream, onNotice, onClosed: back.closed });
  const isFloating = isAndroidOpen || isBrowserOpen;

  useEffect(() => {
    // Without a picture the browser's window closes by itself, which must not take the person from what they do.
    if (isFloating && source) back.shows(isAndroidOpen || source.stream ? source.target : undefined);
  }, [isFloating, isAndroidOpen, source, back]);

  useEffect(() => {
    if (!isFloating || !stream) return;
    const stop = followVideoTracks(stream, pinPipTracks);
    return () => {
      // Following ends first, so that no late track change can pin something again after the list
      // is emptied.
      stop();
      pinPipTracks([]);
    };
  }, [isFloating, stream]);

  return createPortal(
    <>
      <div className={cx(styles.surface, isAndroidOpen && styles.floating)} aria-hidden={!isAndroidOpen}>
        <video ref={video} autoPlay playsInline muted tabIndex={-1} />
        {!stream && <Face source={source} />}
      </div>
      {notice && <TalkNotice>{notice}</TalkNotice>}
    </>,
    document.body,
  );
}

/** The talk looked at last, unless only the other one has a picture. */
function usePipChoice(): PipSource | null {
  const preferred = useCallFocusStore((state) => state.preferred);
  const direct = usePipSource('direct');
  const voice = usePipSource('voice');
  const [first, second] = preferred === 'direct' ? [direct, voice] : [voice, direct];
  if (!isNativeAndroid && !first?.stream && second?.stream) return second;
  return first ?? second;
}

/**
 * Spreading the name splits it by code points, so an initial made of a surrogate pair, such as an
 * emoji, is not cut in half.
 */
function Face({ source }: { source: PipSource | null }) {
  return (
    <div className={styles.face}>
      {source?.avatarUrl ? (
        <img src={mediaUrl(source.avatarUrl)} alt="" />
      ) : (
        <span>{source ? [...source.name][0]?.toUpperCase() : 'V'}</span>
      )}
      <b>{source?.name ?? 'Call ended'}</b>
    </div>
  );
}
