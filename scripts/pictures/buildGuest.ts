import { AnimationMixer, Box3, Group, type Material, type Mesh } from 'three';
import type { CharacterArtKit } from '@/characters/figure/characterArt';
import { createCharacterArt } from '@/characters/figure/createCharacterArt';
import { isEmote } from '@/core/characters/emotes';
import { createModelLoader } from '@/core/three/createModelLoader';
import { CAST, type Guest } from './cast';

let kit: Promise<CharacterArtKit> | undefined;

/** Somebody standing or sitting in a room. `dress` gives them the light of the furniture. */
export async function buildGuest(guest: Guest, dress?: (material: Material) => unknown) {
  const holder = new Group();
  holder.position.set(...guest.at);
  holder.rotation.y = guest.heading;
  holder.add(guest.who === 'cat' ? await cat() : await person(guest));
  holder.traverse((child) => {
    const mesh = child as Mesh;
    if (!mesh.isMesh) return;
    mesh.castShadow = mesh.receiveShadow = true;
    mesh.frustumCulled = false;
    for (const material of [mesh.material].flat()) dress?.(material);
  });
  return holder;
}

async function person({ who, pose = 'idle' }: Guest) {
  kit ??= createCharacterArt();
  const figure = (await kit).create(CAST[who]);
  await figure.ready;
  const emote = isEmote(pose);
  if (emote) figure.emote(pose);
  figure.animate(emote ? 'idle' : pose, 0.7);
  figure.animate(emote ? 'idle' : pose, 0);
  return figure.object;
}

async function cat() {
  const { scene, animations } = await createModelLoader().loadAsync('lounge/pets/cat.glb');
  const bounds = new Box3().setFromObject(scene, true);
  scene.scale.setScalar(0.29 / (bounds.max.y - bounds.min.y));
  scene.rotation.y = -Math.PI / 2;
  const mixer = new AnimationMixer(scene);
  const found = animations.find(({ name }) => name === 'CatArmature|Idle');
  if (found) mixer.clipAction(found).play();
  mixer.setTime(0.2);
  return scene;
}
