// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { clampOffset, croppedFileName, drawnSize, frameSize } from './cropGeometry';
import { CROP_PRESETS } from './cropPresets';

describe('crop geometry', () => {
  it('covers the window and pins what has no room to move', () => {
    const window = frameSize(CROP_PRESETS.serverBanner.aspect);
    // The serverBanner aspect is 256 / 120, so 340 wide gives 159.375, rounded to 159.
    expect(window).toEqual({ width: 340, height: 159 });
    const portrait = drawnSize({ width: 600, height: 900 }, window, 1);
    // Width needs the larger scale, 340 / 600, and so fits exactly; the spare 351 pixels are all
    // in the height.
    expect(portrait).toEqual({ width: 340, height: 510 });
    // With equal widths the lower limit for x is 0, the same as the upper, so x cannot move; y
    // stops at -351.
    expect(clampOffset({ x: -40, y: -400 }, portrait, window)).toEqual({ x: 0, y: 159 - 510 });
    expect(clampOffset({ x: 40, y: 30 }, portrait, window)).toEqual({ x: 0, y: 0 });
  });

  it('pulls the image back when the zoom shrinks', () => {
    const window = frameSize(1);
    const at = (zoom: number) => drawnSize({ width: 100, height: 100 }, window, zoom);
    const edge = clampOffset({ x: -9999, y: 0 }, at(4), window);
    // Zoom 4 draws the square 1360 wide, and 340 - 1360 is the farthest left it may go.
    expect(edge.x).toBe(-1020);
    expect(clampOffset(edge, at(2), window).x).toBe(-340);
  });

  it.each([
    ['avatar', 512],
    ['profileBanner', 384],
    ['nameplate', 256],
    ['serverBanner', 480],
    ['channelBackground', 900],
    ['eventCover', 410],
  ] as const)('%s comes out %i pixels high', (name, height) => {
    // The rounding matters for eventCover: 1024 / 2.5 is 409.6.
    expect(frameSize(CROP_PRESETS[name].aspect, CROP_PRESETS[name].outWidth).height).toBe(height);
  });

  it.each([
    ['my.cat.JPG', 'my.cat.png'],
    ['cat', 'cat.png'],
    ['v1.final cut', 'v1.final cut.png'],
  ])('names the crop of %s %s', (name, expected) => {
    // The ending must be word characters up to the end of the name, so the space in "v1.final cut"
    // keeps it whole.
    expect(croppedFileName(name)).toBe(expected);
  });
});
