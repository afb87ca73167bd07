interface VideoSource {
  src: string;
  type?: string;
}

const UPLOAD = /^(.*\/api\/uploads\/[0-9a-f]{32})\.(\w+)$/;
/** Containers that browsers rarely play; the server may keep a copy of these that they do. */
const NEEDS_WEB_COPY = /^(?:mkv|avi|mov)$/i;
/** iPhones draw the first picture of a waiting film only when asked for a moment other than its start. */
const FIRST_PICTURE = '#t=0.001';

/** Where a player finds a video, in the order to try. */
export function videoSources(src: string): VideoSource[] {
  const [, base, extension = ''] = UPLOAD.exec(src) ?? [];
  const sources: VideoSource[] = [{ src: src + FIRST_PICTURE }];
  if (base && NEEDS_WEB_COPY.test(extension)) {
    sources.unshift({ src: `${base}.web.mp4${FIRST_PICTURE}`, type: 'video/mp4' });
  }
  return sources;
}
