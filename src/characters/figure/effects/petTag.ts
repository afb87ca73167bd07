import {
  CanvasTexture,
  type Matrix4,
  type Object3D,
  Quaternion,
  Sprite,
  SpriteMaterial,
  SRGBColorSpace,
  Vector3,
} from 'three';
import { block, canvasOf, fitText } from '@/core/three/paint';

/** Metres: readable across a room. */
const SIZE = new Vector3(0.55, 0.14, 1);
const UNTURNED = new Quaternion();

function drawPetTag(name: string, colour: string): HTMLCanvasElement {
  return canvasOf(256, 64, (context) => {
    block(context, 'rgba(14, 12, 24, .82)', 4, 8, 248, 48, 24);
    context.strokeStyle = colour;
    context.lineWidth = 3;
    context.stroke();
    context.fillStyle = '#f4efff';
    context.font = '600 26px system-ui, sans-serif';
    context.textAlign = 'center';
    context.textBaseline = 'middle';
    context.fillText(fitText(context, name, 220), 128, 33);
  });
}

/** A pet's name, floating over it. */
export function createPetTag(name: string, colour: string, share = 1) {
  const map = new CanvasTexture(drawPetTag(name, colour));
  map.colorSpace = SRGBColorSpace;
  const material = new SpriteMaterial({
    map,
    depthTest: false,
    transparent: true,
    fog: false,
    toneMapped: false,
  });
  const sprite = new Sprite(material);
  sprite.renderOrder = 5;
  sprite.matrixAutoUpdate = false;
  sprite.matrixWorldAutoUpdate = false;
  const room = new Vector3(SIZE.x * share, SIZE.y * share, 1);
  const at = new Vector3();
  const size = new Vector3();
  const turn = new Quaternion();
  return {
    sprite,
    /** After the pet moved: its world matrix is read as it stands. */
    follow({ matrixWorld }: Object3D) {
      matrixWorld.decompose(at, turn, size);
      at.y += 0.3 * Math.max(0.2, size.y) + 0.1;
      (sprite.matrixWorld as Matrix4).compose(at, UNTURNED, room);
    },
    dispose() {
      sprite.removeFromParent();
      map.dispose();
      material.dispose();
    },
  };
}
