/*
 * Works the character editor in jsdom as a person would, through its tabs, radios and buttons,
 * with a stub for the 3D stage and mocked requests. Results are read from the status line, from
 * what is checked or focused, and from the look last handed to `stage.setAppearance`. The editor
 * has two parts that load on their own, the saved character and the stage, and several tests make
 * one of them fail or come late. Others close and reopen the panel, where it matters what state
 * the stores are in at the moment of closing.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createCharacterPreview } from '@/characters/stage/createCharacterPreview';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { onPageEvent, sendPageEvent } from '@/core/pageEvents';
import { keptText } from '@/core/state/keptTexts';
import { DRAFTS_KEY, tabValues } from '@/core/state/storedValues';
import { clearWindows } from '@/core/ui/leaveWindows';
import { SettingsWindow } from '@/core/ui/settings/SettingsWindow';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import type { CurrentUser } from '@/core/wire/people';
import { CharacterPanel } from './CharacterPanel';

// Vitest hoists these calls above the imports, so the `createCharacterPreview` imported here is
// the mock already.
vi.mock('@/characters/stage/createCharacterPreview');
vi.mock('@/characters/nameTag/drawNameTag');

/**
 * One object serves all tests, which is why a test that counts calls has to clear them first.
 */
const stage = {
  setAppearance: vi.fn(),
  setPose: vi.fn(),
  wave: vi.fn(),
  emote: vi.fn(),
  lookAt: vi.fn(),
  setPaused: vi.fn(),
  setAutoRotate: vi.fn(),
  setBackdrop: vi.fn(),
  setLighting: vi.fn(),
  zoom: vi.fn(),
  snapshot: vi.fn(),
  // These never settle, so no late picture changes the page in the middle of a test.
  thumbnail: () => new Promise<string>(() => undefined),
  petThumbnail: () => new Promise<string>(() => undefined),
  dispose: vi.fn(),
};

beforeEach(() => {
  // jsdom lays nothing out, so it has no observer of what is in view.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  vi.mocked(createCharacterPreview).mockResolvedValue(stage);
  // An empty answer stands for the usual look. Tests that need another one override it before they
  // open the editor.
  vi.spyOn(api, 'character').mockResolvedValue({});
});
afterEach(() => {
  // Unmounting comes first, so that whatever the closing editor still stores is cleared as well.
  cleanup();
  localStorage.clear();
});

const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
const press = (element: HTMLElement) => fireEvent.click(element);
const pick = (name: string) => press(screen.getByRole('radio', { name }));
const open = (tab: string) => press(screen.getByRole('tab', { name: tab }));
/**
 * The page can hold several status elements; the last one is what these tests read.
 */
const status = () => screen.getAllByRole('status').at(-1)?.textContent;

async function openEditor() {
  render(<CharacterPanel />, { wrapper: WindowStoresProvider });
  // The tabs come with the character, the loading text goes with the stage. Waiting for only one
  // of them would let a test start on a half-loaded editor.
  await screen.findByRole('tab', { name: 'Style' });
  await waitFor(() => expect(screen.queryByText('Loading 3D models...')).toBeNull());
}

/** It comes with a colour that suits it. */
const CROWNED = normaliseAppearance({ headItem: 5, headColor: '#e8404c' });

test.each([
  ['closes the settings', 'All changes saved', null],
  ['loses their session', 'Unsaved changes', 'Your session expired.'],
])('whoever %s in the middle of a change is told “%s” next time', async (_, found, error) => {
  await openEditor();
  open('Wear');
  pick('Crown');
  // Has to be set before `cleanup`: the editor keeps the change if a session error stands while it
  // closes, and drops it otherwise. It is cleared again before the second opening.
  useAuthStore.setState({ error });
  cleanup();
  useAuthStore.setState({ error: null });
  await openEditor();
  expect(status()).toBe(found);
});

test('changes that were left are taken up also once a lost line is back', async () => {
  await openEditor();
  open('Wear');
  pick('Crown');
  useAuthStore.setState({ error: 'Your session expired.' });
  cleanup();
  useAuthStore.setState({ error: null });
  // Fails only once. The refresh event below sets off another request, which gets the empty answer
  // from `beforeEach`, and only then can the kept change be laid over it.
  vi.mocked(api.character).mockRejectedValueOnce(new TypeError('Failed to fetch'));
  render(<CharacterPanel />, { wrapper: WindowStoresProvider });
  await screen.findByText('Cannot reach the Velmora server.');
  act(() => sendPageEvent('velmora:character-refresh'));
  await screen.findByRole('tab', { name: 'Style' });
  expect(status()).toBe('Unsaved changes');
});

test('a copy of the tab does not go on with a change that ended with the settings', async () => {
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  keptText('');
  useAuthStore.setState({ user: null });
  await openEditor();
  open('Wear');
  pick('Crown');
  // Leaving the page writes the draft into the tab's storage, which a copied tab takes along.
  // Closing the editor in the ordinary way must take it out again.
  window.dispatchEvent(new Event('pagehide'));
  expect(tabValues.read(DRAFTS_KEY)).toContain('headItem');
  cleanup();
  expect(tabValues.read(DRAFTS_KEY)).not.toContain('headItem');
});

test('a look is changed, saved, undone and brought back', async () => {
  // The server answers with the look just as it was sent.
  const save = vi.spyOn(api, 'saveCharacter').mockImplementation(async (look) => look);
  const heard = vi.fn();
  const stopListening = onPageEvent('velmora:character-saved', heard);
  await openEditor();
  expect([status(), button('Save character').disabled]).toEqual(['All changes saved', true]);

  open('Wear');
  pick('Crown');
  expect(status()).toBe('Unsaved changes');
  await act(async () => press(button('Save character')));
  expect(status()).toBe('Character saved to your account.');
  expect(save.mock.calls[0]?.[0]).toEqual(CROWNED);
  expect(heard).toHaveBeenCalledWith(CROWNED);

  // Picking what is worn already is no change: the status stays, and no step is added, so a single
  // Undo leads back to before the crown.
  pick('Crown');
  expect(status()).toBe('Character saved to your account.');
  press(button('Undo'));
  expect(status()).toBe('Unsaved changes');
  press(button('Redo'));
  expect(status()).toBe('All changes saved');
  open('Style');
  press(screen.getByRole('radio', { name: /^Anime/ }));
  // The first Undo takes back the family and the second the crown, so one Redo brings back the
  // crown alone.
  press(button('Undo'));
  press(button('Undo'));
  press(button('Redo'));
  await waitFor(() => expect(stage.setAppearance).toHaveBeenLastCalledWith(CROWNED));
  stopListening();
});

test('a saved look can be undone, also when the news of it comes before the answer', async () => {
  // Sends the news first and then waits for a timer, so that the reload it causes can finish
  // before the save is answered. The step before the crown must survive that.
  vi.spyOn(api, 'saveCharacter').mockImplementation(async (look) => {
    vi.mocked(api.character).mockResolvedValue(look);
    sendPageEvent('velmora:character-refresh');
    await new Promise((done) => setTimeout(done));
    return look;
  });
  await openEditor();
  open('Wear');
  pick('Crown');
  press(button('Save character'));
  await waitFor(() => expect(status()).toBe('Character saved to your account.'));
  press(button('Undo'));
  expect(status()).toBe('Unsaved changes');
});

test('what another device saves meanwhile stays, whatever is undone and saved here', async () => {
  const save = vi.spyOn(api, 'saveCharacter').mockImplementation(async (look) => look);
  await openEditor();
  open('Wear');
  pick('Crown');
  vi.mocked(api.character).mockResolvedValue({ pet: 1 });
  act(() => sendPageEvent('velmora:character-refresh'));
  // The pet from elsewhere joins the crown that is not saved yet. Undo then takes off the crown
  // only, because a step covers what was changed here and not the whole look.
  await waitFor(() => expect(stage.setAppearance).toHaveBeenLastCalledWith({ ...CROWNED, pet: 1 }));
  press(button('Undo'));
  await waitFor(() => expect(stage.setAppearance).toHaveBeenLastCalledWith(normaliseAppearance({ pet: 1 })));
  press(button('Redo'));

  // Nobody told this page of the scarf.
  vi.mocked(api.character).mockResolvedValue({ pet: 1, backItem: 2 });
  // Saving has to fetch the character again first, or it would overwrite the scarf. What is sent
  // holds the crown from here and the pet and scarf from there.
  await act(async () => press(button('Save character')));
  expect(save).toHaveBeenCalledExactlyOnceWith({ ...CROWNED, pet: 1, backItem: 2 });
});

test('a thing brings its own colour, and takes it along, but not one that was picked', async () => {
  await openEditor();
  const colour = (hex: string) => screen.getByRole<HTMLElement>('radio', { name: `head colour ${hex}` });
  open('Wear');
  // The beanie brings `#e8604c`, and None takes it away again, so the straw hat must not come in
  // it.
  for (const name of ['Beanie', 'None', 'Straw hat']) pick(name);
  expect(colour('#e8604c').ariaChecked).toBe('false');

  // The colour of things that come without one, and then one that the beanie would have come in.
  for (const hex of ['#f2a7c3', '#e8604c']) {
    press(colour(hex));
    // Both colours are also ones that a thing brings by itself, so comparing with the table is not
    // enough: the editor must remember that they were picked. The second press on Beanie checks
    // that choosing the worn thing again does not lose this.
    for (const name of ['Beanie', 'Beanie', 'None', 'Straw hat']) pick(name);
    expect(colour(hex).ariaChecked).toBe('true');
  }
});

test('a signature emote is played by the figure that stands there', async () => {
  await openEditor();
  open('Motion');
  await waitFor(() => expect(stage.setAppearance).toHaveBeenCalled());
  // Forgets the calls made while opening, so that the last check sees only what the emote causes.
  stage.setAppearance.mockClear();
  press(screen.getAllByRole('img', { name: 'Dance' })[0] as HTMLElement);
  expect(stage.emote).toHaveBeenCalledWith('dance');
  // Waits one frame, in case a new look would reach the stage only then.
  await act(() => new Promise((done) => requestAnimationFrame(done)));
  expect(stage.setAppearance).not.toHaveBeenCalled();
});

test.each([
  ['', 'Delete Outfit 2'],
  ['Party', 'Delete Party'],
])('a double click deletes one of two outfits with the same look, named "%s"', async (value, left) => {
  await openEditor();
  open('Wardrobe');
  // Both outfits have the same look and, in the second case, the same name, so neither can tell
  // them apart in the list.
  for (let n = 0; n < 2; n++) {
    fireEvent.change(screen.getByLabelText('Outfit name'), { target: { value } });
    press(button('Save current look'));
  }
  const [first] = screen.getAllByRole('button', { name: /^Delete / });
  press(first as HTMLElement);
  // Else the second click would hit the same button, which is the other outfit's by then.
  expect(first?.isConnected).toBe(false);
  // `getByRole` fails when two buttons match, so for Party this also shows that one of the two is
  // gone.
  expect(button(left).isConnected).toBe(true);
});

test('a failed part is tried again without touching the other', async () => {
  // Only the first stage fails; the retry gets the one from `beforeEach`. Meanwhile things can be
  // picked but not saved.
  vi.mocked(createCharacterPreview).mockRejectedValueOnce(new Error('No 3D here'));
  render(<CharacterPanel />, { wrapper: WindowStoresProvider });
  await screen.findByText('No 3D here');
  open('Wear');
  pick('Crown');
  expect(button('Save character').disabled).toBe(true);

  press(button('Retry loading'));
  await waitFor(() => expect(button('Save character').disabled).toBe(false));
  // The character was loaded the first time, so the retry must not request it again. The crown
  // picked in between stays on.
  expect(api.character).toHaveBeenCalledTimes(1);
  expect(screen.getByRole<HTMLElement>('radio', { name: 'Crown' }).ariaChecked).toBe('true');
});

test('the look stays when saving it fails', async () => {
  vi.spyOn(api, 'saveCharacter').mockRejectedValue(new Error('The server is full'));
  await openEditor();
  open('Hold');
  pick('Mug');
  await act(async () => press(button('Save character')));
  expect(screen.getByRole('alert').textContent).toBe('The server is full');
  // Save stays enabled, so the person can try again with the same change.
  expect([status(), button('Save character').disabled]).toEqual(['Unsaved changes', false]);
});

test('the keyboard goes on to the tab that a choice opens', async () => {
  await openEditor();
  const anime = screen.getByRole('radio', { name: /^Anime/ });
  anime.focus();
  // The choice moves on to another tab. Without a new place for the focus, someone using the
  // keyboard would lose theirs.
  press(anime);
  expect(document.activeElement).toBe(screen.getByRole('tab', { name: 'Body & outfit' }));
});

test('a tab that a family lacks comes back with the family', async () => {
  vi.mocked(api.character).mockResolvedValue({ family: 'studio', pet: 1 });
  await openEditor();
  open('Body shape');
  // The default family has no such tab, so the selection falls back to Style. Undo brings back the
  // family and the selected tab with it.
  press(button('Reset to default'));
  expect(screen.getByRole('tab', { selected: true }).textContent).toBe('Style');
  press(button('Undo'));
  expect(screen.getByRole('tab', { selected: true }).textContent).toBe('Body shape');
});

test('the name of a pet may hold blanks, and is tidied afterwards', async () => {
  vi.mocked(api.character).mockResolvedValue({ pet: 1 });
  await openEditor();
  open('Pet');
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: 'Name' });
  // A blank at the end has to survive typing, or no second word could follow it. The `<` is
  // dropped at once, the last blank only when the field is left. One Undo then takes back all
  // three inputs.
  for (const value of ['Mr', 'Mr ', 'Mr <Fluff ']) fireEvent.input(field, { target: { value } });
  expect(field.value).toBe('Mr Fluff ');
  fireEvent.blur(field);
  expect(field.value).toBe('Mr Fluff');
  press(button('Undo'));
  expect(field.value).toBe('');

  // A press on a button leaves the keyboard in the field.
  fireEvent.input(field, { target: { value: 'Rex' } });
  // The field still has the focus here, and must follow the undone look all the same.
  press(button('Undo'));
  expect(field.value).toBe('');
});

/**
 * Puts the panel into a real settings window with a spy as `onClose`, so that a test can see
 * whether `clearWindows` closes it. It waits for the character only, not for the stage.
 */
async function openInWindow() {
  const close = vi.fn();
  render(
    <SettingsWindow label="Settings" mark="settings-overlay" onClose={close} nav={null}>
      <CharacterPanel />
    </SettingsWindow>,
    { wrapper: WindowStoresProvider },
  );
  await screen.findByRole('tab', { name: 'Style' });
  return close;
}

test('an accepted call leaves the editor open over the half-typed name of an outfit', async () => {
  const close = await openInWindow();
  open('Wardrobe');
  const type = (value: string) =>
    fireEvent.change(screen.getByLabelText('Outfit name'), { target: { value } });
  type('Sun');
  // The hat may still be missing.
  open('Wear');
  // The name field is on a tab that is not open now, yet what was typed there must still hold the
  // window.
  clearWindows();
  expect(close).not.toHaveBeenCalled();
  open('Wardrobe');
  type('');
  clearWindows();
  expect(close).toHaveBeenCalledOnce();
});

test('an accepted call leaves a photo open until it has been downloaded', async () => {
  stage.snapshot.mockReturnValue('#photo');
  const close = await openInWindow();
  // Photos need the stage, which `openInWindow` does not wait for.
  await waitFor(() => expect(button('Take photo').disabled).toBe(false));
  press(button('Take photo'));
  clearWindows();
  expect(close).not.toHaveBeenCalled();
  // Once downloaded, the photo no longer holds the window open.
  press(screen.getByRole('link', { name: 'Download PNG' }));
  clearWindows();
  expect(close).toHaveBeenCalledOnce();
});

test('what was tried on is taken off when its card goes away', async () => {
  await openEditor();
  fireEvent.pointerMove(screen.getByRole('radio', { name: /^Cute/ }));
  await waitFor(() =>
    expect(stage.setAppearance).toHaveBeenLastCalledWith(normaliseAppearance({ family: 'cute' })),
  );
  // The card vanishes with its tab while the pointer is still over it, so taking the look off
  // cannot depend on the pointer leaving.
  open('Wear');
  await waitFor(() => expect(stage.setAppearance).toHaveBeenLastCalledWith(normaliseAppearance()));
});

test('a stage that arrives after the editor has closed is put away', async () => {
  // Replaced by the promise's own `resolve` as soon as the promise is made, which lets the test
  // decide when the stage arrives.
  let arrive = (_: typeof stage) => {};
  vi.mocked(createCharacterPreview).mockReturnValue(
    new Promise((resolve) => {
      arrive = resolve;
    }),
  );
  const { unmount } = render(<CharacterPanel />, { wrapper: WindowStoresProvider });
  // The stage must have been requested before the unmount, or there would be nothing left to
  // arrive. Afterwards no component holds it, so it has to be disposed of on arrival.
  await waitFor(() => expect(createCharacterPreview).toHaveBeenCalled());
  unmount();
  arrive(stage);
  await waitFor(() => expect(stage.dispose).toHaveBeenCalled());
});
