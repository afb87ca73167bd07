// @vitest-environment node
import { expect, it } from 'vitest';
import { tuneOpusSdp } from './tuneOpusSdp';

/**
 * Joins with CRLF and ends the last line with it too, as SDP requires.
 */
const lines = (...parts: string[]) => `${parts.join('\r\n')}\r\n`;

// The given useinbandfec=0 survives, since only the names of settings are looked up, so just the
// two missing ones are appended.
it('completes the settings of the first audio section only', () => {
  const section = ['m=audio 9 UDP/TLS/RTP/SAVPF 111', 'a=rtpmap:111 opus/48000/2'];
  const fmtp = 'a=fmtp:111 minptime=10;useinbandfec=0';
  expect(tuneOpusSdp(lines(...section, fmtp, ...section, fmtp))).toBe(
    lines(...section, `${fmtp};maxaveragebitrate=48000;stereo=0`, ...section, fmtp),
  );
});

// Codec names match in either case, and the new line goes directly below its rtpmap line.
it('adds settings where there are none', () => {
  expect(tuneOpusSdp(lines('a=rtpmap:96 OPUS/48000/2', 'a=rtcp-fb:96 nack'))).toBe(
    lines(
      'a=rtpmap:96 OPUS/48000/2',
      'a=fmtp:96 useinbandfec=1;maxaveragebitrate=48000;stereo=0',
      'a=rtcp-fb:96 nack',
    ),
  );
});

it('leaves descriptions without Opus as they are', () => {
  expect(tuneOpusSdp(lines('a=rtpmap:96 VP8/90000'))).toBe(lines('a=rtpmap:96 VP8/90000'));
});
