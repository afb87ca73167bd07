/*
 * Tests the television's controls through the whole RoomTvPanel, found by their labels as a person
 * would find them. Each session is a fake with just the calls that its test reaches, and the video
 * and queue are put straight into the visit store. Clean-up unmounts the panel but resets neither
 * that store nor the sound that the panel's module remembers, so both carry over into later tests.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { RoomVideo } from '@/rooms/session/roomTv';
import type { VisitSession } from '@/rooms/session/visitSession';
import '@/core/ui/secondPress';
import { useVisitStore } from '../visitStore';
import { RoomTvPanel } from './RoomTvPanel';

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

test('a double click on "Play next" skips one video', () => {
  const queueNext = vi.fn(async () => undefined);
  const session = { tv: { queueNext } } as unknown as VisitSession;
  const entry = { id: '1', videoId: 'trainvideo2', addedBy: 'ada', voterIds: [] };
  useVisitStore.setState({ video: { videoId: 'trainvideo1' } as RoomVideo, queue: [entry] });
  render(<RoomTvPanel {...{ session, scene: null, usersById: new Map(), isWatching: true, onWatch() {} }} />);
  const button = screen.getByRole('button', { name: /^Play next/ });
  // `detail` is the browser's count of clicks in a row, 1 and then 2. Both come before the promise
  // of `queueNext` can settle, so "next" still counts as underway at the second one.
  for (const detail of [1, 2]) fireEvent.click(button, { detail });
  expect(queueNext).toHaveBeenCalledOnce();
});

test('what others choose puts neither "Stop" nor another video under a press', async () => {
  const settling: (string | null)[] = [];
  // Takes the place of the browser's animation and notes the label of each element that is
  // animated.
  Element.prototype.animate = function (this: Element) {
    settling.push(this.getAttribute('aria-label'));
    return {} as Animation;
  };
  const session = { tv: {} } as unknown as VisitSession;
  const entry = { id: '1', videoId: 'trainvideo2', addedBy: 'ada', voterIds: [] };
  useVisitStore.setState({ video: { videoId: 'trainvideo1' } as RoomVideo, queue: [entry] });
  render(<RoomTvPanel {...{ session, scene: null, usersById: new Map(), isWatching: true, onWatch() {} }} />);
  // The argument still reads the real time, as a new spy calls through; from then on the clock
  // stands one second later.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  act(() => useVisitStore.setState({ video: { videoId: 'trainvideo3' } as RoomVideo }));
  // The new video id changes `data-once` on both buttons, while the one queued entry keeps its
  // label the same.
  await waitFor(() => expect(settling).toEqual(['Play next (1 queued)', 'Stop for everyone']));
  // Emptied in place, because the replaced `animate` keeps pushing into this same array.
  settling.length = 0;
  // Without entries "Play next" goes away, and "Stop" moves up to where it was.
  act(() => useVisitStore.setState({ queue: [] }));
  await waitFor(() => expect(settling).toContain('Stop for everyone'));
});

test('a link written while the one before is on its way stays, and the form with it', async () => {
  const session = { tv: { controlVideo: async () => undefined } } as unknown as VisitSession;
  const onWatch = vi.fn();
  render(<RoomTvPanel {...{ session, scene: null, usersById: new Map(), isWatching: true, onWatch }} />);
  fireEvent.click(screen.getByRole('button', { name: 'YouTube / load video' }));
  const field = screen.getByRole('textbox');
  const write = (id: string) => fireEvent.change(field, { target: { value: `https://youtu.be/${id}` } });
  write('trainvideo1');
  fireEvent.submit(field);
  // Written after the submit but before its answer, so the field no longer holds the link that was
  // sent.
  write('trainvideo2');
  // Without a playlist the form's own callback runs directly after `onWatch`, so whether to close
  // and clear has been decided by the time this passes.
  await waitFor(() => expect(onWatch).toHaveBeenCalled());
  expect(screen.getByRole('textbox')).toHaveProperty('value', 'https://youtu.be/trainvideo2');
});

test('a playlist’s link stays in the form if the queue refuses the rest of it', async () => {
  vi.spyOn(api, 'youtubePlaylist').mockResolvedValue({ videoIds: ['trainvideo1', 'trainvideo2'] });
  // The first video loads and the second is refused here, so the action fails before it reaches
  // the callback that closes the form and clears the link.
  const queueAddMany = vi.fn().mockRejectedValue(new Error('The queue is full.'));
  const session = { tv: { controlVideo: async () => undefined, queueAddMany } } as unknown as VisitSession;
  render(<RoomTvPanel {...{ session, scene: null, usersById: new Map(), isWatching: true, onWatch() {} }} />);
  fireEvent.click(screen.getByRole('button', { name: 'YouTube / load video' }));
  const value = 'https://www.youtube.com/playlist?list=PL0123456789';
  fireEvent.change(screen.getByRole('textbox'), { target: { value } });
  fireEvent.submit(screen.getByRole('textbox'));
  await waitFor(() => expect(queueAddMany).toHaveBeenCalled());
  expect(await screen.findByRole('textbox')).toHaveProperty('value', value);
});

test('what is pressed again before the answer is neither added twice nor taken back', async () => {
  // These promises never settle, so every action stays underway for the rest of the test.
  const queueAdd = vi.fn(() => new Promise<void>(() => undefined));
  const queueVote = vi.fn(() => new Promise<void>(() => undefined));
  const session = { userId: 'ada', tv: { queueAdd, queueVote } } as unknown as VisitSession;
  // Neither entry has a vote from "ada", so both buttons carry the title that is looked for below.
  const queue = ['1', '2'].map((id) => ({ id, videoId: `trainvideo${id}`, addedBy: 'ben', voterIds: [] }));
  useVisitStore.setState({ queue });
  render(<RoomTvPanel {...{ session, scene: null, usersById: new Map(), isWatching: true, onWatch() {} }} />);
  fireEvent.click(screen.getByRole('button', { name: 'YouTube / load video' }));
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'https://youtu.be/trainvideo3' } });
  for (const button of [screen.getByText('Add to queue'), ...screen.getAllByTitle('Vote to play sooner')]) {
    fireEvent.click(button);
    fireEvent.click(button);
  }
  // Adding first has to resolve the link, which takes a moment; a vote is passed on at once.
  await waitFor(() => expect(queueAdd).toHaveBeenCalled());
  expect(queueAdd.mock.calls).toEqual([['trainvideo3']]);
  // One call for each entry: the second press on an entry is dropped, but a vote for "1" does not
  // hold up a vote for "2".
  expect(queueVote.mock.calls).toEqual([['1'], ['2']]);
});

test('whoever comes back to a room, or goes on to the next one, hears no more of its television than before', () => {
  const session = { tv: {} } as unknown as VisitSession;
  useVisitStore.setState({ video: { videoId: 'trainvideo1' } as RoomVideo });
  const enter = () =>
    render(
      <RoomTvPanel {...{ session, scene: null, usersById: new Map(), isWatching: true, onWatch() {} }} />,
    );
  const first = enter();
  // Volume comes before mute, as the slider is disabled while the television is silent.
  fireEvent.change(screen.getByRole('slider', { name: 'TV volume' }), { target: { value: '20' } });
  fireEvent.click(screen.getByRole('button', { name: 'Mute TV' }));
  first.unmount();
  enter();
  // Finding this label at all shows that the mute outlived the first panel; the slider then shows
  // that the 20 did too.
  fireEvent.click(screen.getByRole('button', { name: 'Enable sound' }));
  expect(screen.getByRole('slider', { name: 'TV volume' })).toHaveProperty('value', '20');
});
