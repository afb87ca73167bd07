import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { keepFocus } from '@/core/ui/keepFocus';
import { Composer } from './Composer';
import { draftFor } from './draft';

afterEach(cleanup);

test.each(['Buzz', 'Record a voice message'])('%s leaves the keyboard in a message being changed', (name) => {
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
  vi.spyOn(api, 'scheduled').mockResolvedValue([]);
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
  const edit = screen.getByLabelText('Edit message');
  edit.focus();
  fireEvent.mouseDown(screen.getByRole('button', { name }));
  expect(document.activeElement).toBe(edit);
  // The others belong to what is written below.
  fireEvent.mouseDown(screen.getByLabelText('Attach files'));
  expect(document.activeElement).toBe(screen.getByLabelText('Message'));
});
