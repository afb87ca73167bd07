import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { PersonSummary } from '@/core/wire/people';
import { ProfileOverlay } from '@/people/profile/ProfileOverlay';
import './muteUnderVeil';

vi.mock('@/core/ui/hooks/useMediaQuery', () => ({ useMediaQuery: () => false }));

test('whoever leaves a call beside a profile goes on with what they write in it', () => {
  vi.spyOn(api, 'profileExtras').mockReturnValue(new Promise(() => {}));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  const [leave, close] = [vi.fn(), vi.fn()];
  const sam = { id: 'sam', userName: 'sam', displayName: 'Sam' } as PersonSummary;
  render(
    <>
      <button type="button" aria-label="Leave call" onClick={leave} />
      <ProfileOverlay person={sam} isSelf={false} anchorRect={new DOMRect()} onClose={close} />
    </>,
  );
  const veil = document.querySelector('.profile-overlay') as Element;
  const button = screen.getByLabelText('Leave call');
  button.checkVisibility = () => true;
  document.elementsFromPoint = () => [veil, button];
  fireEvent.pointerDown(veil);
  // Elsewhere than the last press.
  fireEvent.click(veil, { clientX: 500 });
  Reflect.deleteProperty(document, 'elementsFromPoint');
  expect(leave).toHaveBeenCalledOnce();
  expect(close).not.toHaveBeenCalled();
});
