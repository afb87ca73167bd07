/** Timers of a worker keep their pace while the page is hidden; the page's own slow down to one a second. */
self.onmessage = ({ data: everyMs }: MessageEvent<number>) => {
  setInterval(() => self.postMessage(null), everyMs);
};
