// @vitest-environment node
import { expect, onTestFinished, test, vi } from 'vitest';
import { formatClock } from './formatClock';

test('a page that travels shows the time of where it is', () => {
  onTestFinished(() => void vi.unstubAllEnvs());
  for (const zone of ['Europe/Berlin', 'America/New_York']) {
    vi.stubEnv('TZ', zone);
    // Made after the zone is set, so it is noon there; a format kept from Berlin would show New
    // York's as five in the afternoon.
    const noon = new Date(2026, 2, 10, 12);
    expect(formatClock(noon)).toMatch(/^12/);
  }
});
