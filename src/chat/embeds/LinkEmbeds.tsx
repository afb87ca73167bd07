/** What the links of a message lead to. */
export function LinkEmbeds(_props: { urls: string[] }) {
  return null;
}
