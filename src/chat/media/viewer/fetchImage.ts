/** Reads a picture without credentials. An error answer is a failure, not a picture. */
export async function fetchImage(url: string): Promise<Blob> {
  const response = await fetch(url, { credentials: 'omit' });
  if (!response.ok) throw new Error(`The image could not be read (${response.status}).`);
  return response.blob();
}
