/** Opens an address outside the program. */
export function openExternal(url: string): void {
  window.open(url, '_blank', 'noopener');
}
