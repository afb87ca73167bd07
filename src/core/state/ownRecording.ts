import { onOtherWindow, tellOtherWindows } from './storedValues';

const KEY = 'velmora:recording';

/**
 * What the person says while they record a voice message is for its readers: a call or voice channel beside it sends
 * none, also when the recording runs in another window of this browser.
 */
export const ownRecording = { isRunning: false, isElsewhere: false };

/** Returns the way to end it. */
export function beginOwnRecording(): () => void {
  ownRecording.isRunning = true;
  let end = () => {};
  const ended = new Promise<void>((resolve) => {
    end = resolve;
  });
  whileFree(() => {
    tellOtherWindows(KEY, 'begins');
    return ended;
  });
  return () => {
    ownRecording.isRunning = false;
    end();
  };
}

/** The browser lets go of the lock by itself when a window that records is closed. */
const whileFree = (job: () => unknown) => void navigator.locks?.request(KEY, job).catch(() => undefined);

onOtherWindow(KEY, () => {
  ownRecording.isElsewhere = true;
  whileFree(() => {
    ownRecording.isElsewhere = false;
  });
});
