/*
 * Drives the whole Den editor through pointer, keyboard and browser events, inside a small parent
 * that keeps the working copy as the surrounding room would. open() renders it and hands back a
 * record whose den follows each render, so assertions read the layout from there after the events.
 * All elements report the same 120-pixel box, which makes pixel positions translate into metres.
 * Some tests also set module-wide stores or send page events, and such state has to be put back,
 * because unmounting does not reset it.
 */
import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { makeItem } from '@/core/den/presets';
import { sendPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import type { DenLayout } from '@/core/wire/den';
import { useVisitStore } from '@/visit/visitStore';
import { requestLeave } from '../leaveRequest';
import { DenEditor } from './DenEditor';

/**
 * vi.mock is lifted above the imports, so the function that its factory uses has to be created by
 * vi.hoisted, or it would not exist yet.
 */
const { uploadDenImage } = vi.hoisted(() => ({ uploadDenImage: vi.fn() }));
vi.mock('./uploads/uploadDenImage', () => ({ uploadDenImage, PICTURE_TYPES: '' }));

/**
 * Deliberately off the round positions that drags and arrow keys end on in these tests, so an
 * unwanted snap shows up as a changed number.
 */
const SOFA_X = 1.05;
const den: DenLayout = {
  preset: 'cafe',
  wall: '#2f4a44',
  floor: '#8a6446',
  mood: 'warm',
  view: 'forest',
  items: [makeItem('sofa', SOFA_X, 0)],
};

/** Ten pixels to the metre. */
const PLAN = { left: 0, top: 0, width: 120, height: 120 } as DOMRect;

// Runs before each test, so the one that narrows the window does not pass its own matchMedia on to
// the next. With matches true the editor takes its wide layout, where the catalogue has a column
// of its own.
beforeEach(() => {
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  Element.prototype.setPointerCapture = () => undefined;
  Element.prototype.scrollIntoView = () => undefined;
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(PLAN);
});
// Unmounting also ends the editor's subscriptions to leave requests and page events, which would
// otherwise answer in the next test.
afterEach(cleanup);

/**
 * The opening layout serves as both data and before, so the editor starts without unsaved changes.
 * The callbacks are mocks: neither onSave nor onCancel alters the layout, and the work stays
 * unsaved after them.
 */
function open({ saving = false, data: opening = den } = {}) {
  const shown = { den: opening, before: opening, onSave: vi.fn(), onCancel: vi.fn(), closesDen: vi.fn() };
  function RoomView() {
    const [data, setData] = useState(opening);
    // Written on each render. Read shown.den after the events, as a copy taken earlier keeps the
    // old layout.
    shown.den = data;
    return (
      // biome-ignore lint/a11y/noStaticElementInteractions: stands for the room around the editor
      <div onKeyDown={({ key }) => key === 'Escape' && shown.closesDen()}>
        <DenEditor {...shown} data={data} onChange={setData} saving={saving} error="" />
      </div>
    );
  }
  render(<RoomView />);
  return shown;
}

const plan = () => screen.getByRole('application', { name: 'Den floor plan' });
/**
 * Pixel 60 is the middle of the plan, 0 m. So 70 means x = 1 and 80 means x = 2, while the default
 * clientY keeps z at 0.
 */
const pointer = (clientX: number, clientY = 60) => ({ clientX, clientY, isPrimary: true, pointerId: 1 });

/**
 * Presses without releasing. That is enough to select the piece, and the key tests build on it.
 */
function pressSofa() {
  const sofa = plan().querySelector('[data-piece="item"]') as Element;
  fireEvent.pointerDown(sofa, pointer(70));
}

it('leaves a finely placed piece alone when it is only clicked', () => {
  const shown = open();
  pressSofa();
  // Three pixels, or 0.3 m, still count as a click: x must stay 1.05 and not be rounded to a neat
  // position.
  fireEvent.pointerMove(plan(), pointer(73));
  fireEvent.pointerUp(plan(), pointer(73));
  expect(shown.den.items[0]?.x).toBe(SOFA_X);
  pressSofa();
  // Ten pixels are a real drag, and the sofa ends at exactly 2, not at 2.05.
  fireEvent.pointerMove(plan(), pointer(80));
  fireEvent.pointerUp(plan(), pointer(80));
  expect(shown.den.items[0]?.x).toBe(2);
});

it('moves, turns and deletes with keys, and undoes it', () => {
  const shown = open();
  pressSofa();
  for (const key of ['ArrowLeft', 'r']) fireEvent.keyDown(plan(), { key });
  expect(shown.den.items[0]).toMatchObject({ x: 1, rot: 1 });
  fireEvent.keyDown(plan(), { key: 'Delete' });
  expect(shown.den.items).toHaveLength(0);
  // A single undo brings back the opening items, x = 1.05 included: the move, the turn and the
  // deletion, made in one go, are one step here.
  fireEvent.keyDown(plan(), { key: 'z', ctrlKey: true });
  expect(shown.den.items).toEqual(den.items);
});

it('undoes by the place of the key where a layout has no Latin letters, and not what was last written', () => {
  const shown = open();
  pressSofa();
  fireEvent.keyDown(plan(), { key: 'к', code: 'KeyR' });
  expect(shown.den.items[0]).toMatchObject({ rot: 1 });
  // fireEvent returns false once a handler has called preventDefault. True therefore means that
  // the editor left this key to the browser, and false below that it took the key as undo.
  expect(fireEvent.keyDown(plan(), { key: 'ю', code: 'Period', ctrlKey: true })).toBe(true);
  expect(fireEvent.keyDown(plan(), { key: 'я', code: 'KeyZ', ctrlKey: true })).toBe(false);
  expect(shown.den.items).toEqual(den.items);
});

it('undoes by keys from a slider as well, and leaves texts to the browser', () => {
  const shown = open();
  const undo = { key: 'z', ctrlKey: true };
  fireEvent.pointerDown(plan().querySelector('[data-piece="lamp"]') as Element, pointer(60));
  const slider = screen.getByRole('slider');
  fireEvent.change(slider, { target: { value: '2' } });
  // The text field keeps its own undo, so the brightness must still be 2 afterwards. The same keys
  // on the slider take it back.
  expect(fireEvent.keyDown(screen.getByRole('textbox'), undo)).toBe(true);
  expect(shown.den.pendant?.brightness).toBe(2);
  expect(fireEvent.keyDown(slider, undo)).toBe(false);
  // toEqual ignores keys whose value is undefined, so it does not matter whether the pendant is
  // absent or undefined after the undo.
  expect(shown.den).toEqual(den);
});

it('closes the Den by Escape only when nothing else is left to end', () => {
  const shown = open();
  pressSofa();
  // The first Escape only ends the selection and must not bubble up to the room; the second finds
  // nothing to end and gets through.
  fireEvent.keyDown(plan(), { key: 'Escape' });
  expect(shown.closesDen).not.toHaveBeenCalled();
  fireEvent.keyDown(plan(), { key: 'Escape' });
  expect(shown.closesDen).toHaveBeenCalledOnce();
});

it('leaves Escape to a list that is open over the room: outside the field, Backspace would delete the piece', () => {
  const shown = open({ data: { ...den, items: [makeItem('wallLabel', 0, 0)] } });
  fireEvent.pointerDown(plan().querySelector('[data-piece="item"]') as Element, pointer(60));
  const words = screen.getByLabelText('Label text');
  words.focus();
  useVisitStore.setState({ menu: 'invite' });
  fireEvent.keyDown(words, { key: 'Escape' });
  // Put back before the assertions: the store outlives the test, and a failure would otherwise
  // leave the menu open for those that follow.
  useVisitStore.setState({ menu: null });
  expect(shown.closesDen).toHaveBeenCalledOnce();
  expect(document.activeElement).toBe(words);
});

it('asks before changes are lost, and then completes the leave', () => {
  const shown = open();
  const leave = vi.fn();
  const askToLeave = () => act(() => requestLeave(leave));
  /** The browser asks when the event is refused. */
  const reload = () => fireEvent(window, new Event('beforeunload', { cancelable: true }));
  // Without changes nothing is asked, and the leave runs at once.
  askToLeave();
  expect(leave).toHaveBeenCalledOnce();
  expect(reload()).toBe(true);

  pressSofa();
  fireEvent.keyDown(plan(), { key: 'r' });
  expect(reload()).toBe(false);
  askToLeave();
  expect(leave).toHaveBeenCalledOnce();
  const question = screen.getByRole('alertdialog', { name: 'Unsaved changes' });
  // Escape here means "Keep editing". The question stops the event, so the room around it does not
  // close as well.
  fireEvent.keyDown(question, { key: 'Escape' });
  expect(screen.queryByRole('alertdialog')).toBeNull();
  expect(shown.closesDen).not.toHaveBeenCalled();

  askToLeave();
  // Discard calls onCancel and then goes on with the leave, hence the second call. As onCancel is
  // a mock, the turned sofa remains, and the requests below ask again.
  fireEvent.click(screen.getByText('Discard'));
  expect(shown.onCancel).toHaveBeenCalledOnce();
  expect(leave).toHaveBeenCalledTimes(2);

  // Searches within the dialog, because the footer has a button with the same text.
  const answerSave = (isSwitch: boolean) => {
    act(() => requestLeave(leave, isSwitch));
    fireEvent.click(within(screen.getByRole('alertdialog')).getByText('Save room'));
  };
  // Whoever only closes the room sees it saved, and whoever switches rooms goes on.
  answerSave(false);
  expect(shown.onSave).toHaveBeenLastCalledWith(undefined);
  answerSave(true);
  expect(shown.onSave).toHaveBeenLastCalledWith(leave);
  // By the editor's own button as well, which stands there all the while.
  act(() => requestLeave(leave, true));
  // The footer comes before the alerts in the document, so the first match is its button.
  fireEvent.click(screen.getAllByText('Save room')[0] as Element);
  expect(shown.onSave).toHaveBeenLastCalledWith(leave);

  // Whoever takes a call meanwhile is led away by no earlier request.
  act(() => requestLeave(leave, true));
  // The call withdraws the pending request but not the edits; only the question goes away.
  act(() => sendPageEvent('velmora:talk-begins', 'call'));
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

/** A photo for the only board, which is there when the returned function has run. */
function upload() {
  // A placeholder until the promise below is built. Its executor runs synchronously, so the real
  // resolver is in place before the photo is chosen.
  let arrive = (_url: string) => {};
  uploadDenImage.mockReturnValue(
    new Promise((resolve) => {
      arrive = resolve;
    }),
  );
  fireEvent.pointerDown(plan().querySelector('[data-piece="item"]') as Element, pointer(60));
  fireEvent.change(screen.getByLabelText('Add photos'), { target: { files: [new File([], 'sea.png')] } });
  // The async act also waits for the updates that follow the resolved promise.
  return () => act(async () => arrive('/sea.png'));
}
const withBoard = { data: { ...den, items: [makeItem('photoBoard', 0, 0)] } };

it('keeps a photo that is still on its way when somebody wants to leave', async () => {
  const shown = open(withBoard);
  const arrive = upload();
  const leave = vi.fn();
  act(() => requestLeave(leave));
  // The layout has not changed yet, but an upload under way is enough to hold the leave back.
  expect(leave).not.toHaveBeenCalled();
  const question = within(screen.getByRole('alertdialog', { name: 'Unsaved changes' }));
  const save = question.getByRole<HTMLButtonElement>('button', { name: 'Save room' });
  expect(save.disabled).toBe(true);
  await arrive();
  expect(save.disabled).toBe(false);
  expect(shown.den.items[0]?.pins).toEqual([{ imageUrl: '/sea.png' }]);
});

it('leads back into the field after an upload: outside, Backspace would delete the board', async () => {
  open(withBoard);
  const search = screen.getByRole('textbox');
  search.focus();
  const arrive = upload();
  // The field loses the focus for as long as the upload locks the editor, and must get it back by
  // itself.
  expect(document.activeElement).not.toBe(search);
  await arrive();
  expect(document.activeElement).toBe(search);
});

it('leads back into the field after a message on the tablet', () => {
  open();
  screen.getByRole('textbox').focus();
  act(() => useRoomStore.setState({ tabletOpen: true }));
  // Stands outside the React tree, so cleanup would not remove it. It is a textbox too, which is
  // why the search field is looked up by name below.
  const message = document.body.appendChild(document.createElement('textarea'));
  message.focus();
  act(() => useRoomStore.setState({ tabletOpen: false }));
  expect(document.activeElement).toBe(screen.getByRole('textbox', { name: 'Search items' }));
  message.remove();
});

it('leaves the keyboard with whoever searches as the window grows narrower', () => {
  let isWide = true;
  const turns = new Set<() => void>();
  const list = {
    addEventListener: (_: string, turn: () => void) => turns.add(turn),
    removeEventListener() {},
  };
  // Each call takes isWide as it is at that moment. An object handed out earlier keeps its old
  // value, so the change is seen only by asking again.
  vi.stubGlobal('matchMedia', () => ({ ...list, matches: isWide }));
  open();
  screen.getByRole('textbox').focus();
  isWide = false;
  act(() => {
    for (const turn of turns) turn();
  });
  // Looked up anew: the catalogue moves to another place in the tree, so its field is a new
  // element.
  expect(document.activeElement).toBe(screen.getByRole('textbox'));
});

it('takes no more edits while it saves', () => {
  const shown = open({ saving: true });
  pressSofa();
  fireEvent.keyDown(plan(), { key: 'Delete' });
  // toBe compares identity, so even an equal copy passed to onChange would fail here.
  expect(shown.den).toBe(den);
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Saving...' }).disabled).toBe(true);
});
