/*
 * Renders a profile overlay over a page with two leave buttons and presses its veil at the spot
 * where each button lies. The first press must reach the direct call's button. The second, after
 * the call's section is gone, must reach nothing, and the profile must stay open throughout.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { PersonSummary } from '@/core/wire/people';
import { ProfileOverlay } from '@/people/profile/ProfileOverlay';
import './muteUnderVeil';

vi.mock('@/core/ui/hooks/useMediaQuery', () => ({ useMediaQuery: () => false }));

test('whoever leaves a call beside a profile goes on with what they write in it', async () => {
  // Never settles, so no late answer changes the profile during the test.
  vi.spyOn(api, 'profileExtras').mockReturnValue(new Promise(() => {}));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  const [leave, disconnect, close] = [vi.fn(), vi.fn(), vi.fn()];
  const sam = { id: 'sam', userName: 'sam', displayName: 'Sam' } as PersonSummary;
  const page = (isInCall: boolean) => (
    <>
      {isInCall && (
        <section data-closable>
          <button type="button" aria-label="Leave direct call" onClick={leave} />
        </section>
      )}
      <button type="button" aria-label="Disconnect" onClick={disconnect} />
      <ProfileOverlay person={sam} isSelf={false} anchorRect={new DOMRect()} onClose={close} />
    </>
  );
  const { rerender } = render(page(true));
  const veil = document.querySelector('.profile-overlay') as Element;
  const press = async (name: string) => {
    const button = screen.getByLabelText(name);
    // `silencerUnder` takes a button only if this returns true.
    button.checkVisibility = () => true;
    // The veil comes first, as on a real page, and has to be skipped to find the button.
    // Pointerdown and click both look here, so it is removed only after the two.
    document.elementsFromPoint = () => [veil, button];
    fireEvent.pointerDown(veil);
    // Elsewhere than the last press of the test before.
    fireEvent.click(veil, { clientX: 500, detail: 1 });
    Reflect.deleteProperty(document, 'elementsFromPoint');
    // The click is passed on by a timer set during the press. This later timer lets that one run
    // before anything is checked.
    await act(() => new Promise((resolve) => setTimeout(resolve)));
  };
  await press('Leave direct call');
  expect(leave).toHaveBeenCalledOnce();
  // A slow second press does not leave the voice channel as well, which comes to lie there.
  rerender(page(false));
  await press('Disconnect');
  expect(disconnect).not.toHaveBeenCalled();
  expect(close).not.toHaveBeenCalled();
});
