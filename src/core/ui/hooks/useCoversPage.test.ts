/*
 * Checks that the count of open windows, shared at module level, uncovers the page only when it
 * falls back to zero.
 */
import { renderHook } from '@testing-library/react';
import { expect, it } from 'vitest';
import { isPageCovered, useCoversPage } from './useCoversPage';

it('keeps the page covered until the last of several windows over it is closed', () => {
  const settings = renderHook(useCoversPage);
  const ideas = renderHook(useCoversPage);
  ideas.unmount();
  expect(isPageCovered()).toBe(true);
  settings.unmount();
  expect(isPageCovered()).toBe(false);
});
