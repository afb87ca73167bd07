import { sendPageEvent } from '../pageEvents';
import { onOtherWindow, tellOtherWindows } from './storedValues';

const KEY = 'velmora:recording';

/**
 * The voice messages under way, in any window of this browser. What is said then is for their readers: a call or voice
 * channel beside them sends none.
 */
export const ownRecordings = new Set<object>();

/** Returns the way to end it. */
export function beginOwnRecording(): () => void {
  let end = () => {};
  const recording = new Promise<void>((resolve) => {
    end = resolve;
  });
  ownRecordings.add(recording);
  sendPageEvent('velmora:recording-begins');
  void navigator.locks?.request(KEY, { mode: 'shared' }, () => {
    tellOtherWindows(KEY, 'begins');
    return recording;
  });
  return () => {
    ownRecordings.delete(recording);
    end();
  };
}

onOtherWindow(KEY, () => {
  const recording = {};
  ownRecordings.add(recording);
  sendPageEvent('velmora:recording-begins');
  // It is free once nothing is recorded there. The browser frees it by itself when that window is closed.
  void navigator.locks.request(KEY, () => ownRecordings.delete(recording));
});
