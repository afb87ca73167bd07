import { type Object3D, Quaternion } from 'three';
import { ease } from '@/core/numbers';

const SECONDS = 0.2;

/** Lets a figure move from one way of standing to the next where its pose would jump. */
export function createPoseBlend(body: Object3D, bones: Object3D[]) {
  const parts = [body, ...bones].map((object) => ({ object, from: new Quaternion() }));
  const goal = new Quaternion();
  let doing = '';
  let left = 0;
  let height = 0;
  return {
    /** Before the new pose is set. Without time there is nothing to see of the way there. */
    start(does: string, dt: number) {
      if (does !== doing && dt) {
        left = SECONDS;
        height = body.position.y;
        for (const { object, from } of parts) from.copy(object.quaternion);
      }
      doing = does;
    },
    /** Answers whether the figure is still on its way. */
    apply(dt: number): boolean {
      left = dt ? Math.max(0, left - dt) : 0;
      if (!left) return false;
      const eased = ease(1 - left / SECONDS);
      body.position.y = height + (body.position.y - height) * eased;
      for (const { object, from } of parts)
        object.quaternion.copy(from).slerp(goal.copy(object.quaternion), eased);
      return true;
    },
  };
}
