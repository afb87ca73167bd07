import { useAuthStore } from '@/core/auth/authStore';
import { tabValues } from '@/core/state/storedValues';
import type { UnsentVoice } from './draft';
import { type PendingAttachment, pendingAttachment } from './pendingAttachment';

/** Whoever signs in next gets a page of their own, and none of these recordings and files. */
let speakerId: string | undefined;
const keyOf = (place: string) => `velmora:voice:${speakerId}:${place}`;
const trayOf = (place: string) => `velmora:tray:${speakerId}:${place}`;
/** Leaves room for the words, which are stored last. */
const MOST_FILE_BYTES = 3 * 2 ** 20;

interface KeptFile {
  shown: Pick<PendingAttachment, 'name' | 'description' | 'spoiler'>;
  name: string;
  type: string;
  data: string;
}

const dataUrlOf = (file: File) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onloadend = () => (reader.error ? reject(reader.error) : resolve(String(reader.result)));
    reader.readAsDataURL(file);
  });

async function fileFrom(dataUrl: string, name: string, type: string): Promise<File> {
  return new File([await (await fetch(dataUrl)).arrayBuffer()], name, { type });
}

/** Apart from the words: where the browser has no room for both, those are kept all the same. */
export async function storeVoice(place: string, { recording, ...unsent }: UnsentVoice): Promise<void> {
  const { name, type } = recording;
  const sound = await dataUrlOf(recording);
  tabValues.write(keyOf(place), JSON.stringify({ ...unsent, name, type, sound }));
}

/** What the page before has left there, once. */
export async function takeVoice(place: string): Promise<UnsentVoice | null> {
  speakerId = useAuthStore.getState().user?.id;
  const kept = tabValues.read(keyOf(place));
  if (!kept) return null;
  tabValues.write(keyOf(place), null);
  const { name, type, sound, ...unsent } = JSON.parse(kept);
  return { ...unsent, recording: await fileFrom(sound, name, type) };
}

/** The same for files that wait to be sent. Gives whether they are kept. */
export async function storeFiles(place: string, files: readonly PendingAttachment[]): Promise<boolean> {
  if (files.reduce((bytes, { file }) => bytes + file.size, 0) > MOST_FILE_BYTES) return false;
  const kept = await Promise.all(
    files.map(async ({ file, name, description, spoiler }): Promise<KeptFile> => {
      const shown = { name, description, spoiler };
      return { shown, name: file.name, type: file.type, data: await dataUrlOf(file) };
    }),
    // One may have gone from its folder since it was chosen.
  ).catch(() => null);
  return !!kept && tabValues.write(trayOf(place), JSON.stringify(kept));
}

/** What the page before has left there, once. */
export async function takeFiles(place: string): Promise<PendingAttachment[]> {
  const kept = tabValues.read(trayOf(place)) ?? '[]';
  tabValues.write(trayOf(place), null);
  return Promise.all(
    (JSON.parse(kept) as KeptFile[]).map(async ({ shown, name, type, data }) => ({
      ...pendingAttachment(await fileFrom(data, name, type)),
      ...shown,
    })),
  );
}
