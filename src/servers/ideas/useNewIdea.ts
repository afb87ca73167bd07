/*
 * Keeps the draft of a new idea, uploads its images and posts it. The draft is stored as JSON text
 * under a fixed place, so it and the uploads under way outlive the form that began them. Changes
 * are made to the latest kept draft and not to the one last rendered, which lets an upload finish
 * while somebody types. Posting is held back while images are on their way, and it empties the
 * draft only if nothing was typed meanwhile.
 */
import { useCallback, useMemo } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { useAuthStore } from '@/core/auth/authStore';
import { addTraced, useArrivedWords } from '@/core/messages/arrivals';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useKeptText } from '@/core/state/useKeptText';
import { useAction } from '@/core/ui/hooks/useAction';
import { useSuggestionsStore } from './suggestionsStore';

export const MAX_IMAGES = 4;
/**
 * 10,485,760 bytes; a file of exactly this size still passes.
 */
const MAX_IMAGE_BYTES = 10 * 1024 * 1024;
const IMAGE_NAME = /\.(jpe?g|png|webp)$/i;

const PLACE = 'new idea';
const EMPTY = { title: '', body: '', images: [] as string[] };
type Idea = typeof EMPTY;

const read = (kept: string): Idea => (kept ? JSON.parse(kept) : EMPTY);

/** The idea being written, which outlives the board. */
function useKeptIdea() {
  const [kept, keep] = useKeptText(PLACE);
  const edit = useCallback(
    (change: (last: Idea) => Idea) =>
      keep((now) => {
        const next = change(read(now));
        // A draft with no title, body or image is kept as nothing at all, which is read back as
        // EMPTY.
        return next.title || next.body || next.images.length > 0 ? JSON.stringify(next) : '';
      }),
    [keep],
  );
  // Parsing makes new objects, so the draft is parsed again only when the kept text changes.
  return [useMemo(() => read(kept), [kept]), edit] as const;
}

export function useNewIdea(onPosted: () => void) {
  const [draft, setDraft] = useKeptIdea();
  const { busy: posting, error, setError, run } = useAction(PLACE);
  // By place as well: whoever opens the board again must not post the idea without the images still on their way.
  const { busy: uploading, run: upload } = useAction('images of new idea');
  const edit = (fields: Partial<typeof EMPTY>) => setDraft((last) => ({ ...last, ...fields }));
  const userId = useAuthStore((state) => state.user?.id);
  const known = useSuggestionsStore((state) => (state.loaded ? state.items : undefined));
  // An idea is posted with its title and body trimmed, so the draft is trimmed too before it is
  // compared with those on the board.
  useArrivedWords(
    PLACE,
    known,
    ({ authorId, title, body }) =>
      authorId === userId && title === draft.title.trim() && body === draft.body.trim(),
    () => setDraft(() => EMPTY),
  );
  // A title of nothing but spaces does not count; the body may be empty.
  const canPost = !posting && !uploading && draft.title.trim() !== '';

  function post() {
    if (!canPost) return;
    void run(
      async () => {
        const { create } = useSuggestionsStore.getState();
        await addTraced(PLACE, known, () => create(draft.title.trim(), draft.body.trim(), draft.images));
        // What was typed meanwhile stays, and whoever types it goes on.
        let isAsPosted = false;
        setDraft((now) => {
          // Compared as text, since drafts parsed at different times are different objects even
          // when equal. The change has to run before the next statement, which reads the result.
          isAsPosted = JSON.stringify(now) === JSON.stringify(draft);
          return isAsPosted ? EMPTY : now;
        });
        if (isAsPosted) onPosted();
      },
      'Something went wrong.',
      'Your idea was not posted',
    );
  }

  const addImages = (files: File[]) =>
    upload(async (isOpen) => {
      // With three images in the draft and two new files there is room for one: the first is
      // uploaded, the second is left out, and the message about the limit shows from the start.
      const room = MAX_IMAGES - draft.images.length;
      const problems = files.length > room ? [`You can add up to ${MAX_IMAGES} images.`] : [];
      setError(problems[0] ?? null);
      for (const file of files.slice(0, room)) {
        try {
          // A file turned down here goes the way of a refused upload: it is named among the
          // problems and the next one is tried.
          if (!IMAGE_NAME.test(file.name) || file.size > MAX_IMAGE_BYTES)
            throw new Error('choose a JPEG, PNG or WebP image up to 10 MB.');
          const { url } = await api.uploadSuggestionImage(file);
          // The room was counted when the files were chosen, so the list is cut again in case the
          // draft has gained images since.
          setDraft((last) => ({ ...last, images: [...last.images, url].slice(0, MAX_IMAGES) }));
        } catch (reason) {
          problems.push(`${file.name}: ${failureText(reason, 'Something went wrong.')}`);
          setError(problems.join(' '));
        }
      }
      // Once the form is closed its error is out of sight, so the problems are told on the page.
      if (problems.length > 0 && !isOpen())
        showOnPage({ title: 'Your idea lacks an image', body: problems.join(' ') });
    }, '');

  return { draft, edit, post, canPost, posting, error, uploading, addImages };
}
