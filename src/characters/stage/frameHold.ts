export type FrameHold = ReturnType<typeof createFrameHold>;

/**
 * Keeps a stage from drawing while the page waits for an answer of the graphics, such as a picture. They do all in
 * turn, so the page would stand still for every frame that they are given meanwhile.
 */
export function createFrameHold() {
  const awaited = new Set<Promise<unknown>>();
  return {
    get isHeld() {
      return awaited.size > 0;
    },
    during<Answer>(answer: Promise<Answer>): Promise<Answer> {
      awaited.add(answer);
      const forget = () => awaited.delete(answer);
      answer.then(forget, forget);
      return answer;
    },
  };
}
