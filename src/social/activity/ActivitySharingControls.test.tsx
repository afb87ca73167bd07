/*
 * Turns sharing off, removes the controls while the request is still under way and only then lets
 * it fail. The store's error then has no controls left to appear in, so a page notice must carry
 * it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { getHubConnection } from '@/core/hub/hub';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { ActivitySharingControls } from './ActivitySharingControls';
import { useActivitySharingStore } from './activitySharingStore';

test('whoever turns sharing off and leaves hears that others may still see it', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  let refuse = (_reason: Error) => {};
  vi.spyOn(getHubConnection(), 'invoke').mockReturnValue(new Promise((_, reject) => (refuse = reject)));
  // The switches stay disabled until the store is ready, so the click needs this.
  useActivitySharingStore.setState({ ready: true });
  const controls = render(<ActivitySharingControls heading="h2" />);
  fireEvent.click(screen.getByRole('switch', { name: 'Share my activity' }));
  controls.unmount();
  // Saving reads the current choice first, so the refusal ends it before anything is set.
  await act(async () => refuse(new Error('The line is lost.')));
  expect(usePageNotices.getState().notices).toMatchObject([
    { title: 'Activity sharing may not have changed' },
  ]);
});
