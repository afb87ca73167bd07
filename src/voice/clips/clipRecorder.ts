/** How much of a screen is kept. */
const CLIP_WINDOW_MS = 30_000;
const PIECE_MS = 1000;
const LAST_PIECE_WAIT_MS = 500;
const BITS_PER_SECOND = 4_000_000;
const MIME_TYPES = ['video/webm;codecs=vp9,opus', 'video/webm;codecs=vp8,opus', 'video/webm'];

/** The form in which this platform can record a screen, or undefined when it can't. */
export const clipMimeType: string | undefined =
  typeof MediaRecorder === 'undefined'
    ? undefined
    : MIME_TYPES.find((type) => MediaRecorder.isTypeSupported(type));

interface Segment {
  recorder: MediaRecorder;
  pieces: Blob[];
  startedAt: number;
}

export interface ClipRecorder {
  /** The length that a clip made now would have. */
  seconds(): number;
  clip(): Promise<Blob>;
  stop(): void;
}

/**
 * Keeps the last moments of a stream. A recording plays only from its very beginning, so two of them overlap, and the
 * older is dropped whenever a third one starts.
 */
export function createClipRecorder(stream: MediaStream, windowMs = CLIP_WINDOW_MS): ClipRecorder {
  const mimeType = clipMimeType;
  if (!mimeType) throw new Error('Clips are not supported in this browser.');
  let segments: Segment[] = [];
  let timer: ReturnType<typeof setInterval> | undefined;

  function startSegment(): void {
    // A recorder ends with an error as soon as its stream gains or loses a track. A copy never does.
    const recorder = new MediaRecorder(new MediaStream(liveTracks()), {
      mimeType,
      videoBitsPerSecond: BITS_PER_SECOND,
    });
    const segment: Segment = { recorder, pieces: [], startedAt: Date.now() };
    recorder.addEventListener('dataavailable', ({ data }) => {
      if (data.size > 0) segment.pieces.push(data);
    });
    recorder.start(PIECE_MS);
    segments.push(segment);
    if (segments.length > 2) end(segments.shift());
  }

  const liveTracks = () => stream.getTracks().filter(({ readyState }) => readyState === 'live');

  function stopSegments(): void {
    clearInterval(timer);
    segments.forEach(end);
    segments = [];
  }
  function restart(): void {
    stopSegments();
    if (liveTracks().length === 0) return;
    startSegment();
    timer = setInterval(startSegment, windowMs / 2);
  }

  restart();
  // The sound of a screen may arrive after its picture.
  stream.addEventListener('addtrack', restart);
  stream.addEventListener('removetrack', restart);

  return {
    seconds: () => Math.min(windowMs, Date.now() - (segments[0]?.startedAt ?? Date.now())) / 1000,
    async clip() {
      const [oldest] = segments;
      if (oldest?.recorder.state === 'recording') await lastPiece(oldest.recorder);
      return new Blob(oldest?.pieces, { type: 'video/webm' });
    },
    stop() {
      stream.removeEventListener('addtrack', restart);
      stream.removeEventListener('removetrack', restart);
      stopSegments();
    },
  };
}

function end(segment: Segment | undefined): void {
  if (segment && segment.recorder.state !== 'inactive') segment.recorder.stop();
}

function lastPiece(recorder: MediaRecorder): Promise<void> {
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, LAST_PIECE_WAIT_MS);
    const onPiece = () => {
      clearTimeout(timer);
      resolve();
    };
    recorder.addEventListener('dataavailable', onPiece, { once: true });
    recorder.requestData();
  });
}
