import { expect, it, vi } from 'vitest';

/** The stores of a page that has just been opened in this tab. */
async function openPage() {
  vi.resetModules();
  const [{ useVoiceStore }, { useCallStore }] = [await import('./voiceStore'), await import('./callStore')];
  return { voice: useVoiceStore.getState, call: useCallStore.getState };
}

it.each(['voice', 'call'] as const)('muted in "%s" stays muted through a reload', async (talk) => {
  const page = await openPage();
  page[talk]().toggleMute();
  window.dispatchEvent(new Event('pagehide'));
  const { voice } = await openPage();
  expect(voice()).toMatchObject({ channelId: null, muted: true, deafened: false });
});
