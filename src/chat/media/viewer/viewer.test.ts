/*
 * Checks the arithmetic of the photo viewer with plain numbers, then the download with its browser
 * parts replaced. Zoom results are compared with `FITTED` or with the very object passed in, since
 * both functions return these when nothing is left to move. The download tests follow an image
 * from `fetch` to the click on a link, or to a new tab when it cannot be read.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { downloadImage, fileNameFromUrl } from './downloadImage';
import { FITTED, type PhotoView, pinch, ZOOM_STEP, zoomAt, zoomTo } from './viewerZoom';

describe('viewer zoom', () => {
  it('moves in steps between its limits', () => {
    let view: PhotoView = FITTED;
    // Twenty steps of 0.4 would lead from 1 to 9, so the last ones press against the limit of 8.
    for (let i = 0; i < 20; i++) view = zoomTo(view, view.zoom + ZOOM_STEP);
    expect(view.zoom).toBe(8);
    expect(zoomTo(view, view.zoom - ZOOM_STEP).zoom).toBe(7.6);
  });

  it('centres the photo once it fits', () => {
    expect(zoomTo({ zoom: 1.4, x: 50, y: 20 }, 1)).toEqual(FITTED);
    // 0.8 is raised to 1, where the photo fits, so the pointer no longer matters.
    expect(zoomAt({ zoom: 1.2, x: 50, y: 20 }, 0.8, { x: 9, y: 9 })).toEqual(FITTED);
  });

  it('keeps the point under the pointer in place', () => {
    const corner = { x: -200, y: -100 };
    // Moves the photo to x 80 and y 40: -200 + 200 * 1.4 and -100 + 100 * 1.4. The next step leads
    // to 160 and 80.
    const near = zoomAt(FITTED, 1.4, corner);
    const nearer = zoomAt(near, 1.8, corner);
    // The corner's distance from the photo's centre grows with the zoom, its place on screen does not change.
    expect(nearer.x + corner.x * nearer.zoom).toBeCloseTo(corner.x);
    expect(nearer.y + corner.y * nearer.zoom).toBeCloseTo(corner.y);
    const widest = { zoom: 8, x: 3, y: 4 };
    // The same object comes back, not an equal one, so React has no new state to render.
    expect(zoomAt(widest, 8.4, corner)).toBe(widest);
  });
});

it('fingers stretch the photo between them, and one alone moves it', () => {
  const from = [
    { x: -50, y: 0 },
    { x: 50, y: 0 },
  ];
  const to = [
    { x: -90, y: 10 },
    { x: 110, y: 10 },
  ];
  // The distance grows from 100 to 200, which doubles the zoom, and the middle moves from the
  // centre to 10, 10.
  expect(pinch(FITTED, from, to)).toEqual({ zoom: 2, x: 10, y: 10 });
  expect(pinch({ zoom: 2, x: 0, y: 0 }, to, from)).toEqual(FITTED);
  // A single finger has no distance to compare, so the zoom stays and the photo moves by 7 and -7.
  expect(pinch({ zoom: 2, x: 5, y: 5 }, [{ x: 0, y: 0 }], [{ x: 7, y: -7 }])).toEqual({
    zoom: 2,
    x: 12,
    y: -2,
  });
});

describe('downloads', () => {
  afterEach(() => vi.useRealTimers());

  // Query and fragment are not part of the path. The broken escape and the address without a host
  // both throw inside and give an empty name.
  it.each([
    ['https://a.example/x/my%20cat.png?w=1#top', 'my cat.png'],
    ['/uploads/a.jpg', 'a.jpg'],
    ['https://a.example/x/', ''],
    ['https://a.example/%E0%A4%A', ''],
    ['http://', ''],
  ])('reads the name of %s', (url, name) => {
    expect(fileNameFromUrl(url)).toBe(name);
  });

  it.each([
    ['saves the picture', 200, ['cat.png'], 0],
    ['opens the address after an error answer', 404, [], 1],
  ])('%s', async (_name, status, saved, opened) => {
    // The object URL is released by a timer, which `runAllTimers` below runs without waiting.
    vi.useFakeTimers();
    vi.stubGlobal('fetch', async () => new Response('x', { status }));
    Object.assign(URL, { createObjectURL: () => 'blob:x', revokeObjectURL: vi.fn() });
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    const names: string[] = [];
    // A `function`, since an arrow would not receive the clicked link as `this`.
    vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
      names.push(this.download);
    });
    // The blank name is trimmed to nothing, so the one from the address is used.
    await downloadImage('https://a.example/cat.png', ' ');
    vi.runAllTimers();
    expect(names).toEqual(saved);
    expect(open).toHaveBeenCalledTimes(opened);
  });
});
