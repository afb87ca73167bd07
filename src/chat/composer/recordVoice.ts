import { sendPageEvent } from '@/core/pageEvents';
import { beginOwnRecording } from '@/core/state/ownRecordings';
import { wait } from '@/core/state/wait';

/** The recording of one voice message, from the microphone to a file. */

const BITS_PER_SECOND = 48_000;
const BLOCK_MS = 1000;
/** The system often gives a silenced microphone back by itself within this time. */
const SETTLE_MS = 1500;
/** Until the file is there, its end does not show. */
const LENGTH_WAIT_MS = 500;
const MIME_TYPES = ['audio/webm;codecs=opus', 'audio/webm', 'audio/ogg;codecs=opus', 'audio/mp4'];
const EXTENSIONS: Readonly<Record<string, string>> = { 'audio/mp4': 'm4a', 'audio/ogg': 'ogg' };

/** The form in which this platform can record, or undefined when it can't. */
export function pickRecorderMimeType(): string | undefined {
  if (typeof MediaRecorder === 'undefined' || !navigator.mediaDevices?.getUserMedia) return undefined;
  return MIME_TYPES.find((type) => MediaRecorder.isTypeSupported(type));
}

type WriteLength = Promise<typeof import('fix-webm-duration').default | undefined> | undefined;

export interface VoiceRecording {
  stop: () => void;
  /** Settles when the recorder has stopped, also when the microphone went away. Null when nothing was heard. */
  file: Promise<File | null>;
}

let latest: Promise<void> | undefined;
/** Settles once nothing is being recorded any more. */
export const recordingEnd = () => latest;

/** Rejects when no microphone can be had, or when nobody wants the recording any more once it can. */
export async function recordVoice(
  mimeType: string,
  inputDeviceId: string,
  wanted: () => boolean,
): Promise<VoiceRecording> {
  const capture = (deviceId?: ConstrainDOMString) =>
    navigator.mediaDevices.getUserMedia({
      audio: { echoCancellation: true, noiseSuppression: true, ...(deviceId && { deviceId }) },
    });
  // Merely wished for, it gives way to another one while voice has it with other settings.
  const stream = await (inputDeviceId ? capture({ exact: inputDeviceId }).catch(() => capture()) : capture());
  const end = beginOwnRecording();
  const release = () => {
    end();
    for (const track of stream.getTracks()) track.stop();
  };
  try {
    if (!wanted()) throw new Error('The recording is not wanted any more.');
    const recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: BITS_PER_SECOND });
    // Fetched meanwhile, so that sending need not wait for it. Without it the recording can be heard all the same.
    const writeLength = mimeType.startsWith('audio/webm')
      ? import('fix-webm-duration').then((module) => module.default).catch(() => undefined)
      : undefined;
    const blocks: Blob[] = [];
    recorder.ondataavailable = ({ data }) => {
      if (data.size > 0) blocks.push(data);
    };
    let isAsked = false;
    const file = new Promise<File | null>((resolve) => {
      recorder.onstop = () => {
        // Its microphone has gone in the middle of a sentence. The call or voice channel beside it soon has another one.
        if (!isAsked) sendPageEvent('velmora:recording-cut');
        release();
        const lengthMs = performance.now() - startedAt;
        resolve(blocks.length > 0 ? withLength(voiceFile(blocks, mimeType), lengthMs, writeLength) : null);
      };
    });
    latest = file.then(() => undefined);
    const startedAt = performance.now();
    recorder.start(BLOCK_MS);
    const endRecorder = () => recorder.state !== 'inactive' && recorder.stop();
    const stop = () => {
      isAsked = true;
      endRecorder();
      release();
    };
    for (const track of stream.getTracks()) {
      // Nobody should talk on into a microphone that hears nothing.
      const stopIfSilenced = () => setTimeout(() => track.muted && endRecorder(), SETTLE_MS);
      track.onmute = stopIfSilenced;
      stopIfSilenced();
    }
    return { file, stop };
  } catch (error) {
    release();
    throw error;
  }
}

/** Browsers write WebM without its length, and players could neither show it nor move within the recording. */
async function withLength(file: File, lengthMs: number, writeLength: WriteLength): Promise<File> {
  const write = await Promise.race([writeLength, wait(LENGTH_WAIT_MS)]);
  const sound = await write?.(file, lengthMs, { logger: false }).catch(() => undefined);
  return sound ? new File([sound], file.name, { type: file.type }) : file;
}

function voiceFile(blocks: Blob[], mimeType: string): File {
  const [type = ''] = mimeType.split(';');
  return new File(blocks, `voice-message.${EXTENSIONS[type] ?? 'webm'}`, { type });
}
