/** By place, the choice that was made last. */
const last = new Map<string, object>();

/**
 * Saves what was chosen for a place that holds one thing, such as a picture that is still being uploaded. On a slow
 * line, people close the window, come back and choose another: the earlier one must not arrive over that.
 */
export async function lastChoice<Choice>(
  place: string,
  chosen: Choice | Promise<Choice>,
  save: (choice: Choice) => Promise<unknown>,
): Promise<void> {
  const mine = {};
  last.set(place, mine);
  const choice = await chosen;
  if (last.get(place) === mine) await save(choice);
}
