/*
 * Clicks two buttons with the browser's click count in `detail`: 1 and 2 for the halves of a
 * double click, 0 for the keyboard.
 */
import { expect, it } from 'vitest';
import { guardDoubleClicks } from './doubleClicks';

it('drops the second half of a double click where another button has come under the pointer', () => {
  guardDoubleClicks();
  const pressed: string[] = [];
  const buttons = ['Accept June', 'Accept Sam'].map((name) => {
    const button = document.createElement('button');
    button.onclick = () => pressed.push(name);
    document.body.append(button);
    return button;
  });
  const click = (index: number, detail: number) =>
    buttons[index]?.dispatchEvent(new MouseEvent('click', { detail, bubbles: true, cancelable: true }));
  click(0, 1);
  click(1, 2);
  expect(pressed).toEqual(['Accept June']);
  // A new first click makes Sam's button the guard's `first`, so the second half on the same
  // button passes.
  click(1, 1);
  click(1, 2);
  // By keyboard.
  click(0, 0);
  expect(pressed.slice(1)).toEqual(['Accept Sam', 'Accept Sam', 'Accept June']);
});
