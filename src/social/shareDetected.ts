/*
 * Takes the game and Spotify track that the desktop shell detects, keeps them in the
 * detected-activity store, and publishes them to the hub as far as the sharing settings allow.
 * Reports and answers write to the store; subscriptions to that store, the sharing store and the
 * settings then wake the publisher, which works out afresh what may be told. Reconnecting,
 * becoming ready and a timer force a repeat even when nothing changed.
 */
import type { DesktopBridge } from '@/core/api/desktopBridge';
import { useChatStore } from '@/core/chat/chatStore';
import { getHubConnection, HubLinkState, onHubReconnected } from '@/core/hub/hub';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { SpotifyActivity } from '@/core/wire/activity';
import { useActivitySharingStore } from './activity/activitySharingStore';
import { useDetectedActivity } from './activity/detectedActivity';
import { isRealGame } from './activity/games';

/** The server forgets what is not repeated. */
const RESEND_MS = 90_000;

const PUBLISH_FAILED = 'Could not update your shared activity. Retry or disable sharing.';

/** Tells others what is played here. Only the desktop shell knows that, and only there is this part fetched. */
export function shareDetected(detector: NonNullable<DesktopBridge['activity']>): () => void {
  const hub = getHubConnection();
  const publisher = createPublisher();
  // Forced, because the publisher remembers what it sent over an earlier connection and would
  // otherwise take it as already told.
  const catchUp = async () => {
    await useActivitySharingStore.getState().load();
    publisher.publish(true);
  };

  const { setState: detected } = useDetectedActivity;
  // Which of the two has been reported since the last ask, so that a slower answer does not
  // overwrite a newer report.
  const heard = { game: false, track: false };
  const onGame = (name: string | null) => {
    heard.game = true;
    // A name that isRealGame turns down counts as no game, so it also clears the game found
    // before.
    const game = name && isRealGame(name) ? name : null;
    if (game) useSettingsStore.getState().rememberActivity(game);
    detected({ game });
  };
  const onTrack = (spotify: SpotifyActivity | null) => {
    heard.track = true;
    detected({ spotify });
  };
  const warn = (what: keyof typeof heard, text: string) => (error: unknown) => {
    console.warn('[activity] Detection failed', error);
    // A failed question matters to the person only if no report has come in the meantime;
    // otherwise it is just logged.
    if (!heard[what]) useActivitySharingStore.getState().report(text);
  };
  const ask = () => {
    Object.assign(heard, { game: false, track: false });
    // A report that came meanwhile is newer than the answer.
    detector
      .current?.()
      .then(
        (game) => heard.game || onGame(game),
        warn('game', 'Could not read desktop game activity. Restart Velmora to retry detection.'),
      );
    detector
      .currentSpotify?.()
      .then(
        (track) => heard.track || onTrack(track),
        warn('track', 'Could not read Spotify activity. Game detection is still active.'),
      );
  };
  // A period of 0 turns detection off and clears both finds; with 8 the detector is enabled, set
  // to 8 and asked at once, without waiting for the next change.
  const applyPeriod = (seconds: number) => {
    detector.enable?.(seconds !== 0);
    if (seconds !== 0) {
      detector.setInterval?.(seconds);
      ask();
      return;
    }
    // Nothing is reported any more that would end what was found last.
    onGame(null);
    // Clearing also marks both as heard, so an answer still on its way from an earlier ask cannot
    // bring the old find back.
    onTrack(null);
  };

  const stops = [
    detector.onChanged?.(onGame),
    detector.onSpotifyChanged?.(onTrack),
    useDetectedActivity.subscribe(() => publisher.publish()),
    useActivitySharingStore.subscribe((state, before) => {
      // The publisher itself settles and reports errors in this store; without the comparison, its
      // own changes could set off the next publish.
      if (state.sharing !== before.sharing || state.ready !== before.ready) publisher.publish();
    }),
    useSettingsStore.subscribe((settings, before) => {
      if (settings.hiddenActivities !== before.hiddenActivities) publisher.publish();
      if (settings.activityScanSeconds !== before.activityScanSeconds)
        applyPeriod(settings.activityScanSeconds);
    }),
    onHubReconnected(catchUp),
    useChatStore.subscribe((state, before) => {
      if (state.ready && !before.ready) void catchUp();
    }),
  ];
  // Comes after the subscriptions, since a period of 0 changes the detected store at once and the
  // publisher has to hear of it.
  applyPeriod(useSettingsStore.getState().activityScanSeconds);
  if (hub.state === HubLinkState.Connected) void catchUp();
  const timer = setInterval(() => publisher.publish(true), RESEND_MS);

  return () => {
    clearInterval(timer);
    // Stopped before the detected store is cleared below, so that clearing sends nothing more.
    publisher.stop();
    for (const stop of stops) stop?.();
    detector.enable?.(false);
    detected({ game: null, spotify: null });
  };
}

/** Sends one thing after the other, so that the last word is the last one heard. */
function createPublisher() {
  let stopped = false;
  let queue = Promise.resolve();
  // Undefined means nothing sent yet. It differs from null, so the first send goes out even when
  // there is no game.
  let sentGame: string | null | undefined;
  let sentTrack: string | undefined;

  async function send(force: boolean): Promise<void> {
    // Read when the send gets its turn, not when it was queued: several changes in one go send
    // just the final state, and the sends queued behind it find nothing new.
    const { sharing, ready } = useActivitySharingStore.getState();
    const hub = getHubConnection();
    if (stopped || !ready || hub.state !== HubLinkState.Connected) return;
    const hasAudience = sharing.enabled && (sharing.friends || sharing.serverIds.length > 0);
    const { game, spotify } = useDetectedActivity.getState();
    const { hiddenActivities } = useSettingsStore.getState();
    const sharedGame = hasAudience && game && !hiddenActivities.includes(game) ? game : null;
    const track = hasAudience ? spotify : null;

    if (force || sharedGame !== sentGame) {
      await hub.invoke('SetActivity', sharedGame);
      // Set after the hub has accepted it; a failed send leaves the old value, so the next publish
      // tries again.
      sentGame = sharedGame;
    }
    // Tracks are compared as text because equal ones may be different objects. The stop is checked
    // again as it may have come during the await above.
    if (!stopped && (force || JSON.stringify(track) !== sentTrack)) {
      await hub.invoke('SetSpotifyActivity', track);
      sentTrack = JSON.stringify(track);
    }
    useActivitySharingStore.getState().settle(PUBLISH_FAILED);
  }

  return {
    publish(force = false) {
      // The catch keeps the queue usable: a rejected promise left in it would make it skip the
      // sends that follow.
      queue = queue
        .then(() => send(force))
        .catch((error) => {
          console.warn('[activity] Activity update failed', error);
          if (!stopped) useActivitySharingStore.getState().report(PUBLISH_FAILED);
        });
    },
    stop() {
      stopped = true;
    },
  };
}
