/*
 * Hands the television two streams that carry the same id, one after the other, and expects the
 * second to be the one on show. A change has to be noticed by the stream object, since the id
 * stays the same.
 */
import type { Texture } from 'three';
import { expect, it, vi } from 'vitest';
import type { SceneState } from '../sceneState';
import type { Television } from './television';
import { createTvPicture } from './tvPicture';

it('a screen on the television goes on after its connection was repaired', () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
  const container = document.createElement('div');
  const canvas = container.appendChild(document.createElement('canvas'));
  let shown: MediaProvider | null = null;
  const show = (texture: Texture<HTMLVideoElement> | null) => {
    shown = texture?.image.srcObject ?? null;
  };
  const tv = { idle: {}, show } as unknown as Television;
  const picture = createTvPicture({ container, canvas } as unknown as SceneState, tv);
  const screen = () => ({ id: 'screen', getVideoTracks: () => [] }) as unknown as MediaStream;
  picture.setScreen(screen());
  const repaired = screen();
  picture.setScreen(repaired);
  expect(shown).toBe(repaired);
});
