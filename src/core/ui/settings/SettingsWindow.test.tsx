/*
 * Checks that a settings window drops a click on its page that comes right after one on its list,
 * and takes the next.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { SettingsWindow } from './SettingsWindow';

afterEach(cleanup);

test('the slow second of two taps on the name of a page turns no switch of that page', () => {
  render(
    <SettingsWindow
      label="Settings"
      mark="settings-overlay"
      onClose={() => {}}
      nav={<button type="button">Activity</button>}
    >
      <label>
        <input type="checkbox" />
        Share activity
      </label>
    </SettingsWindow>,
  );
  // With `detail: 1` each tap counts as a first click, as two slow ones do, so the browser's count
  // cannot tell them apart.
  const tap = (text: string) => fireEvent.click(screen.getByText(text), { detail: 1 });
  const isShared = () => screen.getByRole<HTMLInputElement>('checkbox').checked;
  tap('Activity');
  tap('Share activity');
  expect(isShared()).toBe(false);
  tap('Share activity');
  expect(isShared()).toBe(true);
});
