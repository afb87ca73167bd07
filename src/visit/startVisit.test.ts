/*
 * Runs startVisit against a mocked scene and session, and reads the outcome from the visit store,
 * the callbacks and the page. The scene mock stands in for drawing, while the session mock keeps
 * the visit's callbacks so that a test can play the part of the server. Since a scene arrives only
 * after a while, tests that need one wait for it in the store. The stores outlive a test, so each
 * visit is ended and some state is set back by hand.
 */
import { expect, test, vi } from 'vitest';
import { useRoomStore } from '@/core/rooms/roomStore';
import type { RoomTheme } from '@/core/wire/servers';
import type { VisitScene, VisitSceneOptions } from '@/rooms/scene/visitScene';
import { useVoiceStore } from '@/voice/voiceStore';
import { startVisit } from './startVisit';
import { useVisitStore } from './visitStore';

/**
 * vi.mock is lifted above the imports, so what its factories use has to be lifted with it.
 */
const { createVisitScene, session } = vi.hoisted(() => ({
  createVisitScene: vi.fn(),
  session: { exit: () => {}, onNewChat: (_: object) => {} },
}));
vi.mock('@/rooms/scene/createVisitScene', () => ({ createVisitScene }));
vi.mock('@/rooms/session/visitSession', () => ({
  VisitSession: class {
    connection = { on() {} };
    /**
     * Copies the callbacks into the shared object, where session.exit and session.onNewChat then
     * reach the visit made last.
     */
    constructor(callbacks: typeof session) {
      Object.assign(session, callbacks);
    }
    async start() {}
    async stop() {}
    forgetPlace() {}
  },
}));

test('after a theme that can’t be drawn, or changes before it is, the next one shows', async () => {
  const container = document.createElement('div');
  // Holds the onReady of the newest scene; calling it says that this room has been drawn.
  let showRoom = () => {};
  createVisitScene.mockImplementation(({ theme, onReady = () => {} }: VisitSceneOptions) => {
    // Cinema fails before a canvas is added, so it leaves nothing in the container.
    if (theme === 'Cinema') throw new Error('No memory is left.');
    const canvas = document.createElement('canvas');
    container.append(canvas);
    showRoom = onReady;
    const quiet = { setView() {}, focus() {}, snapshot: async () => null };
    // Disposing removes the canvas, which lets the count at the end tell whether older rooms have
    // gone.
    return { ...quiet, dispose: () => canvas.remove() } as unknown as VisitScene;
  });
  const visit = startVisit({
    ...{ channelId: 'room', userId: 'me', theme: 'Lounge', container },
    ...{ den: () => null, sceneOptions: () => ({}) as never, onExit() {} },
  });
  await vi.waitFor(() => expect(useVisitStore.getState().scene).toBeTruthy());
  showRoom();

  // From here on, delays in the change of theme pass only when the test runs the timers.
  vi.useFakeTimers();
  const drawn = (theme: RoomTheme) => visit.setTheme(theme).then(() => useVisitStore.getState());
  expect((await drawn('Cinema')).themeError).toBe('No memory is left.');
  // showRoom isn't called for Campfire, so the next theme replaces a room that was never ready.
  await drawn('Campfire');
  expect(await drawn('GameRoom')).toMatchObject({ themeError: null, scene: expect.anything() });
  // By now this is GameRoom's onReady, as its scene was created last.
  showRoom();
  vi.runAllTimers();
  // Only the room itself: a still picture of the last one would lie over it.
  expect(container.children).toHaveLength(1);
  visit.end();
});

test.each(['input', 'div'])(
  'a room that opens late takes the keyboard from no text field: %s',
  async (kind) => {
    const focus = vi.fn();
    createVisitScene.mockReturnValue({ setView() {}, focus, dispose() {} });
    const place = document.body.appendChild(document.createElement(kind));
    // Makes the div focusable too, so the two cases differ only in whether somebody could be
    // typing there.
    place.tabIndex = 0;
    place.focus();
    const visit = startVisit({
      ...{ channelId: 'room', userId: 'me', theme: 'Lounge', container: document.createElement('div') },
      ...{ den: () => null, sceneOptions: () => ({}) as never, onExit() {} },
    });
    await vi.waitFor(() => expect(useVisitStore.getState().scene).toBeTruthy());
    // The div gives up the keyboard to the room, the input keeps it.
    expect(focus).toHaveBeenCalledTimes(kind === 'input' ? 0 : 1);
    visit.end();
    place.remove();
  },
);

test('whoever has turned a room’s sounds off hears none in the next one', () => {
  const enter = () =>
    startVisit({
      ...{ channelId: 'room', userId: 'me', theme: 'Lounge', container: document.createElement('div') },
      ...{ den: () => null, sceneOptions: () => ({}) as never, onExit() {} },
    });
  const first = enter();
  // One value should last into the next visit and one shouldn't: the menu is closed again, the
  // sounds stay off.
  useVisitStore.setState({ soundsOn: false, menu: 'people' });
  first.end();
  const second = enter();
  expect(useVisitStore.getState()).toMatchObject({ soundsOn: false, menu: null });
  second.end();
  // The store is shared, so later tests would start without sounds.
  useVisitStore.setState({ soundsOn: true });
});

test('whoever may stay when voice has gone elsewhere is asked once', () => {
  const onExit = vi.fn();
  const visit = startVisit({
    ...{ channelId: 'den', userId: 'me', theme: 'Den', container: document.createElement('div') },
    ...{ den: () => null, sceneOptions: () => ({}) as never, onExit },
  });
  // Voice is in the Den, then moves to another channel, then changes without moving. Only the move
  // may ask, and the mute after it mustn't ask again.
  for (const voice of [{ channelId: 'den' }, { channelId: 'camp' }, { muted: true }])
    useVoiceStore.setState(voice);
  expect(onExit).toHaveBeenCalledTimes(1);
  visit.end();
});

test('whoever hangs up while a Den still opens is not in it', async () => {
  createVisitScene.mockReturnValue({ setView() {}, focus() {}, dispose() {} });
  // Set before the visit starts, so there is no later change of channel for it to notice; it has
  // to look for itself once the Den opens.
  useVoiceStore.setState({ channelId: null });
  const onExit = vi.fn();
  const visit = startVisit({
    ...{ channelId: 'den', userId: 'me', theme: 'Den', container: document.createElement('div') },
    ...{ den: () => null, sceneOptions: () => ({}) as never, onExit },
  });
  await vi.waitFor(() => expect(onExit).toHaveBeenCalledTimes(1));
  visit.end();
});

// Each press can be heard twice, as a click and as a keydown. The first press always counts 2;
// after the room ends, the second adds nothing, only Enter, or both, which makes 2, 3 or 4.
test.each([
  ['in a room that others end just then goes to nothing below, though it was for a field', false, false, 2],
  ['in such a room goes to nothing below, but Enter to whoever writes over it', false, true, 3],
  ['over a room that others end just then goes on to be heard', true, false, 4],
])('a press %s', (_, isCovered, isOver, times) => {
  // Later each time, as what the last room settles does so for a while.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000 * times);
  const room = document.body.appendChild(document.createElement('div'));
  room.className = 'lounge-overlay';
  // An inert room is one with something over it, where a press was never meant for the room.
  room.toggleAttribute('inert', isCovered);
  const visit = startVisit({
    ...{ channelId: 'den', userId: 'me', theme: 'Den', container: document.createElement('div') },
    ...{ den: () => null, sceneOptions: () => ({}) as never, onExit() {} },
  });
  const below = document.body.appendChild(document.createElement('input'));
  // Decides who is writing as the room ends: somebody in the field over it, or somebody in the
  // room's own field.
  (isOver ? below : room.appendChild(document.createElement('input'))).focus();
  const heard = vi.fn();
  for (const type of ['click', 'keydown']) below.addEventListener(type, heard);
  const press = () => {
    for (const type of ['pointerdown', 'click']) below.dispatchEvent(new MouseEvent(type, { bubbles: true }));
    below.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  };
  press();
  // Ends the room as if the others had done it, between two presses that are otherwise the same.
  session.exit();
  press();
  expect(heard).toHaveBeenCalledTimes(times);
  below.remove();
  room.remove();
  visit.end();
});

test('words over a head in the picture count as seen by whoever looks at the room', async () => {
  // showChat returning true says that the scene has shown the words over a head.
  createVisitScene.mockReturnValue({ setView() {}, focus() {}, dispose() {}, showChat: () => true });
  const visit = startVisit({
    ...{ channelId: 'room', userId: 'me', theme: 'Lounge', container: document.createElement('div') },
    ...{ den: () => null, sceneOptions: () => ({}) as never, onExit() {} },
  });
  await vi.waitFor(() => expect(useVisitStore.getState().scene).toBeTruthy());
  window.dispatchEvent(new Event('focus'));
  // The same message comes twice. With the tablet closed it counts as seen and unseenId stays
  // null; with the tablet open the picture is covered, so its id, 1, is kept.
  for (const tabletOpen of [false, true]) {
    useRoomStore.setState({ tabletOpen });
    session.onNewChat({ id: 1, userId: 'other', content: 'Sit down' });
    expect(useVisitStore.getState().unseenId).toBe(tabletOpen ? 1 : null);
  }
  visit.end();
});
