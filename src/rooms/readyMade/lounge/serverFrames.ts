/*
 * Hangs two framed canvases on the wall, a wide one for the banner and a square one for the icon.
 * Each is painted at once with a fill and, for the icon, initials; a picture that loads later is
 * painted over the same canvas, so mesh and material stay as they are.
 */
import { MeshStandardMaterial, PlaneGeometry } from 'three';
import type { Vec3 } from '@/core/three/vec3';
import type { RoomServer } from '@/rooms/scene/roomObject';
import type { RoomKit } from '../kit/bakedRoomKit';

/** The server's banner and icon, hung opposite the TV. Until a picture arrives, its place is green. */
export function hangServerFrames(kit: RoomKit, { name = '', iconUrl, bannerUrl }: RoomServer): void {
  const frame = (
    size: [number, number],
    [x, y, z]: Vec3,
    pixels: [number, number],
    thick: number,
    fill: string,
    url?: string,
    letters = '',
  ) => {
    const draw = (context: CanvasRenderingContext2D) => {
      context.fillStyle = fill;
      context.fillRect(0, 0, ...pixels);
      context.fillStyle = '#64e6ac';
      context.font = 'bold 96px system-ui, sans-serif';
      context.textAlign = 'center';
      context.textBaseline = 'middle';
      if (letters) context.fillText(letters, pixels[0] / 2, pixels[1] / 2);
    };
    const texture = kit.srgbTexture(pixels[0], pixels[1], draw);
    const material = kit.track(new MeshStandardMaterial({ map: texture, roughness: 0.65 }));
    kit.mesh(new PlaneGeometry(...size), material, [x, y, z]).rotation.y = Math.PI;
    const [w, h] = size;
    // The level strips are longer by twice the thickness and cover the corners, while the upright
    // ones fit between them. For the banner that is 5.32 long, with uprights at 2.63 either side.
    for (const s of [-1, 1]) {
      kit.box([w + thick * 2, thick, 0.04], [x, y + (s * (h + thick)) / 2, z + 0.01], '#3a2e22');
      kit.box([thick, h, 0.04], [x + (s * (w + thick)) / 2, y, z + 0.01], '#3a2e22');
    }
    // With no address, or when loading fails, the first painting simply stays.
    if (!url) return;
    const image = new Image();
    // Must be set before src, or a picture from another origin would taint the canvas and WebGL
    // would refuse it as a texture.
    image.crossOrigin = 'anonymous';
    image.onload = () => {
      const context = (texture.image as HTMLCanvasElement).getContext('2d');
      // The picture can arrive after the room has been disposed of.
      if (kit.isDisposed() || !context) return;
      // The larger ratio fills the canvas and crops the overflow evenly. A 1024 by 256 banner on
      // 512 by 148 takes 0.578, becomes 592 wide and starts at -40.
      const scale = Math.max(pixels[0] / image.width, pixels[1] / image.height);
      const [iw, ih] = [image.width * scale, image.height * scale];
      context.clearRect(0, 0, ...pixels);
      context.fillStyle = fill;
      if (!letters) context.fillRect(0, 0, ...pixels);
      context.drawImage(image, (pixels[0] - iw) / 2, (pixels[1] - ih) / 2, iw, ih);
      texture.needsUpdate = true;
    };
    image.src = url;
  };
  // The pixel sizes keep nearly the same proportions as the panels, otherwise pictures would look
  // stretched.
  frame([5.2, 1.5], [0, 3.55, 12.88], [512, 148], 0.06, '#1e2d26', bannerUrl);
  frame(
    [1.3, 1.3],
    [0, 1.9, 12.87],
    [256, 256],
    0.05,
    '#2b3d33',
    iconUrl,
    [...name].slice(0, 2).join('').toUpperCase(),
  );
}
