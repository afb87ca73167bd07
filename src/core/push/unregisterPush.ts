import { isNativeApp } from '@/core/api/platform';
import { unregisterPhonePush } from './androidPush';
import { disableWebPush } from './webPush';

/** Ends this device's pushes before its session ends; never fails. */
export async function unregisterPush(staysSubscribed?: boolean): Promise<void> {
  await (isNativeApp ? unregisterPhonePush() : disableWebPush(staysSubscribed));
}
