/** The address if it leads to a web page: what bots and pages name could also run as code. */
export function safeHttpUrl(text: string | null | undefined): string | undefined {
  return text && /^https?:\/\//i.test(text) ? text : undefined;
}
