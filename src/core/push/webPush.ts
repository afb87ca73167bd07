import { api } from '@/core/api/api';
import { isIos } from '@/core/api/platform';
import { useAuthStore } from '@/core/auth/authStore';
import { deviceValues } from '@/core/state/storedValues';
import { installWorker, isWebPushPossible } from './serviceWorker';

/** The id of the person who turned notifications on: whoever signs in here next may be somebody else. */
const PERSON_KEY = 'velmora:webPushOf';

export type WebPushStatus =
  /** This browser has no web push, or the page runs in a shell with its own. */
  | 'unsupported'
  /** An iPhone or iPad gives web push only to pages on its home screen. */
  | 'needs-install'
  | 'denied'
  /** The server offers no key. */
  | 'unavailable'
  | 'on'
  | 'off';

export async function webPushStatus(): Promise<WebPushStatus> {
  if (!isWebPushPossible()) return 'unsupported';
  if (!('PushManager' in window && 'Notification' in window)) {
    return isIos && !isInstalled() ? 'needs-install' : 'unsupported';
  }
  if (Notification.permission === 'denied') return 'denied';
  try {
    await api.webPushKey();
  } catch {
    return 'unavailable';
  }
  return (await currentSubscription()) && Notification.permission === 'granted' ? 'on' : 'off';
}

/** Asks for permission and subscribes this browser. Other failures than a refusal reach the caller. */
export async function enableWebPush(): Promise<'on' | 'denied' | 'off'> {
  const permission = await Notification.requestPermission();
  if (permission !== 'granted') return permission === 'denied' ? 'denied' : 'off';

  const { publicKey } = await api.webPushKey();
  // A worker that could not be registered at start-up would never become ready.
  await installWorker();
  const { pushManager } = await navigator.serviceWorker.ready;
  const subscription =
    (await pushManager.getSubscription()) ??
    (await pushManager.subscribe({
      userVisibleOnly: true,
      applicationServerKey: bytesFromBase64Url(publicKey),
    }));
  await register(subscription);
  return 'on';
}

/** The server forgets the devices that a new password signs out, while their browsers stay subscribed. */
export async function renewWebPush(): Promise<void> {
  const subscription = await currentSubscription();
  if (!subscription) return;
  const person = deviceValues.read(PERSON_KEY);
  if (person === null || person === signedInId()) await register(subscription);
  else await disableWebPush();
}

const signedInId = () => useAuthStore.getState().user?.id ?? null;

async function register(subscription: PushSubscription): Promise<void> {
  await api.registerPushToken(webPushToken(subscription), 'web');
  deviceValues.write(PERSON_KEY, signedInId());
}

/** While the browser stays subscribed, the next sign-in turns notifications on again. */
export async function disableWebPush(staysSubscribed = false): Promise<void> {
  if (!isWebPushPossible()) return;
  await closeNotifications().catch(() => undefined);
  const subscription = await currentSubscription().catch(() => null);
  if (!subscription) return;
  await api.removePushToken(webPushToken(subscription)).catch(() => undefined);
  if (!staysSubscribed) await subscription.unsubscribe().catch(() => undefined);
}

/** The system still shows them for days, with words that are not for whoever signs in next. */
async function closeNotifications(): Promise<void> {
  const registration = await navigator.serviceWorker.getRegistration();
  for (const notification of (await registration?.getNotifications()) ?? []) notification.close();
}

/** Asks for the registration itself: waiting until it is ready would never end without a worker. */
async function currentSubscription(): Promise<PushSubscription | null> {
  const registration = await navigator.serviceWorker.getRegistration();
  return (await registration?.pushManager?.getSubscription()) ?? null;
}

function isInstalled(): boolean {
  return (
    matchMedia('(display-mode: standalone)').matches ||
    (navigator as { standalone?: boolean }).standalone === true
  );
}

function webPushToken(subscription: PushSubscription): string {
  const { endpoint, keys } = subscription.toJSON();
  return JSON.stringify({ e: endpoint, p: keys?.p256dh, a: keys?.auth });
}

function bytesFromBase64Url(text: string): Uint8Array<ArrayBuffer> {
  const base64 = text.replace(/-/g, '+').replace(/_/g, '/');
  const binary = atob(base64.padEnd(Math.ceil(base64.length / 4) * 4, '='));
  return Uint8Array.from(binary, (character) => character.charCodeAt(0));
}
