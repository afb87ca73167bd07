/**
 * Waits, and tells whether the person has begun to write meanwhile. What a slow line brings late must not open over
 * that, nor get the rest of their words.
 */
export async function writesDuring(waiting: Promise<unknown>): Promise<boolean> {
  let isWriting = false;
  const hear = () => {
    isWriting = true;
  };
  addEventListener('input', hear, true);
  try {
    await waiting;
  } finally {
    removeEventListener('input', hear, true);
  }
  return isWriting;
}
