/**
 * Runs inside the page on a room's television. The room says which video plays from where, and this keeps the
 * video site's own player there. It speaks to that player by window messages, so that no script of the site is needed.
 */
const given = new URLSearchParams(location.hash.slice(1));
const token = given.get('token');
/** Pages opened from a file have the origin "null", to which nothing can be addressed. */
const roomOrigin = given.get('parent') ?? '';
const playerUrl = document.body.dataset.player ?? '';
const playerOrigin = new URL(playerUrl).origin;

const CHANNEL = 'velmora-tv';
const GREET_EVERY_MS = 250;
const LOOK_EVERY_MS = 1000;
/**
 * How long a player that was told to play may stand still before the browser must have kept it from playing. Players
 * say so themselves as a rule; and while they show adverts before a video, they stand just as still.
 */
const BLOCKED_AFTER_MS = 45_000;
const SILENT_AFTER_MS = 15_000;
/** Smaller differences from the others in the room don't matter, and each correction interrupts the video. */
const MAX_DRIFT_S = 2;
const CORRECT_EVERY_MS = 5000;

const State = { unstarted: -1, ended: 0, playing: 1, paused: 2, buffering: 3, cued: 5 };
const REASONS = {
  100: 'This video is private or does not exist any more.',
  101: 'This video may not be played outside its own site.',
  150: 'This video may not be played outside its own site.',
};

/** What the room shows, with the time of this page at which it was so. */
let wanted = null;
let sound = { volume: 50, muted: true };
let captions = false;
let frame = null;
let shownId = '';
let isOpen = false;
let isReady = false;
let loadedAt = 0;
let state = State.unstarted;
let isLive = false;
/** Where the player was when it last said so. */
let heard = { position: 0, at: 0 };
let toldToPlayAt = 0;
let correctedAt = 0;
let endedRevision = -1;
let blockedTold = false;

const tell = (type, more = {}) =>
  parent.postMessage({ channel: CHANNEL, token, type, ...more }, roomOrigin === 'null' ? '*' : roomOrigin);
const post = (message) => {
  if (isOpen) frame.contentWindow.postMessage(JSON.stringify(message), playerOrigin);
};
const command = (func, ...args) => post({ event: 'command', func, args, id: 1, channel: 'widget' });

const since = (at) => (performance.now() - at) / 1000;
const wantedPosition = () => wanted.position + (wanted.playing ? since(wanted.at) : 0);
const position = () => heard.position + (state === State.playing ? since(heard.at) : 0);

function load() {
  shownId = wanted.videoId;
  loadedAt = performance.now();
  isOpen = false;
  isReady = false;
  isLive = false;
  state = State.unstarted;
  heard = { position: 0, at: performance.now() };
  const settings = new URLSearchParams({
    enablejsapi: '1',
    origin: location.origin,
    start: String(Math.floor(wantedPosition())),
    controls: '0',
    disablekb: '1',
    fs: '0',
    playsinline: '1',
    rel: '0',
  });
  const next = document.createElement('iframe');
  next.src = `${playerUrl}/embed/${encodeURIComponent(shownId)}?${settings}`;
  next.title = 'Video player';
  next.allow = 'autoplay; encrypted-media; picture-in-picture';
  next.referrerPolicy = 'strict-origin-when-cross-origin';
  next.onload = () => {
    isOpen = true;
  };
  document.body.replaceChildren(next);
  frame = next;
}

function applySound() {
  command('setVolume', Math.round(sound.volume));
  command(sound.muted ? 'mute' : 'unMute');
}

function applyCaptions() {
  command(captions ? 'loadModule' : 'unloadModule', 'captions');
}

/** Forgets that the player would not play, and has it try again. */
function tryAgain() {
  toldToPlayAt = 0;
  blockedTold = false;
  if (frame && !isReady && !loadedAt) load();
  follow();
}

function play() {
  toldToPlayAt = performance.now();
  command('playVideo');
}

/** Plays or pauses as the room does, and catches up with it. */
function follow() {
  if (!isReady || !wanted || wanted.revision === endedRevision) return;
  const isRunning = state === State.playing || state === State.buffering;
  if (!wanted.playing) {
    if (isRunning) command('pauseVideo');
  } else if (!isRunning && !blockedTold) {
    if (!toldToPlayAt) play();
    else if (performance.now() - toldToPlayAt > BLOCKED_AFTER_MS) {
      blockedTold = true;
      tell('blocked');
    }
  }
  const mayCorrect = !isLive && state !== State.buffering && state !== State.unstarted;
  const isTime = performance.now() - correctedAt > CORRECT_EVERY_MS;
  if (mayCorrect && isTime && Math.abs(position() - wantedPosition()) > MAX_DRIFT_S) seek();
}

function seek() {
  correctedAt = performance.now();
  heard = { position: wantedPosition(), at: correctedAt };
  command('seekTo', wantedPosition(), true);
}

function sync({ videoId, position: start, playing, revision }) {
  const isNews = revision !== wanted?.revision;
  wanted = { videoId, position: start, playing, revision, at: performance.now() };
  if (videoId !== shownId) return load();
  if (!isNews) return follow();
  correctedAt = 0;
  tryAgain();
}

const orders = {
  sync,
  audio({ volume, muted }) {
    const wasMuted = sound.muted;
    sound = { volume, muted };
    applySound();
    // Browsers let silent videos play where they stop others.
    if (muted && !wasMuted) tryAgain();
  },
  cc({ enabled }) {
    captions = enabled;
    applyCaptions();
  },
  retry: tryAgain,
};

function begin() {
  if (isReady) return;
  isReady = true;
  for (const event of ['onStateChange', 'onError', 'onAutoplayBlocked']) command('addEventListener', event);
  applySound();
  if (captions) applyCaptions();
  tryAgain();
}

function setState(next) {
  if (next === state) return;
  heard = { position: position(), at: performance.now() };
  state = next;
  if (state === State.playing) toldToPlayAt = 0;
  if (state === State.ended && wanted && wanted.revision !== endedRevision) {
    endedRevision = wanted.revision;
    tell('ended');
  }
}

const reports = {
  onReady: begin,
  initialDelivery: begin,
  onStateChange: setState,
  onError: (code) => tell('error', { message: REASONS[code] ?? 'This video could not be played.' }),
  onAutoplayBlocked() {
    if (!blockedTold) tell('blocked');
    blockedTold = true;
  },
  infoDelivery(info) {
    if (typeof info?.currentTime === 'number') heard = { position: info.currentTime, at: performance.now() };
    if (info?.videoData?.isLive) isLive = true;
    if (typeof info?.playerState === 'number') setState(info.playerState);
  },
};

function read(text) {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

addEventListener('message', ({ source, origin, data }) => {
  if (source === parent && origin === roomOrigin) {
    if (data?.channel === CHANNEL && data.token === token && Object.hasOwn(orders, data.type))
      orders[data.type](data);
  } else if (frame && source === frame.contentWindow && origin === playerOrigin) {
    const report = typeof data === 'string' ? read(data) : data;
    if (report && Object.hasOwn(reports, report.event)) reports[report.event](report.info);
  }
});

function greet() {
  if (!frame || isReady || !loadedAt) return;
  post({ event: 'listening', id: 1, channel: 'widget' });
  if (performance.now() - loadedAt < SILENT_AFTER_MS) return;
  loadedAt = 0;
  tell('error', { message: 'The video site does not answer.' });
}

// The player only answers once it is greeted, and nobody is told when it has begun to listen.
setInterval(greet, GREET_EVERY_MS);
setInterval(follow, LOOK_EVERY_MS);

tell('ready');
