/*
 * Runs the push modules against replaced platform flags, server calls, phone plugin and browser
 * objects. The modules keep state such as `registering` and the promise behind `hearPushTargets`,
 * so each test resets them and imports them itself. Targets that get through arrive as page events
 * and are collected in `opened`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

/**
 * Mock factories run before the file's ordinary constants exist, hence `vi.hoisted`. Tests change
 * these objects in place.
 */
const platform = vi.hoisted(() => ({ isNativeApp: false, isNativeAndroid: false, isIos: false }));
const phone = vi.hoisted(() => ({ PushNotifications: {} as Record<string, unknown> }));
const api = vi.hoisted(() => ({
  webPushKey: vi.fn(async () => ({ publicKey: '_-8' })),
  registerPushToken: vi.fn(async () => undefined),
  removePushToken: vi.fn(async () => undefined),
}));
vi.mock('@/core/api/platform', () => platform);
vi.mock('@/core/api/phoneShell', () => ({ phonePlugins: { push: async () => phone } }));
vi.mock('@/core/api/api', () => ({ api }));
const signedIn = vi.hoisted(() => ({ user: { id: 'ada' } }));
vi.mock('@/core/auth/authStore', () => ({ useAuthStore: { getState: () => signedIn } }));
vi.mock('./serviceWorker', () => ({
  // Leaves out the checks for a secure page and for worker support, so the flag alone decides.
  isWebPushPossible: () => !platform.isNativeApp,
  installWorker: async () => undefined,
}));

let opened: unknown[];
const remember = (event: Event) => opened.push((event as CustomEvent).detail);
let workerMessage: (event: { data: unknown }) => void;
let registration: object | undefined;

beforeEach(() => {
  vi.resetModules();
  Object.assign(platform, { isNativeApp: false, isNativeAndroid: false, isIos: false });
  signedIn.user = { id: 'ada' };
  localStorage.clear();
  opened = [];
  window.addEventListener('velmora:push-nav', remember);
  registration = undefined;
  vi.stubGlobal('navigator', {
    serviceWorker: {
      addEventListener: (_: string, listener: typeof workerMessage) => {
        workerMessage = listener;
      },
      getRegistration: async () => registration,
      // Stays pending for ever when no worker could be registered.
      get ready() {
        return registration ? Promise.resolve(registration) : new Promise(() => {});
      },
    },
  });
});
afterEach(() => {
  // The window outlives the module reset, so the listener has to be taken off by hand.
  window.removeEventListener('velmora:push-nav', remember);
  vi.useRealTimers();
});

// After the name come the address text, the number of targets opened, the element clicked
// meanwhile, and the milliseconds until the workspace listens.
test.each([
  ['a target, once the workspace had time to open', '{"type":"dm","conversationId":"d1"}', 1],
  ['nothing for text that is no JSON', '{oops', 0],
  ['nothing for an unknown type', '{"type":"javascript"}', 0],
  ['nothing for ids that are no text', '{"type":"dm","conversationId":{"a":1}}', 0],
  ['nothing for null', 'null', 0],
  ['nothing for whoever has gone elsewhere by then', '{"type":"dm","conversationId":"d1"}', 0, 'button'],
  ['a target as soon as a late workspace is there', '{"type":"dm","conversationId":"d1"}', 1, '', 9000],
  ['a target after a tap on the empty page', '{"type":"dm","conversationId":"d1"}', 1, 'main'],
])('a start address opens %s', async (_, text, count, pressed = '', readyMs = 1000) => {
  vi.useFakeTimers();
  history.replaceState(null, '', `/?push=${encodeURIComponent(text)}#part`);
  const { listenPushNavigation, hearPushTargets } = await import('./pushNavigation');
  listenPushNavigation();
  // Query and fragment go before the text is parsed, so this holds for broken JSON too.
  expect(location.href.endsWith('/')).toBe(true);
  await vi.advanceTimersByTimeAsync(readyMs);
  hearPushTargets();
  // Lets the code waiting for the workspace go on and attach its click listener before the click
  // below.
  await vi.advanceTimersByTimeAsync(0);
  // The element must be in the document for the window to see its click. A button counts as moving
  // on, `main` does not.
  if (pressed) document.body.appendChild(document.createElement(pressed)).click();
  if (readyMs < 2500) {
    // With 1000 ms gone, 1499 more make 2499, one short of the delay. At 9000 the delay is long
    // over, and the target opens without a further wait.
    await vi.advanceTimersByTimeAsync(2499 - readyMs);
    expect(opened).toEqual([]);
  }
  await vi.advanceTimersByTimeAsync(1);
  expect(opened).toHaveLength(count);
});

test('a click on a notification navigates an open page, once somebody is signed in there', async () => {
  const { listenPushNavigation, hearPushTargets } = await import('./pushNavigation');
  listenPushNavigation();
  const target = { type: 'channel', serverId: 's1', channelId: 'c1' };
  workerMessage({ data: { type: 'something-else', data: target } });
  workerMessage({ data: { type: 'velmora:push-nav', data: target } });
  // The message has arrived, but its target is held until the workspace listens.
  expect(opened).toEqual([]);
  hearPushTargets();
  await vi.waitFor(() => expect(opened).toEqual([target]));
});

test('web push is subscribed with the server key, reported, and taken back', async () => {
  const subscription = {
    toJSON: () => ({ endpoint: 'https://push.example/1', keys: { p256dh: 'p', auth: 'a' } }),
    unsubscribe: vi.fn(async () => true),
  };
  // Null until `subscribe` has run, as in a browser that has not subscribed yet.
  let current: typeof subscription | null = null;
  const subscribe = vi.fn(async () => {
    current = subscription;
    return subscription;
  });
  // There is no `getNotifications` here, so closing notifications fails in `disableWebPush`, which
  // carries on regardless.
  registration = { pushManager: { getSubscription: async () => current, subscribe } };
  vi.stubGlobal('PushManager', class {});
  const notification = { permission: 'default', requestPermission: vi.fn(async () => 'default') };
  vi.stubGlobal('Notification', notification);
  const push = await import('./webPush');

  // A question closed without an answer leaves 'default', which counts as off and not as a
  // refusal.
  expect(await push.enableWebPush()).toBe('off');
  notification.requestPermission.mockResolvedValue('denied');
  expect(await push.enableWebPush()).toBe('denied');
  // The status reads `Notification.permission`, which is still 'default' here whatever the request
  // answered.
  expect(await push.webPushStatus()).toBe('off');

  notification.requestPermission.mockResolvedValue('granted');
  notification.permission = 'granted';
  expect(await push.enableWebPush()).toBe('on');
  expect(subscribe).toHaveBeenCalledWith({
    userVisibleOnly: true,
    applicationServerKey: new Uint8Array([255, 239]),
  });
  // Compared as text, so the order of the keys matters.
  const token = JSON.stringify({ e: 'https://push.example/1', p: 'p', a: 'a' });
  expect(api.registerPushToken).toHaveBeenCalledWith(token, 'web');
  expect(await push.webPushStatus()).toBe('on');
  api.registerPushToken.mockClear();
  await push.renewWebPush();
  // The stored person is still the one signed in, so renewing reports the same token again.
  expect(api.registerPushToken).toHaveBeenCalledWith(token, 'web');

  await push.disableWebPush(true);
  expect(api.removePushToken).toHaveBeenCalledWith(token);
  // The server forgets the token while the browser keeps its subscription for the next sign-in.
  expect(subscription.unsubscribe).not.toHaveBeenCalled();

  // A server that cannot be reached must not keep the browser from unsubscribing.
  api.removePushToken.mockRejectedValueOnce(new Error('offline'));
  await push.disableWebPush();
  expect(api.removePushToken).toHaveBeenCalledWith(token);
  expect(subscription.unsubscribe).toHaveBeenCalled();
});

test('notifications of one person are neither turned on for the next who signs in nor left to them', async () => {
  const subscription = {
    toJSON: () => ({ endpoint: 'https://push.example/1' }),
    unsubscribe: vi.fn(async () => true),
  };
  const shown = { close: vi.fn() };
  registration = {
    pushManager: { getSubscription: async () => subscription },
    getNotifications: async () => [shown],
  };
  vi.stubGlobal('Notification', { requestPermission: async () => 'granted' });
  const push = await import('./webPush');
  await push.enableWebPush();
  api.registerPushToken.mockClear();
  // The stored id is still 'ada', so renewing takes the path that turns notifications off.
  signedIn.user = { id: 'ben' };
  await push.renewWebPush();
  expect(api.registerPushToken).not.toHaveBeenCalled();
  expect(subscription.unsubscribe).toHaveBeenCalled();
  expect(shown.close).toHaveBeenCalled();
});

test('signing out does not wait for a worker that was never registered', async () => {
  // Waiting for `ready` would hang here, since its promise stays pending without a registration.
  await (await import('./unregisterPush')).unregisterPush();
});

test('an iPhone page outside the home screen is told to move there', async () => {
  // Neither sign of an installed page is there: the query does not match, and the replaced
  // navigator has no `standalone`.
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  const { webPushStatus } = await import('./webPush');
  expect(await webPushStatus()).toBe('unsupported');
  platform.isIos = true;
  expect(await webPushStatus()).toBe('needs-install');
  platform.isNativeApp = true;
  expect(await webPushStatus()).toBe('unsupported');
});

test('the phone shell registers once a page, and again after sign-out', async () => {
  Object.assign(platform, { isNativeApp: true, isNativeAndroid: true });
  const listeners = new Map<string, (event: unknown) => void>();
  const register = vi.fn(async () => undefined);
  const removeAllDeliveredNotifications = vi.fn(async () => undefined);
  phone.PushNotifications = {
    removeAllDeliveredNotifications,
    checkPermissions: async () => ({ receive: 'prompt-with-rationale' }),
    requestPermissions: async () => ({ receive: 'granted' }),
    // A phone that cannot create the channel must still get registered.
    createChannel: () => Promise.reject(new Error('old phone')),
    removeAllListeners: async () => listeners.clear(),
    addListener: async (name: string, listener: (event: unknown) => void) => listeners.set(name, listener),
    register,
  };
  const { registerAndroidPush } = await import('./androidPush');
  const { unregisterPush } = await import('./unregisterPush');
  // Taps wait for this; without it neither tap below would be looked at.
  (await import('./pushNavigation')).hearPushTargets();
  await registerAndroidPush();
  await registerAndroidPush();
  expect(register).toHaveBeenCalledOnce();

  listeners.get('registration')?.({ value: 'phone-token' });
  expect(api.registerPushToken).toHaveBeenCalledWith('phone-token', 'android');
  const tap = listeners.get('pushNotificationActionPerformed');
  // Data without a type is dropped, so only the second tap opens something.
  tap?.({ notification: { data: {} } });
  tap?.({ notification: { data: { type: 'friend-request' } } });
  await vi.waitFor(() => expect(opened).toEqual([{ type: 'friend-request' }]));

  await unregisterPush();
  expect(api.removePushToken).toHaveBeenCalledWith('phone-token');
  expect(listeners.size).toBe(0);
  expect(removeAllDeliveredNotifications).toHaveBeenCalled();
  await registerAndroidPush();
  // Signing out cleared the flag that had stopped the second call above.
  expect(register).toHaveBeenCalledTimes(2);
});
