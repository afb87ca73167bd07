import { isReducedMotion } from '@/core/presence/quietMotion';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { BuildDenRoom } from '@/rooms/scene/roomObject';
import { createPaces } from './paces';
import { createDenRoom } from './room/createDenRoom';
import { keepShadows } from './room/hangLamp';
import { createDenSounds } from './sounds';

const hourNow = () => new Date().getHours();
/** With its minutes, for a sun that rises slowly. */
const clockNow = () => hourNow() + new Date().getMinutes() / 60;

/** A Den that lives: its fires burn, its clocks strike, its doors and badges move. */
export const buildDenRoom: BuildDenRoom = (scene, colliders, { layout, photos }, onStatus) => {
  const lampShadows = useSettingsStore.getState().roomQuality === 'high';
  const room = createDenRoom(colliders, layout, { lampShadows, photos, onStatus });
  const { shell, badges, pieces, overhead } = room;
  const sounds = createDenSounds();
  const paces = createPaces();
  let music = false;
  let chimed = hourNow();

  const calmly = (lively: number, calm: number) => () => (isReducedMotion() ? calm : lively);
  const never = Number.POSITIVE_INFINITY;
  const { flicker, move } = room;
  if (flicker) paces.every(calmly(60, 140), flicker);
  if (move) paces.every(calmly(50, 1000), (step, time) => move(time, step));
  if (shell.moveAir) paces.every(calmly(80, never), () => shell.moveAir?.(clockNow()));
  paces.every(calmly(50, never), (_, time) => badges.bob(time));
  paces.every(
    () => 130,
    () => music && badges.dance(),
  );
  paces.every(
    () => 0,
    (step) => {
      shell.doors.moveDoors(step);
      room.moveBursts(step);
    },
  );
  if (room.hasClock)
    paces.every(
      () => 1000,
      () => {
        const hour = hourNow();
        if (hour === chimed) return;
        chimed = hour;
        // Whoever comes back to the page later has missed it.
        if (new Date().getMinutes() === 0) sounds.chime(hour % 12 || 12);
      },
    );

  scene.add(room.root);
  return {
    ready: Promise.resolve(),
    update: paces.update,
    mirrors: room.mirrors,
    dress: room.light.dress,
    targets: [...pieces.targets, ...shell.targets],
    setDoors: (closed, animate, viewer) =>
      shell.doors.setDenDoors(closed, animate && !isReducedMotion(), viewer),
    setDashboard(text, canOpen) {
      room.showDashboard(text, canOpen);
      badges.showDashboard(canOpen);
    },
    setMusicPlaying(on) {
      music = on;
      badges.setMusicPlaying(on);
      room.setMusicPlaying(on);
    },
    setSoundsEnabled: sounds.setEnabled,
    effect(kind, index) {
      if (room.effect(kind, index)) sounds.pop();
    },
    setOverview(on) {
      shell.setOverview(on);
      for (const part of [...overhead, ...pieces.lowered]) part.visible = !on;
    },
    redraw() {
      if (room.pendant && lampShadows) keepShadows(room.pendant, room.still, shell.floor);
    },
    dispose() {
      sounds.dispose();
      room.dispose();
    },
  };
};
