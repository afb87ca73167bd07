import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { EditBox } from './EditBox';

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const nothing = () => undefined;

it.each([
  ['a change refused at once goes on in its box', true],
  ['one refused later, as when the line is back, leaves the keyboard to the next message', false],
])('%s', async (_, isAtOnce) => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = nothing;
      disconnect = nothing;
    },
  );
  render(<textarea aria-label="Message" />);
  const message = screen.getByLabelText('Message');
  message.focus();
  const clock = vi.spyOn(performance, 'now').mockReturnValue(10_000);
  fireEvent.keyDown(message, { key: 'Enter' });
  clock.mockReturnValue(isAtOnce ? 10_100 : 14_000);
  const edit = { original: 'Soup', text: 'Soup?', error: 'The connection to the server is lost.' };
  render(<EditBox edit={edit} onChange={nothing} onSave={nothing} onCancel={nothing} />);
  await new Promise(requestAnimationFrame);
  expect(document.activeElement).toBe(screen.getByLabelText(isAtOnce ? 'Edit message' : 'Message'));
});
