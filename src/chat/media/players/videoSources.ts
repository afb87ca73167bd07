interface VideoSources {
  poster?: string;
  sources: { src: string; type?: string }[];
}

const UPLOAD = /^(.*\/api\/uploads\/[0-9a-f]{32})\.(\w+)$/;
/** Containers that browsers rarely play; the server keeps a copy of these that they do. */
const NEEDS_WEB_COPY = /^(?:mkv|avi|mov)$/i;

/** The still and the playable copy that the server makes of an uploaded video. */
export function videoSources(src: string): VideoSources {
  const [, base, extension = ''] = UPLOAD.exec(src) ?? [];
  if (!base) return { sources: [{ src }] };
  return {
    poster: `${base}.poster.jpg`,
    sources: NEEDS_WEB_COPY.test(extension)
      ? [{ src: `${base}.web.mp4`, type: 'video/mp4' }, { src }]
      : [{ src }],
  };
}
