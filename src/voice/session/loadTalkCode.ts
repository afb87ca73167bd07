/** Loads the part of voice and calls that only a talk needs. Rejects with a text for the person. */
export async function loadTalkCode<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (error) {
    throw new Error('Cannot reach the Velmora server.', { cause: error });
  }
}
