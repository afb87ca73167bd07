/*
 * Checks that a press on a layer over the room still reaches the toolbar button beneath it, with
 * `passOn` imported for its effect alone.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { useVoiceStore } from '@/voice/voiceStore';
import '@/core/ui/passOn';
import { VisitToolbar } from './VisitToolbar';

afterEach(cleanup);

test.each([
  ['Mute microphone', 'toggleMute'],
  ['Turn camera off', 'toggleCamera'],
] as const)('a press on "%s" beside a window over the room counts', async (name, action) => {
  const act = vi.fn();
  // Set before rendering, because the toolbar takes its actions from the store as it renders.
  // `cameraOn` gives the camera button the name looked for.
  useVoiceStore.setState({ cameraOn: true, [action]: act });
  const room = { channelId: 'c1', channelName: 'Sofas', roomTheme: 'Lounge', userId: 'u1' } as const;
  render(
    <>
      <VisitToolbar {...room} usersById={new Map()} onClose={() => undefined} />
      <div className="scrim" data-testid="veil" />
    </>,
  );
  const button = screen.getByRole('button', { name });
  button.checkVisibility = () => true;
  // Says what lies under the pointer, the veil first and the button below it, whatever the layout.
  document.elementsFromPoint = () => [screen.getByTestId('veil'), button];
  fireEvent.pointerDown(screen.getByTestId('veil'));
  fireEvent.click(screen.getByTestId('veil'));
  // Deletes the property set on `document` above, so that the next row starts without it.
  Reflect.deleteProperty(document, 'elementsFromPoint');
  await vi.waitFor(() => expect(act).toHaveBeenCalledOnce());
});
