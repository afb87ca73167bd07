import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { keepFocus } from '@/core/ui/keepFocus';
import { Composer } from './Composer';
import { draftFor } from './draft';

afterEach(cleanup);

/** With a message being changed above it, which is given. */
function renderComposer(): HTMLElement {
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  vi.stubGlobal('MediaRecorder', { isTypeSupported: () => true });
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia: vi.fn() } });
  render(
    <>
      <textarea aria-label="Edit message" />
      <Composer
        draft={draftFor('kitchen')}
        target={{ scheduleTarget: { conversationId: 'ben' } } as never}
        place={{ rights: { canSendVoiceMessages: true } } as never}
        people={new Map()}
        currentUserId="ada"
        onSend={vi.fn()}
        tool={
          <button type="button" onMouseDown={keepFocus}>
            Buzz
          </button>
        }
      />
    </>,
  );
  return screen.getByLabelText('Edit message');
}

test.each(['Buzz', 'Record a voice message'])('%s leaves the keyboard in a message being changed', (name) => {
  vi.spyOn(api, 'scheduled').mockResolvedValue([]);
  const edit = renderComposer();
  edit.focus();
  fireEvent.mouseDown(screen.getByRole('button', { name }));
  expect(document.activeElement).toBe(edit);
  // The others belong to what is written below.
  fireEvent.mouseDown(screen.getByLabelText('Attach files'));
  expect(document.activeElement).toBe(screen.getByLabelText('Message'));
});

test('a scheduled text that was posted before its change was saved leaves the keyboard there, too', async () => {
  const item = { id: 'dinner', content: 'Dinner at eight', sendAt: '2026-12-31T20:00:00Z' };
  vi.spyOn(api, 'scheduled').mockResolvedValueOnce([item]).mockResolvedValue([]);
  const edit = renderComposer();
  fireEvent.click(await screen.findByLabelText('Edit scheduled message: Dinner at eight'));
  fireEvent.change(screen.getByDisplayValue('Dinner at eight'), { target: { value: 'Dinner at nine' } });
  fireEvent.click(screen.getByText('Save'));
  edit.focus();
  await vi.waitFor(() => expect(screen.getByLabelText('Message')).toHaveProperty('value', 'Dinner at nine'));
  await new Promise(requestAnimationFrame);
  expect(document.activeElement).toBe(edit);
});
