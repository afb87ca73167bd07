import type { DataTexture, Material } from 'three';
import { expect, it } from 'vitest';
import { createRoomLight, type RoomLight } from './roomLight';

const SKY = { half: 6, lampColour: '#ffffff', skyColour: '#ffffff', day: 1 };

/** A room's light whose marks can be taken away again, as when a piece goes. */
function lightRoom() {
  let last = () => {};
  const light = createRoomLight({
    track: (thing) => thing,
    enlist(list, entry) {
      list.push(entry);
      last = () => void list.splice(list.indexOf(entry), 1);
      return entry;
    },
  });
  light.surround(SKY);
  return {
    light,
    mark(put: (light: RoomLight) => void) {
      put(light);
      return last;
    },
    picture() {
      light.finish();
      const shader = {
        uniforms: {} as Record<string, { value: DataTexture }>,
        vertexShader: '',
        fragmentShader: '',
      };
      light.dress({} as Material).onBeforeCompile(shader as never, {} as never);
      return shader.uniforms.roomMap?.value.image.data as Uint8Array;
    },
  };
}

it.each<[string, (light: RoomLight) => void, (light: RoomLight) => void]>([
  ['a piece', (light) => light.stands(-5.8, 5.9, 2, 1), (light) => light.stands(0.3, -0.2, 2, 1)],
  ['a lamp', (light) => light.lamp(-5, 5, 3, 0.4), (light) => light.lamp(-3, 4, 3, 0.4)],
  ['a window', (light) => light.window(0, 6, 0, -1, 2, 0.7), (light) => light.window(6, 1, -1, 0, 2, 0.7)],
])('after %s moved looks as if it had always been there', (_, before, after) => {
  const [edited, anew] = [lightRoom(), lightRoom()];
  const remove = edited.mark(before);
  for (const room of [edited, anew]) {
    room.mark((light) => light.stands(-4.5, 5, 1, 1, 0.7));
    room.mark((light) => light.lamp(-4, 3, 4, 0.3));
    room.mark((light) => light.window(2, 6, 0, -1, 1, 0.5));
  }
  edited.picture();
  remove();
  edited.mark(after);
  anew.mark(after);
  const [now, wanted] = [edited.picture(), anew.picture()];
  // Sums of another order may round to the neighbouring shade.
  expect(now.findIndex((shade, n) => Math.abs(shade - (wanted[n] ?? 0)) > 1)).toBe(-1);
});
