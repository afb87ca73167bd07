import { beforeAll, expect, it, vi } from 'vitest';
import type { CallInfo } from '@/core/wire/voice';
import { useCallStore } from './callStore';
import { preloadTalkCode } from './loadTalkCode';
import { createCamera } from './session/camera';
import type { LocalTalk } from './session/localTalk';

let arrive = () => {};
vi.mock('./capture/captureMicrophone', () => ({ captureMicrophone: async () => ({ getTracks: () => [] }) }));
vi.mock('./callStay', () => ({
  createCallStay: () => {
    const mesh = { setTrack: () => undefined };
    const talk = { store: useCallStore, mesh, isOver: () => false, announceVideo: () => undefined };
    const enter = () =>
      new Promise((resolve) => {
        arrive = () => resolve(true);
      });
    return {
      talk: { camera: createCamera(talk as unknown as LocalTalk) },
      enter,
      end: async () => undefined,
    };
  },
}));

beforeAll(async () => void (await preloadTalkCode()));

it.each([
  ['is turned on', true, false, 0, true],
  ['is turned on by "Accept with video"', false, true, 0, true],
  ['stays on that was turned on meanwhile', true, false, 1, true],
  ['stays off that was turned off again meanwhile', true, false, 2, false],
])('as an answered call begins, a camera %s', async (_, video, withCamera, presses, isOn) => {
  vi.stubGlobal(
    'MediaStream',
    class {
      getTracks = () => [];
      addTrack = () => undefined;
    },
  );
  const camera = { getVideoTracks: () => [{ stop: () => undefined }] };
  Object.assign(navigator, { mediaDevices: { getUserMedia: async () => camera } });
  const { setState, getState } = useCallStore;
  const other = { id: 'ben' } as CallInfo['other'];
  setState({ status: 'incoming', conversationId: 'c', other, video, cameraOn: false });
  const answering = getState().acceptIncoming(withCamera);
  await vi.waitFor(() => expect(getState().connecting).toBe(true));
  for (let press = 0; press < presses; press++) await getState().toggleCamera();
  arrive();
  await answering;
  await new Promise((resolve) => setTimeout(resolve));
  expect(getState().cameraOn).toBe(isOn);
  await getState().endCall();
});
