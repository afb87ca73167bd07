import type { Object3D } from 'three';
import { isReducedMotion } from '@/core/presence/quietMotion';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { BuildDenRoom } from '@/rooms/scene/roomObject';
import { createPaces } from './paces';
import { createDenRoom } from './room/createDenRoom';
import { createDenSounds } from './sounds';

const hourNow = () => new Date().getHours();
/** With its minutes, for a sun that rises slowly. */
const clockNow = () => hourNow() + new Date().getMinutes() / 60;

/** A Den that lives: its fires burn, its clocks strike, its doors and badges move. */
export const buildDenRoom: BuildDenRoom = (scene, colliders, { layout, photos }, onStatus) => {
  const { roomQuality } = useSettingsStore.getState();
  const lampShadows = roomQuality === 'high';
  const thinTrim = roomQuality !== 'low';
  const room = createDenRoom(colliders, layout, { lampShadows, thinTrim, photos, onStatus });
  const { shell, badges, overhead } = room;
  const sounds = createDenSounds();
  const paces = createPaces();
  let music = false;
  let chimed = hourNow();

  const calmly = (lively: number, calm: number) => () => (isReducedMotion() ? calm : lively);
  const never = Number.POSITIVE_INFINITY;
  paces.every(calmly(60, 140), room.flicker);
  paces.every(calmly(50, 1000), (step, time) => room.move(time, step, isReducedMotion()));
  paces.every(calmly(80, never), () => shell.moveAir(clockNow()));
  paces.every(calmly(50, never), (_, time) => badges.bob(time));
  paces.every(calmly(130, never), () => music && badges.dance());
  paces.every(
    () => 0,
    (step) => {
      shell.doors.moveDoors(step);
      room.moveBursts(step);
    },
  );
  paces.every(
    () => 1000,
    () => {
      const hour = hourNow();
      if (hour === chimed) return;
      chimed = hour;
      // Whoever comes back to the page later has missed it.
      if (room.hasClock() && new Date().getMinutes() === 0) sounds.chime(hour % 12 || 12);
    },
  );
  let targets: readonly Object3D[] = [];
  let mirrors = room.mirrors();
  /** The scene asks for these in every picture. */
  function list() {
    targets = [...room.pieces.targets, ...badges.signs(), ...shell.targets];
    mirrors = room.mirrors();
  }
  list();

  scene.add(room.root);
  return {
    ready: Promise.resolve(),
    update: paces.update,
    get mirrors() {
      return mirrors;
    },
    dress: room.light.dress,
    get targets() {
      return targets;
    },
    setDen(next) {
      room.change(next.layout, next.photos);
      list();
    },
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
      for (const part of [...overhead, ...room.pieces.lowered]) part.visible = !on;
    },
    redraw: room.redraw,
    drawn: room.free,
    dispose() {
      sounds.dispose();
      room.dispose();
    },
  };
};
