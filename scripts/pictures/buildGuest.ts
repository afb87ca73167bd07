import { AnimationMixer, Box3, Group, type Material, type Mesh } from 'three';
import { type GLTF, GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { avatar, mixed } from '../characters/check/rig';
import { type Guest, roleOf } from './cast';

/** How deep a figure of parts sinks into its seat. */
const SEAT_METRES = -0.87;

/** Somebody standing or sitting in a room. `dress` gives them the light of the furniture. */
export async function buildGuest(guest: Guest, dress?: (material: Material) => unknown) {
  const { file, height, tints, hair = [], clip } = roleOf(guest);
  const model = await new GLTFLoader().loadAsync(`lounge/${file}.glb`);
  const holder = new Group();
  holder.position.set(...guest.at);
  holder.rotation.y = guest.heading;
  if (clip) holder.add(pet(model, height, clip));
  else {
    const parts = { Head: model, Body: model, Legs: model, Feet: model };
    const puppet = tints ? mixed(model, parts, tints, hair, SEAT_METRES) : avatar(model, height);
    puppet.pose(guest.pose ?? 'idle');
    holder.add(puppet.object);
  }
  holder.traverse((child) => {
    const mesh = child as Mesh;
    if (!mesh.isMesh) return;
    mesh.castShadow = mesh.receiveShadow = true;
    mesh.frustumCulled = false;
    for (const material of [mesh.material].flat()) dress?.(material);
  });
  return holder;
}

function pet({ scene, animations }: GLTF, height: number, clip: string) {
  const bounds = new Box3().setFromObject(scene, true);
  scene.scale.setScalar(height / (bounds.max.y - bounds.min.y));
  scene.rotation.y = -Math.PI / 2;
  const mixer = new AnimationMixer(scene);
  const found = animations.find(({ name }) => name === clip);
  if (found) mixer.clipAction(found).play();
  mixer.setTime(0.2);
  return scene;
}
