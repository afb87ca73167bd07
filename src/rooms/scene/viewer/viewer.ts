/* Any room with ten people in it, without server or voice: /src/rooms/scene/viewer/viewer.html on the development
   server. The address keeps the choice: ?theme=Cinema&view=seat&delay=300. A Den takes
   ?theme=Den&den=cafe. It is no part of the build. */
import { DEN_PRESETS } from '@/core/den/presets';
import { ROOM_LAYOUTS, type WorldTheme } from '@/core/rooms/roomLayouts';
import { createVisitScene } from '../createVisitScene';
import { createFakeSession } from './fakeSession';

const main = document.querySelector('main') as HTMLElement;
const form = document.querySelector('form') as HTMLFormElement;
const words = document.querySelector('output') as HTMLOutputElement;
const asked = new URLSearchParams(location.search);
const theme = (asked.get('theme') ?? 'Lounge') as WorldTheme | 'Den';
const preset = (asked.get('den') ?? 'readingNook') as keyof typeof DEN_PRESETS;
/**
 * A copy, so that nothing done to this room reaches the shared preset.
 */
const den = structuredClone(DEN_PRESETS[preset].data);
const { session, placeOn, stop } = createFakeSession(theme, den, Number(asked.get('delay') ?? 0));
/**
 * The order of these keys is the order of the lines. Hint and status are replaced separately, and
 * an empty one takes no line.
 */
const says = { hint: '', status: '' };
const say = (change: Partial<typeof says>) => {
  Object.assign(says, change);
  words.textContent = Object.values(says).filter(Boolean).join('\n');
};

const prompt = Object.assign(document.createElement('div'), { className: 'prompt', hidden: true });
const stage = document.createElement('div');
stage.style.cssText = 'position:absolute;inset:0';
main.append(stage, prompt);

const scene = createVisitScene({
  container: stage,
  session,
  theme,
  den: { layout: den, photos: [] },
  serverName: 'Sunday Society',
  // User ids in the fake session are the names themselves, so they serve for display and for these
  // comparisons.
  memberInfo: (userId) => ({
    displayName: userId,
    speaking: userId === 'Noa' || userId === 'Kim',
    muted: userId === 'Theo',
    deafened: userId === 'Theo',
    sharingScreen: userId === 'Ida',
  }),
  onStatus: (status) => say({ status }),
  onHint: (hint) => say({ hint }),
  onDenBoard: (board) => say({ hint: `Board ${board}` }),
  onDenMusic: () => say({ hint: 'Music' }),
  onDashboardOpen: () => say({ hint: 'Dashboard' }),
  onDenAction(action, index) {
    say({ hint: `${action} of piece ${index}` });
    // No server sends the effect back, so it is started here. `scene` is still being assigned
    // where this callback is written, which works because it is read only when an action happens,
    // after `createVisitScene` has returned.
    if (action === 'confetti' || action === 'feed') scene.denEffect(action, index);
  },
  onSeatPrompt(offer) {
    prompt.hidden = !offer;
    if (!offer) return;
    prompt.textContent = `E: ${offer.action}`;
    Object.assign(prompt.style, { left: `${offer.x}px`, top: `${offer.y}px` });
  },
});
// Theo has no colour, which tries the optional field as well.
scene.setGameActivities([
  { game: 'Harvest Hollow', players: [{ name: 'Noa', color: '#e08a3c' }, { name: 'Theo' }] },
  { game: 'Turbo Drift', players: [{ name: 'Kim', color: '#e86a5c' }] },
]);

/**
 * Only `behind` leaves first person, and only `above` leaves the following view; an unknown word
 * from the address acts like `eyes`. `seat` also places you, so pressing it twice in a row goes to
 * seat 1 and then on to 3.
 */
function look(view: string) {
  scene.setFirstPerson(view !== 'behind');
  scene.setView(view === 'above' ? 'overview' : 'follow');
  if (view === 'seat') placeOn(Number(asked.get('seat') ?? 1));
}

function button(text: string, press: () => void) {
  // Without this type a button in a form submits it, which would load the page anew.
  const made = Object.assign(document.createElement('button'), { type: 'button', textContent: text });
  made.addEventListener('click', press);
  form.append(made);
}

const rooms = document.createElement('select');
rooms.append(
  ...[...Object.keys(ROOM_LAYOUTS), 'Den'].map((name) => new Option(name, name, false, name === theme)),
);
rooms.addEventListener('change', () => {
  // Loads the page again, so another room starts with a new session and scene. The other choices
  // in the address, such as view and delay, are dropped.
  location.search = `?theme=${rooms.value}`;
});
form.append(rooms);
for (const view of ['eyes', 'behind', 'above', 'seat']) button(view, () => look(view));
button('television', () => scene.setScreenFocus(true));
button('say something', () =>
  scene.showChat('Noa', 'Has anybody seen the film that Theo keeps talking about?'),
);
// The intervals end first, so nothing changes the session any more once the scene is disposed.
button('leave', () => {
  stop();
  scene.dispose();
});
look(asked.get('view') ?? 'eyes');
// Puts them within reach of the browser's console.
Object.assign(globalThis, { scene, session, placeOn });
