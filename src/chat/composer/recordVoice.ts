/** The recording of one voice message, from the microphone to a file. */

const BITS_PER_SECOND = 48_000;
const BLOCK_MS = 1000;
const MIME_TYPES = ['audio/webm;codecs=opus', 'audio/webm', 'audio/ogg;codecs=opus', 'audio/mp4'];
const EXTENSIONS: Readonly<Record<string, string>> = { 'audio/mp4': 'm4a', 'audio/ogg': 'ogg' };

/** The form in which this platform can record, or undefined when it can't. */
export function pickRecorderMimeType(): string | undefined {
  if (typeof MediaRecorder === 'undefined' || !navigator.mediaDevices?.getUserMedia) return undefined;
  return MIME_TYPES.find((type) => MediaRecorder.isTypeSupported(type));
}

export interface VoiceRecording {
  stop: () => void;
  /** Settles when the recorder has stopped, also when the microphone went away. Null when nothing was heard. */
  file: Promise<File | null>;
}

/** Rejects when no microphone can be had, or when nobody wants the recording any more once it can. */
export async function recordVoice(
  mimeType: string,
  inputDeviceId: string,
  wanted: () => boolean,
): Promise<VoiceRecording> {
  const stream = await navigator.mediaDevices.getUserMedia({
    audio: {
      echoCancellation: true,
      noiseSuppression: true,
      ...(inputDeviceId && { deviceId: inputDeviceId }),
    },
  });
  const release = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  try {
    if (!wanted()) throw new Error('The recording is not wanted any more.');
    const recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: BITS_PER_SECOND });
    const blocks: Blob[] = [];
    recorder.ondataavailable = ({ data }) => {
      if (data.size > 0) blocks.push(data);
    };
    const file = new Promise<File | null>((resolve) => {
      recorder.onstop = () => {
        release();
        resolve(blocks.length > 0 ? voiceFile(blocks, mimeType, performance.now() - startedAt) : null);
      };
    });
    const startedAt = performance.now();
    recorder.start(BLOCK_MS);
    return {
      file,
      stop() {
        if (recorder.state !== 'inactive') recorder.stop();
        release();
      },
    };
  } catch (error) {
    release();
    throw error;
  }
}

async function voiceFile(blocks: Blob[], mimeType: string, lengthMs: number): Promise<File> {
  const [type = ''] = mimeType.split(';');
  const recorded = new Blob(blocks, { type });
  const sound = type === 'audio/webm' ? await withLength(recorded, lengthMs) : recorded;
  return new File([sound], `voice-message.${EXTENSIONS[type] ?? 'webm'}`, { type });
}

/** Browsers write this format without its length, and players could neither show it nor move within it. */
async function withLength(recorded: Blob, lengthMs: number): Promise<Blob> {
  try {
    const { default: fixWebmDuration } = await import('fix-webm-duration');
    return await fixWebmDuration(recorded, lengthMs, { logger: false });
  } catch {
    // It can be heard all the same.
    return recorded;
  }
}
