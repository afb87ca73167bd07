import type { UnsentVoice } from './draft';

/** In the form of a text, a recording can be kept with the words. */
export async function voiceAsText({ recording, ...unsent }: UnsentVoice): Promise<string> {
  const sound = await new Promise((resolve) => {
    const reader = new FileReader();
    reader.onloadend = () => resolve(reader.result);
    reader.readAsDataURL(recording);
  });
  const { name, type } = recording;
  return JSON.stringify({ ...unsent, name, type, sound });
}

export async function voiceFromText(text: string): Promise<UnsentVoice> {
  const { name, type, sound, ...unsent } = JSON.parse(text);
  const bytes = await (await fetch(sound)).arrayBuffer();
  return { ...unsent, recording: new File([bytes], name, { type }) };
}
