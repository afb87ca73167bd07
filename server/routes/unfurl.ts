/** Previews of the public pages that links lead to. */
import type { Area } from '../area';
import { notFound } from '../refusal';
import { READY_PREVIEWS } from '../seed/readyPreviews';
import { unfurl } from '../unfurl/unfurl';

export function unfurlRoutes({ handle }: Area): void {
  handle('unfurl', async ({ query: { url: link } }) => {
    const preview = READY_PREVIEWS.get(link) ?? (await unfurl(link).catch(() => null));
    // Why a page can't be read is not told: the answer would map out the network around the server.
    if (!preview) throw notFound('A preview of that page');
    return preview;
  });
}
