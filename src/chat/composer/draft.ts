import { createStore, type StoreApi } from 'zustand/vanilla';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { failureText } from '@/core/api/failureText';
import { useAuthStore } from '@/core/auth/authStore';
import { onSessionEnd } from '@/core/auth/sessionEnd';
import {
  type Deliver,
  hasArrived,
  type MessageSource,
  type Sending,
  sendingNow,
} from '@/core/messages/assuredDelivery';
import { NOT_ARRIVED, UnsureDelivery } from '@/core/messages/UnsureDelivery';
import '@/core/notifications/keptNotices';
import { showOnPage } from '@/core/notifications/pageNotices';
import { keepTexts, keptText, storeIfHidden, store as storeTexts } from '@/core/state/keptTexts';
import { guardWork } from '@/core/ui/unsavedWork';
import { type Attachment, type MessageRecord, VOICE_MESSAGE_NAME } from '@/core/wire/messages';
import type { NewPoll } from '../polls/CreatePollDialog';
import { storeFiles, storeVoice, takeFiles, takeVoice } from './keptVoice';
import { MAX_UPLOAD_BYTES, type PendingAttachment, pendingAttachment } from './pendingAttachment';
import { recordingEnd } from './recordVoice';
import { tooLong } from './tooLong';

/** A recording that did not go out. */
export interface UnsentVoice {
  recording: File;
  reason: string;
  /** It ended by itself, and nobody has sent it yet. */
  isUntried?: boolean;
  /** The line broke, and it may have arrived. */
  isUnsure?: boolean;
  /** What it answered when it was sent: by now, another text may be written below it. */
  replyTo?: MessageRecord | null;
}

/** A GIF or sticker, which has an address already. */
type Media = Pick<Attachment, 'url' | 'type' | 'name'>;

/** What was sent, and may have arrived. */
interface Underway extends Sending {
  content: string;
  media?: Media;
  replyTo: MessageRecord | null;
}

const VOICE_NOT_SENT = 'Could not send the voice message';
const FILES_LEFT = 'The connection was lost, and not all files were sent.';
const NO_WORDS: Underway = { content: '', replyTo: null, after: 0, at: 0 };

/** Beside the text, what a page leaves to the next one. */
interface Kept {
  replyTo: MessageRecord | null;
  underway: Underway[];
  /** As `unsentMedia`, earlier versions left one alone. */
  lostMedia: readonly Media[];
}

interface DraftState {
  text: string;
  replyTo: MessageRecord | null;
  files: readonly PendingAttachment[];
  unsentVoice: UnsentVoice | null;
  /** Files are on their way. */
  uploading: boolean;
  /** The recording on its way. */
  sendingVoice: File | null;
  /** What that one answers. */
  voiceReplyTo: MessageRecord | null;
  /** How many texts are on their way. */
  sending: number;
  error: string | null;
  /** What was refused, while `error` says why. */
  unsentMedia: readonly Media[];
}

export interface Draft extends StoreApi<DraftState> {
  /** What has been written of a new poll. */
  poll: { current: NewPoll | null };
  write: (text: string) => void;
  /** Takes away what goes out in another way, and leaves a refused message that came back before it meanwhile. */
  takeOut: (content: string) => void;
  reply: (message: MessageRecord | null) => void;
  addFiles: (files: readonly File[]) => void;
  changeFile: (id: string, change: Partial<PendingAttachment>) => void;
  replaceFile: (id: string, file: File, url: string) => void;
  /** Also stops its upload. */
  removeFile: (id: string) => void;
  /** Sends what is written, and every file that is not on its way yet, each as a message of its own. */
  send: (deliver: Deliver) => Promise<void>;
  /** Keeps the recording when it could not be sent. */
  sendVoice: (recording: File, deliver: Deliver) => Promise<void>;
  keepVoice: (unsentVoice: UnsentVoice | null) => void;
  /** Keeps what could not be sent. */
  sendMedia: (media: Media, deliver: Deliver) => Promise<void>;
  /** What is written, behind the words on their way: nobody knows yet whether those arrive. */
  unsentText: () => string;
  /** What goes with that text, for `restore`. */
  unsentRest: () => string;
  /** Words are on their way that will stand below that message, such as with a large file. */
  isSendingAfter: (messageId: number) => boolean;
  /** Nobody knows yet of some words whether they arrive. */
  isUnsettled: () => boolean;
  /** Goes on with what an earlier page has left. */
  restore: (text: string, rest: string) => void;
}

const EMPTY: DraftState = {
  text: '',
  replyTo: null,
  files: [],
  unsentVoice: null,
  uploading: false,
  sendingVoice: null,
  voiceReplyTo: null,
  sending: 0,
  error: null,
  unsentMedia: [],
};

/** By place. */
export const drafts = new Map<string, Draft>();
const restOf = (place: string) => `rest of ${place}`;
const pollIn = (place: string) => `poll in ${place}`;
keepTexts(
  () =>
    [...drafts].flatMap(([place, draft]) => [
      [place, draft.unsentText()],
      [restOf(place), draft.unsentRest()],
      [pollIn(place), draft.poll.current ? JSON.stringify(draft.poll.current) : ''],
    ]),
  () => [...drafts.values()].some((draft) => draft.isUnsettled()),
);
// Nobody is asked when a new password signs out all devices, and nobody says the same again.
onSessionEnd(async () => {
  // Whoever signs out here was asked, and has discarded them. A session that ends by itself is told of as an error.
  const { user, error } = useAuthStore.getState();
  if (!(user || error)) return;
  await recordingEnd();
  for (const [place, draft] of drafts) {
    const { sendingVoice, voiceReplyTo, unsentVoice, files } = draft.getState();
    // Its upload ends with the page.
    if (sendingVoice)
      await storeVoice(place, { recording: sendingVoice, reason: VOICE_NOT_SENT, replyTo: voiceReplyTo });
    else if (unsentVoice && !unsentVoice.isUnsure) await storeVoice(place, unsentVoice);
    if (files.length > 0 && !(await storeFiles(place, files)))
      showOnPage({
        title: 'Files were not sent',
        body: files.map(({ name }) => name).join(', '),
        stays: true,
      });
  }
});
// Otherwise texts are kept, and files and recordings are not.
guardWork(() =>
  [...drafts.values()].some((draft) => {
    const { files, unsentVoice, sendingVoice } = draft.getState();
    return files.length > 0 || unsentVoice !== null || sendingVoice !== null;
  }),
);

/**
 * What is being written to a place. It outlives the view, so that words, files and uploads under way are still
 * there when the person comes back, and a refused message has somewhere to return to.
 */
export function draftFor(place: string, refusesEmptyFiles = false, history?: MessageSource): Draft {
  let draft = drafts.get(place);
  if (!draft) {
    draft = createDraft(refusesEmptyFiles, history);
    draft.restore(keptText(place), keptText(restOf(place)));
    void restorePoll(draft.poll, JSON.parse(keptText(pollIn(place)) || 'null'), history);
    const { keepVoice, setState } = draft;
    void takeVoice(place).then((voice) => voice && keepVoice(voice));
    void takeFiles(place).then(
      (kept) => kept.length > 0 && setState(({ files }) => ({ files: [...kept, ...files] })),
    );
    drafts.set(place, draft);
    draft.subscribe((now, before) => {
      const isSent = now.sending < before.sending || (before.uploading && !now.uploading);
      // A copy of this tab, or the page after a crash, would have the words in its field once more.
      if (isSent) storeTexts();
      else storeIfHidden();
    });
  }
  return draft;
}

async function restorePoll(written: Draft['poll'], poll: NewPoll | null, history?: MessageSource) {
  written.current = poll;
  if (!poll?.sending || !history) return;
  const isThis = (message: MessageRecord) => message.poll?.question === poll.question.trim();
  if ((await hasArrived(history, poll.sending, isThis)) && written.current === poll) written.current = null;
}

export function createDraft(refusesEmptyFiles = false, history?: MessageSource): Draft {
  const store = createStore<DraftState>()(() => EMPTY);
  const { getState: get, setState: set } = store;
  store.subscribe(({ error, unsentMedia }, before) => {
    if (unsentMedia.length > 0 && unsentMedia === before.unsentMedia && error !== before.error)
      set({ unsentMedia: [] });
  });
  /** Refused texts, with which the field begins until they are edited or sent. */
  let returned: string[] = [];
  /** Messages that may have been lost, by whether they have arrived. */
  const unsure = new Map<Promise<boolean>, Underway>();
  /** The same of a recording, which must not be sent twice. */
  let unsureRecording: File | null = null;
  /** Ends an upload under way, by file. */
  const stops = new Map<string, AbortController>();
  const underway = new Set<Underway>();

  const changeFile = (id: string, change: Partial<PendingAttachment>) =>
    set(({ files }) => ({ files: files.map((file) => (file.id === id ? { ...file, ...change } : file)) }));

  function removeFile(id: string): void {
    const removed = get().files.find((file) => file.id === id);
    if (!removed) return;
    URL.revokeObjectURL(removed.url);
    set(({ files }) => ({ files: files.filter((file) => file.id !== id) }));
    stops.get(id)?.abort();
  }

  /** What has been written behind the refused texts; all of it once they have been edited. */
  function newerText(): string {
    const { text } = get();
    if (!text.startsWith(returned.join('\n'))) returned = [];
    return text.slice(returned.join('\n').length).replace(/^\n/, '');
  }

  const withReturned = (newer: string) => [...returned, newer].filter(Boolean).join('\n');

  /** Puts a refused text back: behind those refused before it, and before anything written since. */
  function giveBack(words: Underway, error?: unknown): void {
    const { content, replyTo } = words;
    const newer = newerText();
    if (content) returned = [...returned, content];
    const { replyTo: newerReply } = get();
    set({
      text: withReturned(newer),
      replyTo: newerReply ?? replyTo,
      error: error === undefined ? null : failureText(error, 'The message was not sent.'),
    });
    // An answer that was begun meanwhile stays one, also if it is to the same message.
    if (error instanceof UnsureDelivery)
      void findOut(error, newerReply ? { ...words, replyTo: null } : words);
  }

  /** Nothing else is sent until it is known whether the message has arrived, as it stands in the field again. */
  async function findOut({ arrived }: UnsureDelivery, words: Underway): Promise<void> {
    const { content, replyTo, media } = words;
    unsure.set(arrived, words);
    const isThere = await arrived;
    // What is said of the others would take the way to send it again.
    if (media && !isThere) await Promise.all(unsure.keys());
    unsure.delete(arrived);
    const error = unsure.size > 0 ? get().error : null;
    if (!isThere) {
      const { unsentMedia } = get();
      set({ error: error ?? NOT_ARRIVED, ...(media && { unsentMedia: [...unsentMedia, media] }) });
      return;
    }
    const newer = newerText();
    const at = returned.indexOf(content);
    if (at >= 0) returned = returned.toSpliced(at, 1);
    set((state) => ({
      text: at >= 0 ? withReturned(newer) : state.text,
      replyTo: state.replyTo?.id === replyTo?.id ? null : state.replyTo,
      error,
    }));
  }

  async function upload(file: PendingAttachment) {
    if (file.uploaded) return file.uploaded;
    const stop = new AbortController();
    stops.set(file.id, stop);
    try {
      const uploaded = await api.upload(
        file.file,
        (progress) => changeFile(file.id, { progress }),
        stop.signal,
      );
      changeFile(file.id, { uploaded, progress: 1 });
      return uploaded;
    } catch (error) {
      if (stop.signal.aborted) return null;
      throw error;
    } finally {
      stops.delete(file.id);
    }
  }

  async function sendFiles(files: readonly PendingAttachment[], deliver: Deliver): Promise<void> {
    const { text, replyTo } = get();
    /** Go with the first file alone. */
    let words: Underway | null = { content: text.trim(), replyTo, ...sendingNow(history) };
    const first = words;
    underway.add(first);
    set({ uploading: true, error: null, text: '', replyTo: null });
    for (const { id } of files) changeFile(id, { sending: true });
    const isRemoved = ({ id }: PendingAttachment) => !get().files.some((file) => file.id === id);
    let current: PendingAttachment | undefined;
    try {
      for (const file of files) {
        current = file;
        const uploaded = isRemoved(file) ? null : await upload(file);
        if (!uploaded || isRemoved(file)) continue;
        const { url, type, size, name } = uploaded;
        const alt = file.description.trim();
        await deliver(
          words?.content ?? '',
          { url, type, size, name: file.name.trim() || name, ...(alt && { alt }), spoiler: file.spoiler },
          words?.replyTo?.id ?? null,
        );
        words = null;
        underway.delete(first);
        removeFile(file.id);
      }
      // Every file was taken out on the way. One without words leaves no reply to a text begun meanwhile.
      if (words && (words.content || !get().text.trim())) giveBack(words);
    } catch (error) {
      if (error instanceof UnsureDelivery) {
        giveBack(words ?? NO_WORDS, error);
        void error.arrived.then(async (arrived) => {
          if (!arrived || !current) return;
          removeFile(current.id);
          while (unsure.size > 0) await Promise.all(unsure.keys());
          // What is said of a lost GIF is the way to send that again.
          if (get().error) return;
          // Those behind it were sent with the same press, and would stay here without a word.
          const isLeft = ({ id, sending }: PendingAttachment) =>
            !sending && files.some((one) => one.id === id);
          if (get().files.some(isLeft)) set({ error: FILES_LEFT });
        });
      } else {
        // Else nobody knows which of those left to take out.
        const which = error instanceof ApiError && get().files.length > 1 ? `${current?.name}: ` : '';
        giveBack(words ?? NO_WORDS, new Error(which + failureText(error, 'Upload failed.')));
      }
    } finally {
      underway.delete(first);
      for (const { id } of files) changeFile(id, { sending: false });
      set((state) => ({ uploading: state.files.some(({ sending }) => sending) }));
    }
  }

  const unsettled = () => [...underway, ...unsure.values()].filter(({ content, media }) => content || media);

  return {
    ...store,
    poll: { current: null },
    unsentText: () => [...[...underway].map(({ content }) => content), get().text].filter(Boolean).join('\n'),
    unsentRest() {
      const { replyTo, unsentMedia } = get();
      const rest: Kept = { replyTo, underway: unsettled(), lostMedia: unsentMedia };
      return replyTo || rest.underway.length + unsentMedia.length > 0 ? JSON.stringify(rest) : '';
    },
    isSendingAfter: (id) => [...underway].some(({ content, after }) => content && after >= id),
    isUnsettled: () => unsettled().length > 0,
    restore(text, rest) {
      const {
        replyTo = null,
        underway: left = [],
        lostMedia: unsentMedia = [],
      }: Partial<Kept> = JSON.parse(rest || '{}');
      returned = left.map(({ content }) => content).filter(Boolean);
      set({
        text,
        replyTo: replyTo ?? left.find((words) => words.replyTo)?.replyTo ?? null,
        unsentMedia,
        error: unsentMedia.length > 0 ? 'Your GIF or sticker was not sent.' : null,
      });
      if (!history) return;
      for (const words of left) {
        const isThis = ({ content, attachmentUrl }: MessageRecord) =>
          content === words.content && (!words.media || attachmentUrl === words.media.url);
        const delivery = new UnsureDelivery(null, hasArrived(history, words, isThis));
        set({ error: delivery.message });
        void findOut(delivery, words);
      }
    },
    write: (text) => set({ text }),
    takeOut(content) {
      const all = get().text.trimEnd();
      if (!all.endsWith(content)) return;
      const text = all.slice(0, -content.length).trimEnd();
      // What is written next would be posted as the answer.
      set({ text, ...(!text && { replyTo: null }) });
      // A copy of this tab, or the page after a crash, would post at once what was put off.
      storeTexts();
    },
    reply: (replyTo) => set({ replyTo }),

    addFiles(files) {
      const tooLarge = files.filter(({ size }) => size > MAX_UPLOAD_BYTES);
      const empty = files.filter(({ size }) => refusesEmptyFiles && size === 0);
      const fitting = files.filter((file) => !tooLarge.includes(file) && !empty.includes(file));
      const refusals = [
        tooLarge.length > 0 && `${tooLarge.length} file(s) exceed the 1 GB limit.`,
        empty.length > 0 && emptyText(empty.length, files.length),
      ].filter(Boolean);
      set((state) => ({
        files: [...state.files, ...fitting.map(pendingAttachment)],
        error: refusals.join(' ') || null,
      }));
    },
    changeFile,
    replaceFile(id, file, url) {
      const replaced = get().files.find((one) => one.id === id);
      if (replaced) URL.revokeObjectURL(replaced.url);
      changeFile(id, { file, url, uploaded: undefined, progress: 0 });
    },
    removeFile,

    async send(deliver) {
      const { text, replyTo, files } = get();
      if (unsure.size > 0) return;
      const content = text.trim();
      const refusal = tooLong(content);
      if (refusal) return set({ error: refusal });
      const waiting = files.filter(({ sending }) => !sending);
      if (!content && waiting.length === 0) return;
      returned = [];
      if (waiting.length > 0) return sendFiles(waiting, deliver);
      const words = { content, replyTo, ...sendingNow(history) };
      underway.add(words);
      set(({ sending }) => ({ text: '', replyTo: null, error: null, sending: sending + 1 }));
      try {
        await deliver(content, null, replyTo?.id ?? null);
      } catch (error) {
        giveBack(words, error);
      } finally {
        underway.delete(words);
        set(({ sending }) => ({ sending: sending - 1 }));
      }
    },

    async sendVoice(recording, deliver) {
      if (recording === unsureRecording) return;
      const { replyTo: chosen, unsentVoice: tried } = get();
      const isAgain = tried?.recording === recording && tried.replyTo !== undefined;
      const replyTo = (isAgain ? tried.replyTo : chosen) ?? null;
      // Else a text written during the upload would answer that message as well.
      set({
        sendingVoice: recording,
        voiceReplyTo: replyTo,
        unsentVoice: null,
        replyTo: isAgain ? chosen : null,
      });
      try {
        const { url, type, size } = await api.upload(recording);
        const attachment = { url, name: VOICE_MESSAGE_NAME, type: type || recording.type, size };
        await deliver('', attachment, replyTo?.id ?? null);
      } catch (error) {
        const unsentVoice = { recording, reason: VOICE_NOT_SENT, replyTo };
        if (!(error instanceof UnsureDelivery)) return set({ unsentVoice });
        set({ unsentVoice: { ...unsentVoice, reason: 'Looking whether it has arrived…', isUnsure: true } });
        unsureRecording = recording;
        void error.arrived.then((arrived) => {
          unsureRecording = null;
          if (get().unsentVoice?.recording !== recording) return;
          set({ unsentVoice: arrived ? null : unsentVoice });
        });
      } finally {
        set({ sendingVoice: null, voiceReplyTo: null });
      }
    },
    keepVoice: (unsentVoice) => set({ unsentVoice }),

    async sendMedia(media, deliver) {
      // What is said of the message before it stays to be read.
      set(({ unsentMedia }) =>
        unsure.size > 0 ? { unsentMedia: unsentMedia.filter((one) => one !== media) } : { error: null },
      );
      const sent = { ...NO_WORDS, ...sendingNow(history), media };
      underway.add(sent);
      set(({ sending }) => ({ sending: sending + 1 }));
      try {
        while (unsure.size > 0) await Promise.all(unsure.keys());
        await deliver('', { ...media, size: 0 }, null);
      } catch (error) {
        const isUnsure = error instanceof UnsureDelivery;
        set(({ unsentMedia }) => ({
          error: failureText(error, 'It was not sent.'),
          unsentMedia: isUnsure ? unsentMedia : [...unsentMedia, media],
        }));
        if (isUnsure) void findOut(error, sent);
      } finally {
        underway.delete(sent);
        set(({ sending }) => ({ sending: sending - 1 }));
      }
    },
  };
}

function emptyText(empty: number, chosen: number): string {
  if (chosen === 1) return 'The file is empty.';
  return empty === 1 ? 'One of the files is empty.' : `${empty} files are empty.`;
}
