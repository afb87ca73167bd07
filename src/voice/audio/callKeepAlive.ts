import { phonePlugins } from '@/core/api/phoneShell';
import { isNativeAndroid } from '@/core/api/platform';

type KeepAliveReason = 'voice' | 'direct';

const reasons = new Set<KeepAliveReason>();
let isRunning = false;
let lastStep: Promise<void> = Promise.resolve();

/**
 * Lets the Android shell hold the microphone in the background for as long as any reason stands.
 * Rejects when the shell could not start or stop that; does nothing elsewhere.
 */
export async function setCallKeepAlive(reason: KeepAliveReason, on: boolean): Promise<void> {
  if (!isNativeAndroid) return;
  if (on) reasons.add(reason);
  else reasons.delete(reason);
  const isWanted = reasons.size > 0;

  const step = lastStep.then(async () => {
    if (isWanted === isRunning) return;
    const { CallKeepAlive } = await phonePlugins.own();
    await (isWanted ? CallKeepAlive.start() : CallKeepAlive.stop());
    isRunning = isWanted;
  });
  // One failure reaches its caller and does not hold up the requests after it.
  lastStep = step.catch(() => undefined);
  return step;
}
