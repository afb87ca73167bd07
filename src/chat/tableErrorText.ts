/** What a failed request says to someone working with a table. */
export function tableErrorText(error: unknown): string {
  return error instanceof Error ? error.message : 'Something went wrong.';
}
