/*
 * Checks the bit rate and downscaling that a sender is given, row by row, through a fake sender
 * that keeps what it was told. For a 1080-line camera and 4 peers, 4,000,000 / 4 leaves 1,000,000
 * each, enough for 540 lines, so the scale is 1080 / 540 = 2.
 */
import { beforeEach, expect, it } from 'vitest';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { DEFAULT_SETTINGS, type UserSettings } from '@/core/settings/userSettings';
import type { TrackKind } from '@/voice/mesh/meshOptions';
import { tuneSender } from './tuneSender';

// Rows name only the settings they change, and the store outlives each test.
beforeEach(() => useSettingsStore.setState(DEFAULT_SETTINGS));

type Case = [
  TrackKind,
  Partial<UserSettings>,
  trackHeight: number,
  peers: number,
  bitrate: number,
  scale: number,
];

it.each<Case>([
  ['camera', {}, 1080, 1, 4_000_000, 1],
  ['camera', {}, 1080, 2, 2_000_000, 1.5],
  ['camera', {}, 1080, 4, 1_000_000, 2],
  ['camera', {}, 1080, 10, 400_000, 3],
  ['camera', { cameraResolution: '480', cameraFps: 15 }, 480, 1, 500_000, 480 / 360],
  ['screen', {}, 1080, 3, 4_000_000, 1],
  ['screen', {}, 1080, 4, 3_000_000, 1.5],
  ['screen', {}, 1080, 10, 1_200_000, 2],
  ['screen', { screenFps: 30 }, 1080, 1, 6_000_000, 1],
  ['screen', { screenResolution: 'source', screenFps: 120 }, 2160, 1, 12_000_000, 1.5],
  // A window of 720 lines has nothing to lose.
  ['screen', {}, 720, 4, 3_000_000, 1],
])(
  'sends %s with %o and %i lines to %i peers at %i bit/s',
  async (kind, settings, height, peers, bitrate, scale) => {
    useSettingsStore.setState(settings);
    let sent: RTCRtpSendParameters | undefined;
    const sender = {
      track: { getSettings: () => ({ height }) },
      // Without any encoding, so that the sender's code has to add the one it fills.
      getParameters: () => ({ encodings: [] }),
      setParameters: async (parameters: RTCRtpSendParameters) => {
        sent = parameters;
      },
    };
    await tuneSender(kind, sender as unknown as RTCRtpSender, peers);
    // Errors are swallowed by `tuneSender`, so a failure shows here as `sent` still being
    // undefined.
    expect(sent?.encodings).toEqual([
      expect.objectContaining({ maxBitrate: bitrate, scaleResolutionDownBy: scale }),
    ]);
  },
);
