/** Case and the shape of quotes make no difference: phones write ’ where keyboards have '. */
const fold = (text: string) =>
  text
    .replace(/[‘’‚‛`´]/g, "'")
    .replace(/[“”„‟]/g, '"')
    .toLowerCase();

/** Whether a text has every word of a search, in any order. */
export function searchWords(search: string): (text: string) => boolean {
  const words = fold(search).split(/\s+/).filter(Boolean);
  return (text) => {
    const folded = fold(text);
    return words.every((word) => folded.includes(word));
  };
}
