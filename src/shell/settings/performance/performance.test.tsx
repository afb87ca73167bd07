/*
 * Checks three sections of the performance page against a fake desktop bridge placed on
 * window.velmora. Each test sets up only the bridge calls its section needs, renders the section
 * and then clicks as a user would. The cases centre on what the user sees when a system call fails
 * or when a restart would lose work.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { Dialog } from '@/core/ui/Dialog';
import { guardWork } from '@/core/ui/unsavedWork';
import { HardwareAccelerationSection } from './HardwareAccelerationSection';
import { LaunchOnStartupSection } from './LaunchOnStartupSection';
import { MemorySection } from './MemorySection';

// The bridge is a global, so it is removed after each test to keep one test's fakes from reaching
// the next.
afterEach(() => {
  cleanup();
  delete window.velmora;
});

test('"Launch on startup" goes back when the system refuses the change', async () => {
  const set = vi.fn().mockRejectedValue(new Error('Not allowed'));
  window.velmora = { startup: { get: async () => false, set } };
  render(<LaunchOnStartupSection />);
  const control = screen.getByRole('switch', { name: 'Launch on startup' });
  fireEvent.click(control);
  // The switch moves at once, before the system has answered; only the rejected promise moves it
  // back.
  expect(control.getAttribute('aria-checked')).toBe('true');
  await waitFor(() => expect(control.getAttribute('aria-checked')).toBe('false'));
  expect(set).toHaveBeenCalledWith(true);
});

test('clearing the cache says how much went, or that it failed', async () => {
  // The first call succeeds and the second fails. 5,242,880 / 1,048,576 is 5, hence "5 MB" below.
  const clearCache = vi.fn().mockResolvedValueOnce(5_242_880).mockRejectedValueOnce(new Error('Disk busy'));
  window.velmora = { performance: { clearCache } };
  render(<MemorySection />);
  const button = screen.getByRole('button', { name: 'Clear cache' });
  fireEvent.click(button);
  await screen.findByText('Cleared 5 MB of cached files.');
  fireEvent.click(button);
  expect((await screen.findByRole('alert')).textContent).toContain('Could not clear');
  // The earlier success message has to go, or it would stand beside the failure.
  expect(screen.queryByText(/^Cleared/)).toBeNull();
});

test('a restart for the graphics card asks first while a voice message is being recorded', async () => {
  const restart = vi.fn();
  // The setting now differs from the one in force at launch, which is what makes the section offer
  // a restart.
  const get = async () => ({ hardwareAcceleration: false, hardwareAccelerationAtLaunch: true });
  window.velmora = { app: { restart }, performance: { get } };
  // Registers work that reports itself as unsaved; stop() at the end takes the guard away again.
  const stop = guardWork(() => true);
  render(
    <Dialog title="Settings" mark="settings-overlay" onClose={() => undefined}>
      <HardwareAccelerationSection />
    </Dialog>,
  );
  // The button appears only after the asynchronous get has answered, so the test waits for it.
  fireEvent.click(await screen.findByText('Restart now'));
  expect(restart).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('Discard'));
  expect(restart).toHaveBeenCalledOnce();
  stop();
});
