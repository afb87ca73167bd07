/*
 * Checks who has the keyboard after a press, a closed list, Escape or a slow video in the room.
 * `Room` puts the real overlay hooks, toolbar, television panel and view controls around a bare
 * canvas, and `enter` mounts it with a scene that can do nothing but take the focus. The helpers
 * imitate a browser's presses and keys, and the tests then look at `document.activeElement` or at
 * whether `leaveRoom` was called.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useRef } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { useRoomStore } from '@/core/rooms/roomStore';
import { SelectBox } from '@/core/ui/SelectBox';
import type { PersonSummary } from '@/core/wire/people';
import type { VisitScene } from '@/rooms/scene/visitScene';
import type { RoomVideo } from '@/rooms/session/roomTv';
import type { VisitSession } from '@/rooms/session/visitSession';
import { MiniCall } from '@/voice/call/MiniCall';
import { useOverlayKeys } from '../stage/useOverlayKeys';
import { useSceneSwitches } from '../stage/useSceneSwitches';
import { RoomTvPanel } from '../tv/RoomTvPanel';
import type { VisitProps } from '../Visit';
import { resetVisit, useVisitStore } from '../visitStore';
import { ViewControls } from './ViewControls';
import { VisitToolbar } from './VisitToolbar';

afterEach(cleanup);

/**
 * Holds the resolver of the latest `controlVideo` call, so a test decides when the video has
 * loaded.
 */
let load = () => {};
const tv = { controlVideo: () => new Promise<void>((done) => (load = done)) };
const session = { tv } as unknown as VisitSession;

/**
 * One spy for all tests, so its calls add up until `mockClear`.
 */
const leaveRoom = vi.fn();

/**
 * The editor has to be a direct child of `.lounge-overlay`, since `goOn` looks for it there. The
 * canvas needs its `tabIndex` to take the focus at all.
 */
function Room() {
  const { ref, ...hearing } = useOverlayKeys(leaveRoom);
  useSceneSwitches(ref, false);
  const scene = useVisitStore((state) => state.scene);
  return (
    <div ref={ref} className="lounge-overlay" {...hearing}>
      <canvas tabIndex={0} />
      <input aria-label="chat" />
      <SelectBox label="theme" acts options={[]} value="" onChange={() => undefined} />
      <VisitToolbar {...({ onClose() {} } as unknown as VisitProps)} />
      <div className="lounge-ui">
        <RoomTvPanel {...{ session, scene, usersById: new Map(), isWatching: true, onWatch() {} }} />
      </div>
      <ViewControls visit={useRef(null)} userId="me" usersById={new Map()} />
      <div data-testid="editor" data-keeps-keys tabIndex={-1} />
    </div>
  );
}

/** Gives the room's picture. */
function enter(): HTMLElement {
  // The store outlives the unmounting in `cleanup`, so it is reset before the room is drawn.
  resetVisit();
  const { container } = render(<Room />);
  const canvas = container.querySelector('canvas') as HTMLElement;
  const focus = () => canvas.focus();
  // Whatever is asked of this scene is a function that does nothing, except `focus`, which moves
  // the real focus to the canvas so that the tests can see it.
  const scene = new Proxy({}, { get: (_, name) => (name === 'focus' ? focus : () => undefined) });
  act(() => useVisitStore.setState({ scene: scene as VisitScene }));
  return canvas;
}

/** As a browser does: the press takes the focus, unless somebody holds it back. */
function press(element: HTMLElement): void {
  // `fireEvent` is false when a handler has prevented the mouse press. The focus then stays where
  // it was, and the click still follows.
  if (fireEvent.mouseDown(element)) element.focus();
  fireEvent.click(element);
}
const pressButton = (name: string) => press(screen.getByRole('button', { name }));
/**
 * Goes to whatever has the focus, so what Escape does depends on where the keyboard is at that
 * moment.
 */
const pressEscape = () => fireEvent.keyDown(document.activeElement as Element, { key: 'Escape' });

test.each<[string, () => void]>([
  ['the view', () => pressButton('First person')],
  [
    'an emote',
    () => {
      pressButton('Avatar emotes');
      press(screen.getAllByRole('menuitem')[0] as HTMLElement);
    },
  ],
  [
    'no emote',
    () => {
      pressButton('Avatar emotes');
      pressEscape();
    },
  ],
  [
    'a closed list',
    () => {
      pressButton('Keyboard guide');
      pressEscape();
    },
  ],
  [
    'the tablet',
    () => {
      act(() => useRoomStore.setState({ tabletOpen: true }));
      // Takes the focus away by hand. If the field kept it throughout, the test would say nothing
      // about getting it back.
      (document.activeElement as HTMLElement).blur();
      act(() => useRoomStore.setState({ tabletOpen: false }));
    },
  ],
])('after %s, whoever was writing to the room goes on', (_, happen) => {
  enter();
  const field = screen.getByRole('textbox', { name: 'chat' });
  field.focus();
  happen();
  expect(document.activeElement).toBe(field);
});

test('the keyboard stays in the room when somebody mutes themselves or stops the film by mouse', () => {
  const canvas = enter();
  // A playing video is what gives the panel its pause button and volume slider.
  act(() => useVisitStore.setState({ video: { videoId: 'trainvideo1', playing: true } as RoomVideo }));
  canvas.focus();
  for (const name of ['Mute microphone', 'Pause for everyone']) pressButton(name);
  const volume = screen.getByRole('slider');
  press(volume);
  // `press` sends no release of the mouse, which belongs to dragging a slider.
  fireEvent.mouseUp(volume);
  const other = { displayName: 'Ben' } as PersonSummary;
  render(<MiniCall {...{ tiles: [], other, isPhone: false, box: null, onBox() {} }} />);
  // A name given as a string has to match as a whole, so this is the small call's button and not
  // `Mute microphone` on the toolbar.
  pressButton('Mute');
  expect(document.activeElement).toBe(canvas);
});

test('Tab leads from a room to the small call over it, and back', () => {
  enter();
  const other = { displayName: 'Ben' } as PersonSummary;
  // Rendered apart from the room, so the call lies outside the overlay and Tab has to cross from
  // one to the other.
  render(<MiniCall {...{ tiles: [], other, isPhone: false, box: null, onBox() {} }} />);
  const first = screen.getByRole('textbox', { name: 'chat' });
  first.focus();
  // A key event made by a test moves no focus by itself; the move has to come from a handler.
  // Backwards from the chat field leads to the call's last button, and forwards from there to the
  // field again.
  fireEvent.keyDown(first, { key: 'Tab', shiftKey: true });
  const leave = screen.getByRole('button', { name: 'Leave call' });
  expect(document.activeElement).toBe(leave);
  fireEvent.keyDown(leave, { key: 'Tab' });
  expect(document.activeElement).toBe(first);
});

test('Escape leads out of the room only when it is meant, not by the second half of a press on a list', () => {
  const canvas = enter();
  pressButton('Keyboard guide');
  canvas.focus();
  pressEscape();
  expect(useVisitStore.getState().menu).toBeNull();
  // The first Escape closed the list. This one finds no list open and still does not lead out, as
  // the canvas has not been pressed since.
  pressEscape();
  expect(leaveRoom).not.toHaveBeenCalled();
  // A press on the room itself makes the next Escape count as meant.
  fireEvent.pointerDown(canvas);
  pressEscape();
  expect(leaveRoom).toHaveBeenCalledOnce();
});

test('Escape stays in the room when the shared screen that it was to leave has just ended', () => {
  leaveRoom.mockClear();
  const canvas = enter();
  canvas.focus();
  // With this press alone Escape would lead out, as in the test above; the screen that comes and
  // goes after it is what must prevent that.
  fireEvent.pointerDown(canvas);
  // Two separate `act` calls, so that the effects run for the focused screen before it is gone
  // again.
  act(() => useVisitStore.setState({ tvFocused: true }));
  act(() => useVisitStore.setState({ tvFocused: false }));
  pressEscape();
  expect(leaveRoom).not.toHaveBeenCalled();
});

test.each<[string, () => void]>([
  ['a film', () => useVisitStore.setState({ tvFocused: true })],
  ['an open list', () => useVisitStore.setState({ menu: 'invite' })],
  ['a choice by mouse', () => press(screen.getByRole('combobox', { name: 'theme' }))],
  ['the emotes', () => pressButton('Avatar emotes')],
])('whoever furnishes a Den goes on with that after Escape from %s', (_, happen) => {
  enter();
  // `goOn` looks for the editor only while `decorating` is true; otherwise the canvas would get
  // the keyboard.
  const session = { decorating: true, setTablet() {}, setDecorating() {} } as unknown as VisitSession;
  act(() => useVisitStore.setState({ session }));
  const editor = screen.getByTestId('editor');
  editor.focus();
  act(happen);
  pressEscape();
  expect(document.activeElement).toBe(editor);
});

test('a list leaves the keyboard to the room after a choice by mouse, and has it for who came by keyboard', () => {
  const open = vi.fn();
  HTMLSelectElement.prototype.showPicker = open;
  const canvas = enter();
  const list = screen.getByRole('combobox', { name: 'theme' });
  // Despite its name this is false when the key was held back, and true when the browser would be
  // left to change the choice.
  const choosesAtOnce = () => fireEvent.keyDown(list, { key: 'ArrowDown' });
  // After a choice by mouse the arrow key is held back, the canvas has the focus and no picker
  // opens. After `focus()`, as by keyboard, the same key opens the picker and the list keeps the
  // focus.
  press(list);
  expect(choosesAtOnce()).toBe(false);
  expect(document.activeElement).toBe(canvas);
  expect(open).not.toHaveBeenCalled();
  list.focus();
  expect(choosesAtOnce()).toBe(false);
  expect(document.activeElement).toBe(list);
  expect(open).toHaveBeenCalledOnce();
});

// The null row is somebody who writes nowhere meanwhile; the canvas is to have the keyboard then.
test.each(['chat', null])(
  'a video that loads slowly leaves the keyboard where it is meanwhile: %s',
  async (name) => {
    const canvas = enter();
    pressButton('YouTube / load video');
    const link = screen.getByRole('textbox', { name: /link/ });
    fireEvent.change(link, { target: { value: 'https://youtu.be/trainvideo1' } });
    // Submitting calls `controlVideo`, whose promise stays open until `load()` below, so the focus
    // can move in between.
    await act(async () => fireEvent.submit(link));
    const field = name && screen.getByRole('textbox', { name });
    if (field) field.focus();
    await act(async () => load());
    // The link field is gone by now and cannot hold the focus, so it has to have gone to the chat
    // field or the canvas.
    expect(link.isConnected).toBe(false);
    expect(document.activeElement).toBe(field ?? canvas);
  },
);
