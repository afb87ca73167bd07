/*
 * Checks that when a reaction goes, the one that moves into its place is animated, and nothing
 * else.
 */
import { render, waitFor } from '@testing-library/react';
import { expect, it } from 'vitest';
import { Reactions } from './Reactions';

it('takes no tap on a reaction that has just come into the place of one that others took back', async () => {
  // The text of each animated element, in order. “😢1” is the emoji followed by its count of one
  // user.
  const settling: (string | null)[] = [];
  Element.prototype.animate = function (this: Element) {
    settling.push(this.textContent);
    return {} as Animation;
  };
  const row = (...emoji: string[]) => (
    <Reactions
      reactions={emoji.map((one) => ({ emoji: one, userIds: ['ben'] }))}
      people={new Map()}
      selfId="ada"
      onToggle={() => undefined}
    />
  );
  const { rerender } = render(row('👍', '😢'));
  rerender(row('😢'));
  await waitFor(() => expect(settling).toEqual(['😢1']));
});
