import { createStore, type StoreApi } from 'zustand/vanilla';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import type { Attachment, MessageRecord } from '@/core/wire/records';
import { MAX_UPLOAD_BYTES, type PendingAttachment, pendingAttachment } from './pendingAttachment';
import { UnsureDelivery } from './UnsureDelivery';

export interface DraftState {
  text: string;
  replyTo: MessageRecord | null;
  files: readonly PendingAttachment[];
  /** Files or a voice message are on their way. */
  uploading: boolean;
  error: string | null;
}

/** Posts one message, and rejects unless it was accepted. */
export type Deliver = (
  content: string,
  attachment: Attachment | null,
  replyToId: number | null,
) => Promise<void>;

export interface Draft extends StoreApi<DraftState> {
  write: (text: string) => void;
  reply: (message: MessageRecord | null) => void;
  addFiles: (files: readonly File[]) => void;
  changeFile: (id: string, change: Partial<PendingAttachment>) => void;
  replaceFile: (id: string, file: File, url: string) => void;
  removeFile: (id: string) => void;
  /** Sends what is written and every file, each as a message of its own. */
  send: (deliver: Deliver) => Promise<void>;
  /** Rejects when the recording could not be sent. */
  sendVoice: (recording: File, deliver: Deliver) => Promise<void>;
  /** Sends a GIF or sticker, which has an address already. */
  sendMedia: (media: Pick<Attachment, 'url' | 'type' | 'name'>, deliver: Deliver) => Promise<void>;
}

const EMPTY: DraftState = { text: '', replyTo: null, files: [], uploading: false, error: null };

const drafts = new Map<string, Draft>();

/**
 * What is being written to a place. It outlives the view, so that words, files and uploads under way are still
 * there when the person comes back, and a refused message has somewhere to return to.
 */
export function draftFor(place: string): Draft {
  let draft = drafts.get(place);
  if (!draft) {
    draft = createDraft();
    drafts.set(place, draft);
  }
  return draft;
}

export function createDraft(): Draft {
  const store = createStore<DraftState>()(() => EMPTY);
  const { getState: get, setState: set } = store;
  /** Refused texts, with which the field begins until they are edited or sent. */
  let returned: string[] = [];

  const changeFile = (id: string, change: Partial<PendingAttachment>) =>
    set(({ files }) => ({ files: files.map((file) => (file.id === id ? { ...file, ...change } : file)) }));

  function removeFile(id: string): void {
    const removed = get().files.find((file) => file.id === id);
    if (!removed) return;
    URL.revokeObjectURL(removed.url);
    set(({ files }) => ({ files: files.filter((file) => file.id !== id) }));
  }

  /** Puts a refused text back: behind those refused before it, and before anything written since. */
  function giveBack(content: string, replyTo: MessageRecord | null, error: unknown): void {
    const { text } = get();
    if (!text.startsWith(returned.join('\n'))) returned = [];
    const newer = text.slice(returned.join('\n').length).replace(/^\n/, '');
    if (content) returned = [...returned, content];
    set((state) => ({
      text: [...returned, newer].filter(Boolean).join('\n'),
      replyTo: state.replyTo ?? replyTo,
      error: failureText(error, 'The message was not sent.'),
    }));
    if (error instanceof UnsureDelivery) void error.arrived.then((arrived) => arrived && takeAgain(content));
  }

  /** The message had arrived after all. */
  function takeAgain(content: string): void {
    const { text } = get();
    if (!content || !text.startsWith(content)) return;
    returned = [];
    set({ text: text.slice(content.length).replace(/^\n/, ''), replyTo: null, error: null });
  }

  async function upload(file: PendingAttachment) {
    if (file.uploaded) return file.uploaded;
    const uploaded = await api.upload(file.file, (progress) => changeFile(file.id, { progress }));
    changeFile(file.id, { uploaded, progress: 1 });
    return uploaded;
  }

  async function sendFiles(deliver: Deliver): Promise<void> {
    const { files, text, replyTo } = get();
    /** Go with the first file alone. */
    let words: { content: string; replyTo: MessageRecord | null } | null = { content: text.trim(), replyTo };
    set({ uploading: true, error: null, text: '', replyTo: null });
    try {
      for (const file of files) {
        const { url, type, size, name } = await upload(file);
        const alt = file.description.trim();
        await deliver(
          words?.content ?? '',
          { url, type, size, name: file.name.trim() || name, ...(alt && { alt }), spoiler: file.spoiler },
          words?.replyTo?.id ?? null,
        );
        words = null;
        removeFile(file.id);
      }
    } catch (error) {
      const unsent = words ?? { content: '', replyTo: null };
      giveBack(unsent.content, unsent.replyTo, error instanceof Error ? error : new Error('Upload failed.'));
      if (error instanceof UnsureDelivery) {
        const [file] = get().files;
        void error.arrived.then((arrived) => arrived && file && removeFile(file.id));
      }
    } finally {
      set({ uploading: false });
    }
  }

  return {
    ...store,
    write: (text) => set({ text }),
    reply: (replyTo) => set({ replyTo }),

    addFiles(files) {
      const fitting = files.filter(({ size }) => size <= MAX_UPLOAD_BYTES);
      const refused = files.length - fitting.length;
      set((state) => ({
        files: [...state.files, ...fitting.map(pendingAttachment)],
        error: refused ? `${refused} file(s) exceed the 1 GB limit.` : null,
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
      const { text, replyTo, files, uploading } = get();
      if (uploading) return;
      if (files.length > 0) return sendFiles(deliver);
      const content = text.trim();
      if (!content) return;
      returned = [];
      set({ text: '', replyTo: null, error: null });
      try {
        await deliver(content, null, replyTo?.id ?? null);
      } catch (error) {
        giveBack(content, replyTo, error);
      }
    },

    async sendVoice(recording, deliver) {
      const { replyTo } = get();
      set({ uploading: true });
      try {
        const { url, type, size } = await api.upload(recording);
        const attachment = { url, name: 'Voice message', type: type || recording.type, size };
        await deliver('', attachment, replyTo?.id ?? null);
        set((state) => (state.replyTo === replyTo ? { replyTo: null } : state));
      } finally {
        set({ uploading: false });
      }
    },

    async sendMedia(media, deliver) {
      try {
        await deliver('', { ...media, size: 0 }, null);
      } catch (error) {
        set({ error: failureText(error, 'It was not sent.') });
      }
    },
  };
}
