import { useAuthStore } from '@/core/auth/authStore';
import { tabValues } from '@/core/state/storedValues';
import type { UnsentVoice } from './draft';

/** Whoever signs in next gets a page of their own, and none of these recordings. */
let speakerId: string | undefined;
const keyOf = (place: string) => `velmora:voice:${speakerId}:${place}`;

/** Apart from the words: where the browser has no room for both, those are kept all the same. */
export async function storeVoice(place: string, { recording, ...unsent }: UnsentVoice): Promise<void> {
  const sound = await new Promise((resolve) => {
    const reader = new FileReader();
    reader.onloadend = () => resolve(reader.result);
    reader.readAsDataURL(recording);
  });
  const { name, type } = recording;
  tabValues.write(keyOf(place), JSON.stringify({ ...unsent, name, type, sound }));
}

/** What the page before has left there, once. */
export async function takeVoice(place: string): Promise<UnsentVoice | null> {
  speakerId = useAuthStore.getState().user?.id;
  const kept = tabValues.read(keyOf(place));
  if (!kept) return null;
  tabValues.write(keyOf(place), null);
  const { name, type, sound, ...unsent } = JSON.parse(kept);
  const bytes = await (await fetch(sound)).arrayBuffer();
  return { ...unsent, recording: new File([bytes], name, { type }) };
}
