/** What a failed request says to the person who waits for it, or `fallback` when it came without a word. */
export function failureText(error: unknown, fallback: string): string {
  // What `fetch` throws when no response came; its own wording differs between browsers and helps nobody.
  if (error instanceof TypeError) return 'Cannot reach the Velmora server.';
  // An answer that is no JSON, such as a proxy's page.
  if (error instanceof SyntaxError) return fallback;
  return (error instanceof Error && error.message) || fallback;
}
