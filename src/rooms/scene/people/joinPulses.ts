/*
 * Shows short expanding rings in the scene, each kept in a map with its starting time. `add` puts
 * one in, and `update` must run each frame to grow, fade and finally remove it. All rings share
 * one geometry but own their material, so `remove` frees only the material and `dispose` frees the
 * geometry last.
 */
import { AdditiveBlending, DoubleSide, Mesh, MeshBasicMaterial, RingGeometry, type Scene } from 'three';
import { isReducedMotion } from '@/core/presence/quietMotion';

const LIFE_MS = 1300;

/** A ring of light runs outwards where somebody has just come in. */
export function createJoinPulses(scene: Scene, canvas: HTMLCanvasElement) {
  const shape = new RingGeometry(0.35, 0.46, 40).rotateX(-Math.PI / 2);
  const pulses = new Map<Mesh<RingGeometry, MeshBasicMaterial>, number>();

  function remove(ring: Mesh<RingGeometry, MeshBasicMaterial>) {
    ring.removeFromParent();
    ring.material.dispose();
    pulses.delete(ring);
  }

  return {
    add(x: number, y: number, z: number) {
      // With reduced motion no ring is made at all.
      if (isReducedMotion()) return;
      const light = new MeshBasicMaterial({
        color: '#8cf3c4',
        transparent: true,
        opacity: 0.8,
        blending: AdditiveBlending,
        side: DoubleSide,
        depthWrite: false,
      });
      const ring = new Mesh(shape, light);
      ring.position.set(x, y + 0.05, z);
      ring.renderOrder = 3;
      scene.add(ring);
      pulses.set(ring, performance.now());
    },

    update(time: number) {
      for (const [ring, start] of pulses) {
        // A ring may be added later than the time its first frame carries, so a negative age is
        // held at 0. After 650 ms age is 0.5: scale 3.25, opacity 0.2.
        const age = Math.max(0, time - start) / LIFE_MS;
        if (age >= 1) remove(ring);
        ring.scale.setScalar(1 + 4.5 * age);
        ring.material.opacity = 0.8 * (1 - age) ** 2;
      }
      const count = String(pulses.size);
      // Written only when the count changes, which spares the page an attribute change in every
      // frame.
      if (canvas.dataset.joinPulses !== count) canvas.dataset.joinPulses = count;
    },

    dispose() {
      for (const ring of pulses.keys()) remove(ring);
      shape.dispose();
    },
  };
}
