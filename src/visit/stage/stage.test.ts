/*
 * Checks what surrounds the drawn room: sound by distance, shared screens on the television, video
 * feeds, the keyboard, and where the television's controls stand. The tests of shared screens
 * drive the voice store and read the visit store. New screens are followed at once, but a change
 * in what is watched only in a microtask, so a test of that awaits a resolved promise before it
 * looks. The voice and visit stores are reset before each test; the settings and running clips are
 * not, so whoever changes those puts them back.
 */
import { fireEvent, renderHook } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { ClipRecorder } from '@/voice/clips/clipRecorder';
import { useRunningClips } from '@/voice/clips/runningClips';
import { useVoiceStore } from '@/voice/voiceStore';
import { resetVisit, useVisitStore } from '../visitStore';
import { placeTvControls } from './placeTvControls';
import { crowdGain, musicGain } from './proximityVoice';
import { followRoomScreens } from './roomScreens';
import { useSceneFeeds } from './useSceneFeeds';
import { useSceneSwitches } from './useSceneSwitches';

beforeEach(() => {
  resetVisit();
  useVoiceStore.setState(useVoiceStore.getInitialState(), true);
});

// At 6 m, half of the way from 2 to 10 is behind: 1 - 0.65 × 0.5 = 0.675. Beyond 10 m the share
// stays at 1, and the gain at 0.35.
test.each([
  [0, 1],
  [2, 1],
  [6, 0.675],
  [10, 0.35],
  [40, 0.35],
])('somebody %d m away is heard at %d', (distance, gain) => {
  expect(crowdGain(distance)).toBeCloseTo(gain);
});

test('music fades almost to nothing, and never rises again', () => {
  // At 9 m, 7 of 14 metres are left behind: 0.5 squared is 0.25. At 16 m the square reaches 0 and
  // the floor of 0.06 takes over.
  expect([2, 9, 16, 40].map(musicGain)).toEqual([1, 0.25, 0.06, 0.06]);
});

const screenOf = (id: string) => ({ id }) as MediaStream;
/**
 * Replaces all peers and streams, so an id left out has lost both its screen and its person. An id
 * named again comes in a new stream object, as after a repaired connection.
 */
const share = (...ids: string[]) =>
  useVoiceStore.setState({
    peers: Object.fromEntries(
      ids.map((id) => [id, { userId: `user ${id}`, muted: false, deafened: false, speaking: false }]),
    ),
    screenStreams: Object.fromEntries(ids.map((id) => [id, screenOf(id)])),
  });
const shown = () => useVisitStore.getState().shownScreen?.stream.id;

test('a new screen goes on the television by itself, unless one is on; a stop holds until the next', () => {
  const screens = followRoomScreens('ada');
  share('1');
  expect(shown()).toBe('1');
  share('1', '2');
  expect(shown()).toBe('1');
  share('2');
  expect(shown()).toBe('2');
  screens.stop();
  // Only 2 was there at the stop and is declined, so 3 may go on.
  share('2', '3');
  expect(shown()).toBe('3');
  screens.stop();
  share('2');
  expect(shown()).toBeUndefined();
  // Their line is lost for a while.
  share();
  // While the line was lost, the person was missing from the peers too. That does not count as an
  // end, so 2 stays declined.
  share('2');
  expect(shown()).toBeUndefined();
  // The same person shares anew, under the same id.
  useVoiceStore.setState({ screenStreams: {} });
  // This time the stream went while its person stayed among the peers, which ended the share and
  // lifted the refusal.
  share('2');
  expect(shown()).toBe('2');
  screens.dispose();
});

test('nobody’s screen goes on the television whose video the person has disabled', () => {
  const { toggleUserVideo } = useSettingsStore.getState();
  toggleUserVideo('user 1');
  const screens = followRoomScreens('ada');
  share('1');
  expect(shown()).toBeUndefined();
  toggleUserVideo('user 1');
  expect(shown()).toBe('1');
  toggleUserVideo('user 1');
  expect(shown()).toBeUndefined();
  // The settings are not reset between tests, so this fourth toggle shows the person again for
  // those that follow.
  toggleUserVideo('user 1');
  screens.dispose();
});

test.each([
  ['is watched if it was before', true, false, true],
  ['is watched if clips of it are kept', false, true, true],
  ['is left otherwise', false, false, false],
])('after the visit a screen %s', (_, isWatched, hasClips, staysWatched) => {
  const watched = () => useVoiceStore.getState().watchedScreenIds;
  useVoiceStore.setState({
    watchedScreenIds: isWatched ? ['1'] : [],
    // These two keep the list of watched screens by themselves, so the test can read from it what
    // the television turned on and off.
    watchScreenAudio: (id) => useVoiceStore.setState({ watchedScreenIds: [id] }),
    unwatchScreenAudio: () => useVoiceStore.setState({ watchedScreenIds: [] }),
  });
  share('1');
  const screens = followRoomScreens('ada');
  expect(watched()).toEqual(['1']);
  // Running clips are looked up by the stream's id, here the key 1. They have to be there before
  // the disposal, which then leaves the screen watched.
  useRunningClips.setState(hasClips ? { 1: {} as ClipRecorder } : {}, true);
  screens.dispose();
  expect(watched()).toEqual(staysWatched ? ['1'] : []);
  useRunningClips.setState({}, true);
});

test('a screen that is watched no more on the tablet leaves the television, and comes back with it', async () => {
  const watch = (...watchedScreenIds: string[]) => useVoiceStore.setState({ watchedScreenIds });
  const watched = () => useVoiceStore.getState().watchedScreenIds;
  useVoiceStore.setState({
    watchScreenAudio: (id) => watch(...watched(), id),
    unwatchScreenAudio: (id) => watch(...watched().filter((one) => one !== id)),
  });
  share('1', '2');
  const screens = followRoomScreens('ada');
  // Its owner ends the first one.
  watch();
  // Comes before the microtask of the line above. Handled at once, that change would find 1 shown
  // but unwatched and stop the television, declining 2 as well. Later, it finds 2 shown and leaves
  // it.
  share('2');
  await Promise.resolve();
  expect(shown()).toBe('2');
  watch();
  await Promise.resolve();
  expect(shown()).toBeUndefined();
  // The stop had declined 2, but a screen that somebody begins to watch is shown regardless.
  watch('2');
  await Promise.resolve();
  expect(shown()).toBe('2');
  // Of two that are watched, the other one goes on, and can be heard.
  share('2', '3');
  watch('2', '3');
  await Promise.resolve();
  watch('3');
  await Promise.resolve();
  expect(shown()).toBe('3');
  screens.dispose();
  // So does one that was watched before the visit, and none is heard once the television is to show none.
  share('1', '2', '3');
  watch('2', '3');
  const next = followRoomScreens('ada');
  // 1 comes first in the list, but a screen that is already watched goes before it.
  expect(shown()).toBe('2');
  // Taking 2 off ends its sound, and the loop after that ends 3, which was never on the
  // television.
  next.stop();
  expect(watched()).toEqual([]);
  next.dispose();
});

test('other people’s pictures are sent for as long as the room shows them', () => {
  const picture = () => {
    const track = { enabled: false };
    const stream = Object.assign(new EventTarget(), { id: 'picture', getVideoTracks: () => [track] });
    return [track, stream as unknown as MediaStream] as const;
  };
  const [[camera, cameraStream], [screen, stream], [own, selfVideo]] = [picture(), picture(), picture()];
  share('1');
  useVoiceStore.setState({ videoStreams: { 1: cameraStream }, cameraOn: true, selfVideo });
  useVisitStore.setState({ shownScreen: { userId: 'user 1', stream } });

  const { unmount } = renderHook(() => useSceneFeeds('ada', new Map()));
  expect([camera.enabled, screen.enabled]).toEqual([true, true]);
  // Switched on by hand, so that an unmount which turned off every track would be noticed.
  own.enabled = true;
  unmount();
  // What the person sends to others is none of the room's business.
  expect([camera.enabled, screen.enabled, own.enabled]).toEqual([false, false, true]);
});

test('the keyboard stays with the room when the television’s controls are hidden, or with a link that is being written', () => {
  // The tabindex lets the room take the focus from a script; a plain div could not.
  document.body.innerHTML = '<div tabindex="-1"><div><button>Pause</button><form><input></form></div></div>';
  const [room, controls, button, link] = ['div', 'div div', 'button', 'input'].map((one) =>
    document.querySelector<HTMLElement>(one),
  ) as [HTMLElement, HTMLElement, HTMLElement, HTMLElement];
  const hide = () => placeTvControls(controls, { x: 0, y: 0, visible: false }, false);
  link.focus();
  hide();
  // A focused form makes the function return before it touches the style, so the visibility is
  // still empty.
  expect([document.activeElement, controls.style.visibility]).toEqual([link, '']);
  button.focus();
  hide();
  expect([document.activeElement, controls.style.visibility]).toEqual([room, 'hidden']);
});

test('what has the keyboard in a room gets it back at once when a call is answered', () => {
  const room = document.createElement('div');
  room.innerHTML = '<button></button>';
  document.body.append(room);
  const picture = room.querySelector('button');
  const { rerender, unmount } = renderHook((isCalled) => useSceneSwitches({ current: room }, isCalled), {
    initialProps: false,
  });
  picture?.focus();
  rerender(true);
  picture?.blur();
  rerender(false);
  // Nothing is awaited, so the focus has to be back by the time the render returns.
  expect(document.activeElement).toBe(picture);
  unmount();
  room.remove();
});

test.each([
  ['under “Sit here”', { x: 400, y: 290 }, '328px'],
  ['beside it', { x: 600, y: 290 }, '290px'],
  ['below it, at once', { x: 400, y: 340 }, '340px'],
])('the television’s controls, %s, leave it to be pressed', (_, at, top) => {
  document.body.innerHTML = '<div><button class="room-prompt"></button><div></div></div>';
  const [room, prompt, controls] = ['body > div', 'button', 'div > div'].map((one) =>
    document.querySelector<HTMLElement>(one),
  ) as [HTMLElement, HTMLElement, HTMLElement];
  // Nothing is laid out here, so the sizes the function reads have to be given.
  Object.defineProperties(room, { clientWidth: { value: 800 }, clientHeight: { value: 500 } });
  Object.defineProperties(controls, { scrollWidth: { value: 80 }, scrollHeight: { value: 44 } });
  // The prompt spans 282 to 320. With controls 44 tall and a margin of 8, a top between 230 and
  // 328 is in its way: 290 moves to 328, and 340 stays. At x 600 the controls begin at 560, right
  // of the prompt's 456 and the margin.
  prompt.getBoundingClientRect = () => new DOMRect(344, 282, 112, 38);
  placeTvControls(controls, { ...at, visible: true }, false);
  expect(controls.style.top).toBe(top);
});

test.each([
  ['over a film', true, 0],
  ['in the room', false, 400],
])('a press on the television’s controls %s goes nowhere as others queue a video', (_, isFocused, left) => {
  document.body.innerHTML = '<div><div></div></div>';
  const [room, controls] = ['body > div', 'div > div'].map((one) =>
    document.querySelector<HTMLElement>(one),
  ) as [HTMLElement, HTMLElement];
  Object.defineProperties(room, { clientWidth: { value: 390 }, clientHeight: { value: 800 } });
  const place = (tall: number) => {
    // Over a film the height is read from offsetHeight, in the room from scrollHeight. Both are
    // set twice, hence configurable.
    for (const name of ['offsetHeight', 'scrollHeight'])
      Object.defineProperty(controls, name, { value: tall, configurable: true });
    controls.getBoundingClientRect = () => new DOMRect(left, 692 - tall, 374, tall);
    placeTvControls(controls, { x: 200, y: 690, visible: true }, isFocused);
  };
  // True if the press went through: fireEvent gives false once a listener has prevented the
  // default.
  const isTaken = (by: Element) => fireEvent.pointerDown(by, { clientX: left + 50, clientY: 600 });
  place(120);
  expect(isTaken(controls)).toBe(true);
  // The lower edge stays at 692 while the top rises from 572 to 530, so every button may have
  // moved. The first call had no former place to compare with and settled nothing.
  place(162);
  expect(isTaken(controls)).toBe(false);
  // The tablet or a small call may lie over the room.
  expect(isTaken(document.body)).toBe(true);
});
