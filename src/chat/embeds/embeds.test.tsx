/*
 * Renders link cards, bot cards and message links and checks what they show, request and send,
 * together with the parsers for YouTube links. Tests that draw previews replace `api.unfurl` with
 * a spy, and the preview cache is emptied before each test so that no answer carries over. The
 * page events and the TV store are the real ones and outlive a test, so tests that change them put
 * them back.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import { withoutCardAddresses } from '@/core/links/cardLinks';
import { onPageEvent, sendPageEvent } from '@/core/pageEvents';
import { useRoomTvStore } from '@/core/rooms/roomTvStore';
import { BotEmbedCard } from './BotEmbedCard';
import { LinkEmbeds } from './LinkEmbeds';
import { clearUnfurlCache } from './linkPreviews';
import { MessageLink } from './MessageLink';
import { parseYouTubeLink, parseYouTubePlaylistId } from './youtubeLinks';

/**
 * Eleven characters, with both cases, digits, a dash and an underscore; the table below also tries
 * it with a twelfth.
 */
const ID = 'abc-DEF_123';
const NOT_HTTPS = 'Enter an HTTPS YouTube video link.';
const NO_VIDEO = 'Enter a YouTube watch, share, Shorts or live video link.';
const BAD_START = 'The video start time is not valid.';

beforeEach(clearUnfurlCache);
// Takes the rendered trees off the page, as `screen` searches the whole body and would find those
// of earlier tests.
afterEach(cleanup);

// A number is the expected start in seconds, a string the expected refusal: `2m5s` is 2 × 60 + 5 =
// 125. Seven days are 604800 seconds, which still passes, while one more does not.
it.each<[link: string, expected: number | string]>([
  [` https://youtu.be/${ID}?t=90 `, 90],
  [`https://youtu.be/${ID}?t=2m5s`, 125],
  [`https://youtu.be/${ID}?t=2m`, 120],
  [`https://youtu.be/${ID}?t=1h1s`, 3601],
  [`https://youtu.be/${ID}?t=1m30`, BAD_START],
  [`https://youtu.be/${ID}?t=-5`, BAD_START],
  [`https://youtu.be/${ID}?t=604800`, 604_800],
  [`https://youtu.be/${ID}?t=604801`, 'The video start time must be within seven days.'],
  [`https://youtu.be/${ID}/more`, NO_VIDEO],
  [`https://WWW.YouTube.com/watch?list=x&v=${ID}&start=7`, 7],
  [`https://m.youtube.com/shorts/${ID}`, 0],
  [`https://youtube.com/live/${ID}/more`, 0],
  [`https://www.youtube-nocookie.com/embed/${ID}`, 0],
  [`https://youtube-nocookie.com/embed/${ID}`, NO_VIDEO],
  [`https://youtube.com.evil.example/watch?v=${ID}`, NO_VIDEO],
  [`https://www.youtube.com/watch?v=${ID}x`, NO_VIDEO],
  ['https://www.youtube.com/watch', NO_VIDEO],
  [`http://youtu.be/${ID}`, NOT_HTTPS],
  [`https://youtu.be:444/${ID}`, NOT_HTTPS],
  [`https://me@youtu.be/${ID}`, NOT_HTTPS],
])('reads %s', (link, expected) => {
  // Given a string, `toThrow` looks for it in the message, so a link refused for another reason
  // fails the row.
  if (typeof expected === 'string') expect(() => parseYouTubeLink(link)).toThrow(expected);
  else expect(parseYouTubeLink(link)).toEqual({ videoId: ID, position: expected });
});

it('finds playlists', () => {
  // The first list id has ten characters and is found, the second has nine; the third is long
  // enough but on another host.
  const found = [
    'music.youtube.com/x?list=0123456789',
    'youtu.be/x?list=012345678',
    'a.example/?list=0123456789',
  ];
  // 'no link' stays without a scheme, to show that text which is no address gives null and does
  // not throw.
  expect([...found.map((rest) => `https://${rest}`), 'no link'].map(parseYouTubePlaylistId)).toEqual([
    '0123456789',
    null,
    null,
    null,
  ]);
});

it('asks once for a link, and never trusts the address that a preview gives', async () => {
  // One address answers and the other fails, so that both outcomes are seen side by side.
  const unfurl = vi.spyOn(api, 'unfurl').mockImplementation(async (url) => {
    if (url.endsWith('gone')) throw new Error('404');
    return {
      url: 'javascript:alert(1)',
      title: 'Huts',
      description: 'Warm',
      kind: 'video',
      image: 'https://a.example/i',
    };
  });
  const urls = ['https://a.example/huts', 'https://a.example/gone'];
  // Two lists of the same two links make four cards, yet only two requests are expected below, one
  // for each link, even for the one that fails.
  const { container } = render(
    <>
      <LinkEmbeds urls={urls} />
      <LinkEmbeds urls={urls} />
    </>,
  );
  const [card] = await screen.findAllByRole('link');
  expect(card?.getAttribute('href')).toBe('https://a.example/huts');
  // One link in each list: the failed previews draw no card.
  expect(screen.getAllByRole('link')).toHaveLength(2);
  // The preview is of a video, and those cards leave the description out.
  expect(screen.queryByText('Warm')).toBeNull();

  // The page chose the picture's address, so it waits for a click; one that can't be loaded leaves no gap.
  expect(container.querySelector('img')).toBeNull();
  for (const button of screen.getAllByRole('button', { name: /Show picture/ })) fireEvent.click(button);
  const [image, ...others] = container.querySelectorAll('img');
  expect(others).toHaveLength(1);
  // Only the first picture fails; the same picture in the other card has to stay.
  if (image) fireEvent.error(image);
  expect(container.querySelectorAll('img')).toHaveLength(1);
  expect(unfurl).toHaveBeenCalledTimes(2);
});

it('plays a video in place and on the room’s TV, which may refuse', async () => {
  vi.spyOn(api, 'unfurl').mockRejectedValue(new Error('404'));
  // Refuses while `play` succeeds, so that one render shows both the status and the error.
  const queue = vi.fn().mockRejectedValue(new Error('Reconnect to the lounge before using the TV queue.'));
  useRoomTvStore.setState({ tv: { play: vi.fn().mockResolvedValue(undefined), queue } });
  render(<LinkEmbeds urls={[`https://youtu.be/${ID}?t=1m`]} />);
  fireEvent.click(screen.getByRole('button', { name: 'Play on room TV' }));
  await screen.findByText('Playing on the room TV');
  // Again, as nothing seems to happen on a slow line.
  for (let press = 0; press < 2; press++)
    fireEvent.click(screen.getByRole('button', { name: 'Add to queue' }));
  await screen.findByText('Reconnect to the lounge before using the TV queue.');
  // The second press came while the first request was still under way, when the button is busy.
  expect(queue).toHaveBeenCalledOnce();
  fireEvent.click(screen.getByRole('button', { name: 'Play YouTube video' }));
  // `1m` has become 60 seconds. `toMatch` with a string only asks that it be contained, so the
  // base address does not matter.
  expect(screen.getByTitle('YouTube video').getAttribute('src')).toMatch(`/lounge/embed#v=${ID}&t=60`);
  // The store outlives this test, and a TV left in it would add its buttons to the videos of later
  // ones.
  useRoomTvStore.setState({ tv: null });
});

it('does not begin a video for somebody who went back to the 3D room while it was loading', () => {
  vi.spyOn(api, 'unfurl').mockRejectedValue(new Error('404'));
  render(<LinkEmbeds urls={[`https://youtu.be/${ID}`]} />);
  const play = () => fireEvent.click(screen.getByRole('button', { name: 'Play YouTube video' }));
  // `act` applies the state change before the next line looks at the page.
  const leave = () => act(() => sendPageEvent('velmora:talk-begins', 'left'));
  play();
  leave();
  expect(screen.queryByTitle('YouTube video')).toBeNull();
  // One that plays is paused, and keeps its place.
  play();
  // Marks the player as loaded, so the same event no longer takes it away.
  fireEvent.load(screen.getByTitle('YouTube video'));
  leave();
  expect(screen.getByTitle('YouTube video')).toBeTruthy();
});

it('draws what bots write as text, and only web addresses as links', () => {
  const { container, rerender } = render(
    <BotEmbedCard
      embed={{
        title: 'Boats',
        url: 'javascript:alert(1)',
        color: '#12345',
        ctaUrl: 'https://boats.example',
        fields: [{ name: 'Price', value: '**free** <b>now</b> **' }],
      }}
    />,
  );
  // The title's address is refused, so the title is plain text and only the button remains a link.
  expect(screen.getAllByRole('link').map((link) => link.textContent)).toEqual(['Open ↗']);
  // The paired asterisks become bold, the tags are escaped, and the last two asterisks have no
  // partner and stay.
  expect(container.querySelector('dd')?.innerHTML).toBe('<strong>free</strong> &lt;b&gt;now&lt;/b&gt; **');
  const colour = () => container.querySelector('section')?.style.getPropertyValue('--embed-accent');
  // Five digits are no colour, so the default is used.
  expect(colour()).toBe('#f2a900');
  rerender(<BotEmbedCard embed={{ color: '#0aF' }} />);
  expect(colour()).toBe('#0aF');
});

it('shows the way into a room in place of its address', () => {
  // The slash is encoded here and has to arrive decoded, as `abc/1`.
  const room = `${location.origin}/?room=abc%2F1`;
  const elsewhere = 'https://example.com/?room=abc';
  // The line that held only the address goes entirely, and "Tea?" loses the space after it. The
  // other site's address stays although it is in the list.
  expect(withoutCardAddresses(`Tea? ${room}\n${room}\nbye ${elsewhere}`, [room, elsewhere])).toBe(
    `Tea?\nbye ${elsewhere}`,
  );
  // Within a sentence the address stays, as the words around it need it.
  const sentence = `Is ${room} yours?`;
  expect(withoutCardAddresses(sentence, [room])).toBe(sentence);

  const heard = vi.fn();
  const stop = onPageEvent('velmora:open-room-link', heard);
  render(<LinkEmbeds urls={[room]} />);
  fireEvent.click(screen.getByRole('button'));
  expect(heard).toHaveBeenCalledWith('abc/1');

  // A press that asks for another tab leaves this one alone.
  render(<MessageLink url={room} />);
  const press = (keys: MouseEventInit) => fireEvent.click(screen.getByRole('link'), keys);
  // `fireEvent.click` returns false when the default was prevented: the plain press is handled
  // here, and those with a key are left to the browser.
  expect([press({}), press({ ctrlKey: true }), press({ metaKey: true })]).toEqual([false, true, true]);
  // Once from the card's button and once from the plain press.
  expect(heard).toHaveBeenCalledTimes(2);
  stop();
});
