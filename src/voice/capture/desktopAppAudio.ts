import { desktopBridge } from '@/core/api/desktopBridge';
import { createGeneratedAudioTrack } from './generatedAudioTrack';

/** Applications arrive quieter than voices. */
const GAIN = 1.6;

export interface AudioSource {
  track: MediaStreamTrack;
  stop(): void;
}

/** The sound of the application whose window is shared; null outside the desktop shell or when it has none. */
export async function startDesktopAppAudio(): Promise<AudioSource | null> {
  const appAudio = desktopBridge()?.appAudio;
  if (!appAudio?.start) return null;
  const generated = createGeneratedAudioTrack();
  if (!generated) return null;
  const answer = await Promise.resolve(appAudio.start()).catch(() => null);
  if (!answer?.started) {
    generated.stop();
    return null;
  }

  appAudio.onData?.((samples, sampleRate, channels) => {
    const louder = Float32Array.from(samples, (sample) => Math.max(-1, Math.min(1, sample * GAIN)));
    generated.write(louder, sampleRate, channels);
  });
  let isStopped = false;
  return {
    track: generated.track,
    stop() {
      if (isStopped) return;
      isStopped = true;
      for (const end of [appAudio.clear, appAudio.stop]) {
        try {
          end?.call(appAudio);
        } catch {
          // The shell has ended it already.
        }
      }
      generated.stop();
    },
  };
}
