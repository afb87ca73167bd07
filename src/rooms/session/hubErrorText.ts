/** What to tell people of a failed call; empty for what they need not hear. */
export function hubErrorText(error: unknown): string {
  const message = error instanceof Error ? error.message : '';
  if (/method does not exist/i.test(message)) {
    return 'The running server is out of date. Rebuild and restart the Velmora API, then reopen the room.';
  }
  if (/please wait before using that room action/i.test(message)) return '';
  const words = /HubException: *([\s\S]*)$/.exec(message)?.[1];
  if (words) return words;
  const isForPeople = message && !/unexpected error|invoking/i.test(message);
  return isForPeople ? message : 'That did not work. Please try again.';
}
