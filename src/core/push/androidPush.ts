/*
 * Registers an Android phone for pushes through the native plugin, and undoes that at sign-out.
 * Permission, channel and listeners come before `register`, because the token arrives through a
 * listener. It is kept in `lastToken` so that signing out can have the server forget it.
 */
import { api } from '@/core/api/api';
import { phonePlugins } from '@/core/api/phoneShell';
import { isNativeAndroid } from '@/core/api/platform';
import { openTapped } from './pushNavigation';

const CHANNEL = {
  id: 'velmora_messages',
  name: 'Messages & Calls',
  description: 'Direct messages, mentions, calls and voice activity.',
  importance: 5,
  visibility: 1,
  sound: 'default',
} as const;

/** Stays true after success, so that a page registers once. */
let registering = false;
let lastToken: string | null = null;

export async function registerAndroidPush(): Promise<void> {
  if (!isNativeAndroid || registering) return;
  // Set before the first await, so that a second call made meanwhile turns back at the check
  // above.
  registering = true;
  try {
    const { PushNotifications } = await phonePlugins.push();
    let { receive } = await PushNotifications.checkPermissions();
    // Matches 'prompt-with-rationale' as well as 'prompt'.
    if (receive.startsWith('prompt')) ({ receive } = await PushNotifications.requestPermissions());
    if (receive !== 'granted') {
      registering = false;
      return;
    }
    await PushNotifications.createChannel(CHANNEL).catch(() => undefined);
    // An earlier attempt may have left listeners, and a tap would then be handled twice.
    await PushNotifications.removeAllListeners();
    await PushNotifications.addListener('registration', ({ value }) => {
      lastToken = value;
      api.registerPushToken(value, 'android').catch(() => undefined);
    });
    await PushNotifications.addListener('registrationError', () => {
      registering = false;
    });
    await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
      openTapped(notification.data),
    );
    await PushNotifications.register();
  } catch {
    registering = false;
  }
}

export async function unregisterPhonePush(): Promise<void> {
  if (lastToken) await api.removePushToken(lastToken).catch(() => undefined);
  try {
    const { PushNotifications } = await phonePlugins.push();
    await PushNotifications.removeAllListeners();
    // Their words are not for whoever signs in next.
    await PushNotifications.removeAllDeliveredNotifications();
  } catch {
    // Without the plugin there are neither.
  }
  // Lets the next sign-in on this page register again.
  registering = false;
  lastToken = null;
}
