import {
  BoxGeometry,
  CanvasTexture,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  SRGBColorSpace,
} from 'three';
import { canvasOf, linearFade } from '@/core/three/paint';
import type { Vec3 } from '@/core/three/vec3';

interface Television {
  at: Vec3;
  width: number;
  height: number;
  frame?: string;
}

/** The engine's television, as it stands before anybody plays something. */
export function television({ at, width, height, frame = '#334f55' }: Television) {
  const tv = new Group();
  tv.position.set(...at);
  const part = (size: Vec3, z: number, colour: string) => {
    const made = new Mesh(
      new BoxGeometry(...size),
      new MeshStandardMaterial({ color: colour, roughness: 0.9 }),
    );
    made.position.z = z;
    tv.add(made);
  };
  part([width + 0.2, height + 0.2, 0.16], -0.05, frame);
  part([width, height, 0.2], 0, '#141a21');
  part([width - 0.2, height - 0.2, 0.08], 0.12, '#313b43');
  const picture = new CanvasTexture(canvasOf(1024, 576, paintClock));
  picture.colorSpace = SRGBColorSpace;
  const tall = Math.min(height - 0.36, ((width - 0.38) * 9) / 16);
  const screen = new Mesh(new PlaneGeometry((tall * 16) / 9, tall), new MeshBasicMaterial({ map: picture }));
  screen.position.z = 0.19;
  tv.add(screen);
  return tv;
}

function paintClock(context: CanvasRenderingContext2D) {
  context.fillStyle = linearFade(
    context,
    [0, 0, 1024, 576],
    [
      [0, '#1b293e'],
      [1, '#080e17'],
    ],
  );
  context.fillRect(0, 0, 1024, 576);
  context.fillStyle = '#d9dfeb';
  context.textAlign = 'center';
  context.font = '300 112px sans-serif';
  context.fillText('21:40', 512, 290);
}
