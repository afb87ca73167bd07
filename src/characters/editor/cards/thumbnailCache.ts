/** Time for what went wrong to pass, such as a lost connection. */
const RETRY_MS = 3000;

type Draw = (signal: AbortSignal) => Promise<string>;

/** Small pictures for the life of the page, by what they show: the address of one, or one on its way. */
export const thumbnailCache = new Map<string, string | Promise<string>>();

interface Request {
  cards: Set<() => void>;
  givenUp: AbortController;
  /** There is nothing to draw, and trying again would not help. */
  isMissing: boolean;
}
const requests = new Map<string, Request>();

export function finishedThumbnail(key: string | null): string | undefined {
  const thumbnail = key === null ? undefined : thumbnailCache.get(key);
  return typeof thumbnail === 'string' ? thumbnail : undefined;
}

export const isMissing = (key: string) => requests.get(key)?.isMissing ?? false;

/**
 * Has a picture drawn unless it is there, and tells when it is. Returns the way to stop wanting it: pictures that
 * no card wants any more are not drawn.
 */
export function wantThumbnail(key: string, draw: Draw, onDrawn: () => void): () => void {
  if (finishedThumbnail(key) !== undefined) return () => undefined;
  const request = requests.get(key) ?? begin(key, draw);
  request.cards.add(onDrawn);
  return () => {
    request.cards.delete(onDrawn);
    if (request.cards.size > 0 || requests.get(key) !== request) return;
    requests.delete(key);
    thumbnailCache.delete(key);
    request.givenUp.abort();
  };
}

function begin(key: string, draw: Draw): Request {
  const request: Request = { cards: new Set(), givenUp: new AbortController(), isMissing: false };
  const { signal } = request.givenUp;
  const attempt = () => {
    const picture = draw(signal);
    thumbnailCache.set(key, picture);
    picture.then(
      (image) => {
        if (signal.aborted) return;
        thumbnailCache.set(key, image);
        requests.delete(key);
        for (const tell of request.cards) tell();
      },
      (error) => {
        if (signal.aborted) return;
        if (error instanceof DOMException && error.name === 'NotFoundError') {
          request.isMissing = true;
          for (const tell of request.cards) tell();
          return;
        }
        console.debug('[characters] A small picture could not be drawn; trying again', error);
        thumbnailCache.delete(key);
        setTimeout(() => signal.aborted || attempt(), RETRY_MS);
      },
    );
  };
  requests.set(key, request);
  attempt();
  return request;
}
