/** Tells when somebody writes. What sliders and switches bring is no `InputEvent`. */
export function onWriting(hear: () => void): () => void {
  const listen = (event: Event) => event instanceof InputEvent && hear();
  addEventListener('input', listen, true);
  return () => removeEventListener('input', listen, true);
}

/**
 * Waits, and tells whether the person has begun to write meanwhile. What a slow line brings late must not open over
 * that, nor get the rest of their words.
 */
export async function writesDuring(waiting: Promise<unknown>): Promise<boolean> {
  let isWriting = false;
  const stopListening = onWriting(() => {
    isWriting = true;
  });
  await waiting.finally(stopListening);
  return isWriting;
}
