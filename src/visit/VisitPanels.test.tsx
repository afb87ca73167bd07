/*
 * Checks that the chat's place beside a board outlasts an empty list of people. Stubs stand in for
 * the panels, so the visit store drives the real component and the chat's prop can be read as
 * text.
 */
import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { tableLayoutsForTheme } from '@/core/rooms/tableLayouts';
import type { RoomAvatar } from '@/core/wire/lounge';
import type { VisitSession } from '@/rooms/session/visitSession';
import type { RoomChatProps } from './panels';
import type { VisitProps } from './Visit';
import { VisitPanels } from './VisitPanels';
import { useVisitStore } from './visitStore';

// MemoriesPanel has no stub: a test that opens the memories has to add one here.
vi.mock('./panels', () => ({
  RoomChat: ({ atTable }: RoomChatProps) => <output>{atTable ? 'beside a board' : 'in the room'}</output>,
  RoomTvPanel: () => null,
  TableGames: () => null,
}));

test('the chat stays beside the board while the line is lost, and its writer’s next words go there', () => {
  useVisitStore.setState({ session: {} as VisitSession });
  const props = { channelId: 'room', roomTheme: 'GameRoom', userId: 'ada' } as VisitProps;
  render(<VisitPanels {...props} tvControls={{ current: null }} onWatchRoomVideo={() => undefined} />);
  const chatWith = (people: Partial<RoomAvatar>[]) => {
    act(() => useVisitStore.setState({ people: people as RoomAvatar[] }));
    return screen.getByRole('status').textContent;
  };
  const seat = tableLayoutsForTheme('GameRoom')[0]?.armchairs[0];
  expect(chatWith([{ userId: 'ada', seat }])).toBe('beside a board');
  // An empty list gives an undefined seat, which keeps the last answer; the null below is a known
  // seat and changes it.
  expect(chatWith([])).toBe('beside a board');
  expect(chatWith([{ userId: 'ada', seat: null }])).toBe('in the room');
});
