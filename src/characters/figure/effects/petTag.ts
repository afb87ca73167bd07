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
import { mix, smoothstep } from '@/core/numbers';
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

/** Metres beside its owner at which a name of the usual size is gone, and clear of them again. */
const [COVERED, CLEAR] = [0.28, 0.5];
/** From higher up one looks over its owner. */
const OWNER_HEIGHT = 1.4;

/** Over a pet; on a stage one is so near that it would cross its owner's legs, and it lies larger at the pet's feet. */
const OVER = { share: 1, lift: 0.1, heads: 0.3 };
const AT_FEET = { share: 1.25, lift: -0.14, heads: 0 };

/** How much of a name is to be seen from `eye`: nothing of one behind its owner, which would seem to be written on them. */
function clearness(eye: Vector3, at: Vector3, owner: Vector3, share: number): number {
  const [x, z] = [at.x - eye.x, at.z - eye.z];
  const far = Math.hypot(x, z) || 1;
  const [ownerX, ownerZ] = [owner.x - eye.x, owner.z - eye.z];
  const way = (ownerX * x + ownerZ * z) / far ** 2;
  // Nobody is in the way of their own eyes.
  if (Math.hypot(ownerX, ownerZ) < COVERED || way <= 0 || way >= 1) return 1;
  if (mix(eye.y, at.y, way) > owner.y + OWNER_HEIGHT) return 1;
  return smoothstep(COVERED * share, CLEAR * share, Math.abs(ownerX * z - ownerZ * x) / far);
}

/** A pet's name, hidden when the pet is. */
export function createPetTag(name: string, colour: string, owner: Object3D, isOnStage: boolean) {
  const { share, lift, heads } = isOnStage ? AT_FEET : OVER;
  const map = new CanvasTexture(drawPetTag(name, colour));
  map.colorSpace = SRGBColorSpace;
  const material = new SpriteMaterial({
    map,
    // At its feet it would sink into the stand.
    depthTest: !isOnStage,
    depthWrite: false,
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
  const eye = new Vector3();
  const ownerAt = new Vector3();
  sprite.onBeforeRender = (_renderer, _scene, camera) => {
    eye.setFromMatrixPosition(camera.matrixWorld);
    material.opacity = clearness(eye, at, ownerAt.setFromMatrixPosition(owner.matrixWorld), share);
  };
  return {
    sprite,
    /** After the pet moved: its world matrix is read as it stands. */
    follow({ matrixWorld }: Object3D) {
      matrixWorld.decompose(at, turn, size);
      at.y += heads * Math.max(0.2, size.y) + lift;
      (sprite.matrixWorld as Matrix4).compose(at, UNTURNED, room);
    },
    dispose() {
      sprite.removeFromParent();
      map.dispose();
      material.dispose();
    },
  };
}
