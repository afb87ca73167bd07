import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useRef } from 'react';
import { afterEach, expect, test } from 'vitest';
import { useRoomStore } from '@/core/rooms/roomStore';
import type { PersonSummary } from '@/core/wire/people';
import type { VisitScene } from '@/rooms/scene/visitScene';
import { MiniCall } from '@/voice/call/MiniCall';
import { useOverlayKeys } from '../stage/useOverlayKeys';
import { useSceneSwitches } from '../stage/useSceneSwitches';
import type { VisitProps } from '../Visit';
import { resetVisit, useVisitStore } from '../visitStore';
import { EmoteControl } from './EmoteControl';
import { ViewControls } from './ViewControls';
import { VisitToolbar } from './VisitToolbar';

afterEach(cleanup);

function Room() {
  const { ref, onKeyDown } = useOverlayKeys(() => undefined);
  useSceneSwitches(ref, false);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it stands for the room
    <div ref={ref} onKeyDown={onKeyDown}>
      <canvas tabIndex={0} />
      <input aria-label="chat" />
      <EmoteControl />
      <ViewControls visit={useRef(null)} userId="me" usersById={new Map()} />
    </div>
  );
}

/** As a browser does: the press takes the focus, unless somebody holds it back. */
function press(element: HTMLElement): void {
  if (fireEvent.mouseDown(element)) element.focus();
  fireEvent.click(element);
}
const pressButton = (name: string) => press(screen.getByRole('button', { name }));
const pressEscape = () => fireEvent.keyDown(document.activeElement as Element, { key: 'Escape' });

test.each<[string, () => void]>([
  ['the view', () => pressButton('First person')],
  [
    'an emote',
    () => {
      pressButton('Avatar emotes');
      press(screen.getAllByRole('menuitem')[0] as HTMLElement);
    },
  ],
  [
    'no emote',
    () => {
      pressButton('Avatar emotes');
      pressEscape();
    },
  ],
  [
    'a closed list',
    () => {
      pressButton('Keyboard guide');
      pressEscape();
    },
  ],
  [
    'the tablet',
    () => {
      act(() => useRoomStore.setState({ tabletOpen: true }));
      (document.activeElement as HTMLElement).blur();
      act(() => useRoomStore.setState({ tabletOpen: false }));
    },
  ],
])('after %s, whoever was writing to the room goes on', (_, happen) => {
  resetVisit();
  const { container } = render(<Room />);
  const canvas = container.querySelector('canvas') as HTMLElement;
  const focus = () => canvas.focus();
  const scene = new Proxy({}, { get: (_, name) => (name === 'focus' ? focus : () => undefined) });
  act(() => useVisitStore.setState({ scene: scene as VisitScene }));
  const field = screen.getByRole('textbox');
  field.focus();
  happen();
  expect(document.activeElement).toBe(field);
});

test.each([
  ['the room', 'Mute microphone', <VisitToolbar key="" {...({ onClose() {} } as unknown as VisitProps)} />],
  [
    'a call above it',
    'Mute',
    <MiniCall
      key=""
      {...{ tiles: [], other: { displayName: 'Ben' } as PersonSummary, isPhone: false }}
      {...{ box: null, onBox() {} }}
    />,
  ],
])('the keyboard stays in the room when somebody mutes themselves by mouse in %s', (_, button, controls) => {
  const { container } = render(
    <>
      <canvas tabIndex={0} />
      {controls}
    </>,
  );
  const canvas = container.querySelector('canvas');
  canvas?.focus();
  pressButton(button);
  expect(document.activeElement).toBe(canvas);
});
